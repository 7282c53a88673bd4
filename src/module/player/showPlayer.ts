import { JumpMgr } from "@/core/manager/JumpMgr";
import { PlayerModule } from "./PlayerModule";

/** What can't be done to a player from here. */
export interface CardTerms {
  blockArrest?: boolean;
  blockVisit?: boolean;
  blockArrestTips?: string;
}

/** Among rivals, outside the ranked season, which has words of its own. */
export const NO_CAPTURE: CardTerms = { blockArrest: true, blockArrestTips: "无法抓捕萌宠" };

/** Opens a player's card, the own one too. */
export function showPlayer(playerId: number, terms?: CardTerms): void {
  const isOwn = playerId === PlayerModule.Ins.playerId;
  JumpMgr.Ins.jumpTo(isOwn ? "PlayerInfoPanel" : "OtherPlayerInfoPanel", { playerId, ...terms });
}
