import type { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { FriendPetModule } from "./FriendPetModule";

/** What energy a button takes, by hand: its `cost` compares with the bag, where none is. */
export function showEnergyCost({ costNode, costIcon, costNum }: ColorCostBtnComponent, cost = FriendPetModule.Ins.arrestPowerCost): void {
  const { powerItem } = FriendPetModule.Ins;
  costNode!.active = true;
  costIcon!.source = EntityDataLoader.Ins.getDataLoader(powerItem)?.icon ?? "";
  costNum!.string = `x${cost}`;
}
