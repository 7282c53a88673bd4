import { JumpMgr } from "@/core/manager/JumpMgr";
import { PlayerModule } from "./PlayerModule";

/** Actions blocked on a player's card. */
export interface CardTerms {
  blockArrest?: boolean;
  blockVisit?: boolean;
  blockArrestTips?: string;
}

/** For the cards of rivals. The ranked season has its own terms. */
export const NO_CAPTURE: CardTerms = { blockArrest: true, blockArrestTips: "无法抓捕萌宠" };

/** Opens a player's card, the own one too. */
export function showPlayer(playerId: number, terms?: CardTerms): void {
  const isOwn = playerId === PlayerModule.Ins.playerId;
  JumpMgr.Ins.jumpTo(isOwn ? "PlayerInfoPanel" : "OtherPlayerInfoPanel", { playerId, ...terms });
}
