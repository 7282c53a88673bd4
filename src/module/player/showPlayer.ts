import { openScreen } from "../common/openScreen";
import { PlayerModule } from "./PlayerModule";

/** Actions blocked on a player's card. */
export interface CardTerms {
  blockArrest?: boolean;
  blockVisit?: boolean;
  blockArrestTips?: string;
}

/** For the cards of rivals. The ranked season has its own terms. */
export const NO_CAPTURE: CardTerms = { blockArrest: true, blockArrestTips: "无法抓捕萌宠" };

/** Opens the card of the player or of another one. */
export function showPlayer(playerId: number, terms?: CardTerms): void {
  const isMe = playerId === PlayerModule.Ins.playerId;
  openScreen(isMe ? "PlayerInfoPanel" : "OtherPlayerInfoPanel", { playerId, ...terms });
}
