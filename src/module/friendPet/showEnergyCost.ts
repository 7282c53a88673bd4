import type { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { FriendPetModule } from "./FriendPetModule";

/** Shows an energy cost on a button. Its `cost` would be compared with the bag, which contains no energy. */
export function showEnergyCost(button: ColorCostBtnComponent, cost = FriendPetModule.Ins.arrestPowerCost): void {
  button.showCondition(`x${cost}`, EntityDataLoader.Ins.getDataLoader(FriendPetModule.Ins.powerItem)?.icon);
}
