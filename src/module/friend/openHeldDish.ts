import { TimerManager } from "@/core/manager/TimerManager";
import { FriendProxy } from "@/proxy/proxy/FriendProxy";
import { openScreen } from "../common/openScreen";
import { PlayerModule } from "../player/PlayerModule";
import { askToClean } from "./askToClean";
import { FriendModule } from "./FriendModule";

/** Opens the dish in one of the player's three slots, or the neighbours' list if it's empty. A damaged home has to be cleaned first. */
export function openHeldDish(slotIndex: number): void {
  const dish = FriendModule.Ins.selfCans[slotIndex]?.canInfo;
  if (!dish) return openScreen("FriendHomelandListView");
  const ownerId = PlayerModule.Ins.playerId;
  const { level, openDt = 0 } = dish;
  if (TimerManager.Ins.getServerTime() < openDt) return openScreen("FriendCanInfoPanel", { canInfo: dish, ownerId });
  const isHomeIntact = FriendModule.Ins.getMyDisturbInfo()?.beDisturbFlagDic.length === 0;
  if (isHomeIntact) FriendProxy.Ins.OpenCanRequest({ level });
  else askToClean(ownerId);
}
