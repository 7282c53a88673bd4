import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import type { Triple } from "@/config/table";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import type { NodeData } from "@/engine/Prefab";
import type { Node } from "@/engine/Node";
import type { Sheet } from "../support/sheets";

const colors = Object.keys(BTN_COLOR).filter((name) => Number.isNaN(Number(name)) && name !== "NONE");
const button = (style: string, string: string, more: NodeData = {}): NodeData => ({
  use: `resources/prefabs/common/${style.startsWith("SMALL") ? "small_button" : "button"}`,
  CommonButtonComponent: { style, string },
  ...more,
});

const priced = (style: string, ...cost: Triple[]): [NodeData, (node: Node) => void] => [
  { use: "resources/prefabs/common/cost_button", ColorCostBtnComponent: { style, string: "招募一次" } },
  (node) => (node.getComponent(ColorCostBtnComponent)!.cost = cost),
];

export default {
  ...Object.fromEntries(colors.map((name) => [name, button(name, name.startsWith("SMALL") ? "前 往" : "领 取")])),
  ...Object.fromEntries(["GREEN", "YELLOW", "GRAY", "PURPLE", "BLUE"].map((name) => [`${name} with a price`, priced(name, [1, 1, 100])])),
  "with too high a price": priced("YELLOW", [1, 1, 250_000]),
  "with two prices": priced("YELLOW", [1, 1, 75], [1, 2, 237_456]),
  "without a price": { use: "resources/prefabs/common/cost_button", ColorCostBtnComponent: { string: "招募一次" } },
  pressed: button("YELLOW", "领 取", { scale: 0.92 }),
  "switched off": button("YELLOW", "领 取", { GrayEffect: {} }),
} satisfies Sheet;
