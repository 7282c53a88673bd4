import { FriendCansLO } from "@/config/friend";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { escapeRichText } from "@/engine/richText";
import { i18n } from "@/extension/language/i18n";
import { EBattleResult_Battle_Enum as Result } from "@/proxy/proto/BattleProto";
import type { CanRecord_Friend_S2C as DishRecord } from "@/proxy/proto/FriendProto";
import { PlayerModule } from "../player/PlayerModule";

export const expiryOf = ({ dt = 0 }: DishRecord): number => dt && dt + (ConfigMgr.getConstJson<number>("FriendCanRecordExpire") ?? 604800);

const ownId = (): number => PlayerModule.Ins.playerId;

/** Whether the player defended the dish. */
export const isDefender = ({ bBaseInfo }: DishRecord): boolean => bBaseInfo?.playerId === ownId();

/** Returns the text of a record, rich or plain. */
export function recordText({ cBaseInfo, bBaseInfo, level = 0, result }: DishRecord, isRich: boolean): string {
  const mark = (text: string, colour: string): string => (isRich ? `<color=#${colour}>${escapeRichText(text)}</color>` : text);
  const [challenger, defender] = [cBaseInfo, bBaseInfo].map((player) => mark(player?.name ?? "", "FF6E6E"));
  const dish = mark(i18n(FriendCansLO.get(level)?.name ?? ""), "F686ED");
  const you = mark(i18n("你"), "FF6E6E");
  const isWon = (result as Result) === Result.EBattleResultWin;
  if (cBaseInfo?.playerId === ownId()) {
    return isWon ? i18n`${you}成功抢夺${defender!}的${dish}！` : i18n`${you}尝试抢夺${defender!}的${dish}，但是失败了。`;
  }
  return isWon ? i18n`${challenger!}成功抢夺${you}的${dish}，赶紧复仇吧！` : i18n`${challenger!}尝试抢夺${you}的${dish}，但是失败了。`;
}
