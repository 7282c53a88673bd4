import { FishTankTabComp, type FishTankTab } from "@/module/fish_tank/components/FishTankTabComp";
import type { Sheet } from "../support/sheets";

const shown = { name: "Bone Creek", time: "02:10:00" };
const tab = (state: FishTankTab["state"], isChosen = false): Sheet[string] => [
  { use: "fish_tank/prefabs/fishTankTab" },
  (node) => (node.getComponent(FishTankTabComp)!.data = { ...shown, picture: `fishing/ground/${state}`, state, isChosen }),
];

export default { "a water as a tab": tab(1, true), second: tab(2), third: tab(3) } satisfies Sheet;
