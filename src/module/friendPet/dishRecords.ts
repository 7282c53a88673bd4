import { FriendCansLO } from "@/config/friend";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { escapeRichText } from "@/engine/richText";
import { i18n } from "@/extension/language/i18n";
import { EBattleResult_Battle_Enum as Result } from "@/proxy/proto/BattleProto";
import type { CanRecord_Friend_S2C as DishRecord } from "@/proxy/proto/FriendProto";
import { PlayerModule } from "../player/PlayerModule";

const NAME_COLOR = "FF6E6E";
const DISH_COLOR = "F686ED";

/** Returns when a record expires; 0 if it has no time. */
export const expiryOf = ({ dt = 0 }: DishRecord): number => dt && dt + (ConfigMgr.getConstJson<number>("FriendCanRecordExpire") ?? 604800);

/** Whether the player defended the dish. */
export const isDefender = ({ bBaseInfo }: DishRecord): boolean => bBaseInfo?.playerId === PlayerModule.Ins.playerId;

/** Returns the text of a record, rich or plain. */
export function recordText({ cBaseInfo, bBaseInfo, level = 0, result }: DishRecord, { isRich }: { isRich: boolean }): string {
  const colored = (text: string, color: string): string => (isRich ? `<color=#${color}>${escapeRichText(text)}</color>` : text);
  const challenger = colored(cBaseInfo?.name ?? "", NAME_COLOR);
  const defender = colored(bBaseInfo?.name ?? "", NAME_COLOR);
  const dish = colored(i18n(FriendCansLO.get(level)?.name ?? ""), DISH_COLOR);
  const you = colored(i18n("你"), NAME_COLOR);
  const isWon = (result as Result) === Result.EBattleResultWin;
  if (cBaseInfo?.playerId === PlayerModule.Ins.playerId) {
    return isWon ? i18n`${you}成功抢夺${defender}的${dish}！` : i18n`${you}尝试抢夺${defender}的${dish}，但是失败了。`;
  }
  return isWon ? i18n`${challenger}成功抢夺${you}的${dish}，赶紧复仇吧！` : i18n`${challenger}尝试抢夺${you}的${dish}，但是失败了。`;
}
