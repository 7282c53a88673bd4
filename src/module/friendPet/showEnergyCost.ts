import type { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { FriendPetModule } from "./FriendPetModule";

/** What a capture takes, by hand: a button's `cost` compares with the bag, where no energy is. */
export function showEnergyCost({ costNode, costIcon, costNum }: ColorCostBtnComponent): void {
  const { powerItem, arrestPowerCost } = FriendPetModule.Ins;
  costNode!.active = true;
  costIcon!.source = EntityDataLoader.Ins.getDataLoader(powerItem)?.icon ?? "";
  costNum!.string = `x${arrestPowerCost}`;
}
