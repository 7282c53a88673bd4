import { FishTankTabComp, type FishTankTab } from "@/module/fish_tank/components/FishTankTabComp";
import type { Sheet } from "../support/sheets";

const tab = (state: FishTankTab["state"], isChosen = false): Sheet[string] => [
  { use: "fish_tank/prefabs/fishTankTab" },
  (node) => (node.getComponent(FishTankTabComp)!.data = { picture: `fishing/ground/${state}`, name: "Bone Creek", time: "02:10:00", state, isChosen }),
];

export default { "a water as a tab": tab(1, true), second: tab(2), third: tab(3) } satisfies Sheet;
