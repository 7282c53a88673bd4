import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import type { Triple } from "@/config/table";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import type { NodeData } from "@/engine/Prefab";
import type { Node } from "@/engine/Node";
import { textStyles } from "@/extension/game/textStyles";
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
  ...Object.fromEntries(Object.keys(textStyles).map((style) => [style, { GameLabel: { style, string: "忠犬英雄 1,234" } }])),
  "rich text": {
    GameRichText: {
      style: "text",
      maxWidth: 330,
      string:
        "击败<color=#ff8d86>黑店猫</color>，得 <img src=shuzhi/item/bone/> " +
        "<outline color=#2c2452 width=3><color=#ffd65c><size=32>x20</size></color></outline><br/>" +
        "<u><on click=go>前往查看</on></u> <b>粗</b> <i>斜</i>",
    },
  },
  gradient: {
    GameLabel: { style: "title", fontSize: 48, string: "大胜利" },
    LabelColorGradualEffect: { beginColor: "#fff27a", endColor: "#ff8a35" },
  },
  "number font": { GameLabel: { source: "resources/fonts/bmf/digits_gold", fontSize: 52, string: "98765" } },
} satisfies Sheet;
