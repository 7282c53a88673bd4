import { TimerManager } from "@/core/manager/TimerManager";
import { powerText } from "@/core/utils/NumberFormatUtils";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { BaseInfo_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { DAY } from "@/rules/serverZone";
import { PlayerRow, showPresence } from "../player/PlayerRow";

/** Returns the time since the last visit. From four days on it only says "3 days ago", from a month on "1 month ago". */
function presence(seconds: number): string {
  if (seconds >= 30 * DAY) return i18n`${1}个月前`;
  return seconds >= 4 * DAY ? i18n`${3}天前` : TimerManager.Ins.getTimeLeftDescBySecond(seconds);
}

/** Row of a member or an applicant, with their power and last visit. */
@RefClass
export class GuildPlayerRow extends bind(PlayerRow, { playerStateLb: GameLabel }) {
  protected override showBaseInfo(baseInfo: BaseInfo_GameDef_S2C): void {
    super.showBaseInfo(baseInfo, powerText(baseInfo.fightCap));
    showPresence(this.ui.playerStateLb, baseInfo, presence);
  }
}
