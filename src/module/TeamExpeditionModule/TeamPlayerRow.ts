import { TimerManager } from "@/core/manager/TimerManager";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { BaseInfo_GameDef_S2C as BaseInfo } from "@/proxy/proto/GameDefProto";
import { DAY } from "@/rules/serverZone";
import { PlayerModule } from "../player/PlayerModule";
import { AWAY, HERE, PlayerRow } from "../player/PlayerRow";

const MONTH = 30;

/** Seconds since the player was last there, 0 while they are. */
export function awayFor({ offlineTime, playerId }: BaseInfo): number {
  return offlineTime && playerId !== PlayerModule.Ins.playerId ? Math.max(TimerManager.Ins.getServerTime() - offlineTime, 0) : 0;
}

/** Somebody who may become a member: power, stage, and when they were last there. */
export class TeamPlayerRow extends bind(PlayerRow, { levelLb: GameLabel, onlineLb: GameLabel }) {
  protected override tell(player: BaseInfo): void {
    super.tell(player, i18n("战力：") + NumberFormatUtils.formatNumStyle1(player.fightCap ?? 0));
    const { levelLb, onlineLb } = this.ui;
    levelLb.string = i18n("关卡：") + (player.riskLayer ?? 0);
    const away = awayFor(player);
    const more = Math.floor(away / DAY) > MONTH ? i18n("以上") : "";
    onlineLb.string = away ? TimerManager.Ins.getFormatBySecond2(away) + more : i18n("在线");
    onlineLb.node.color = away ? AWAY : HERE;
  }
}
