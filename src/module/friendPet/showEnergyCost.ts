import type { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { FriendPetModule } from "./FriendPetModule";

/** What energy a button takes, by hand: its `cost` compares with the bag, where none is. */
export function showEnergyCost(button: ColorCostBtnComponent, cost = FriendPetModule.Ins.arrestPowerCost): void {
  button.showNeed(`x${cost}`, EntityDataLoader.Ins.getDataLoader(FriendPetModule.Ins.powerItem)?.icon);
}
