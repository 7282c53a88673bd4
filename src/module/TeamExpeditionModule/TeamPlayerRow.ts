import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { BaseInfo_GameDef_S2C as BaseInfo } from "@/proxy/proto/GameDefProto";
import { PlayerRow, showPresence } from "../player/PlayerRow";

/** A possible member, with power, stage and the time they were last online. */
export class TeamPlayerRow extends bind(PlayerRow, { levelLb: GameLabel, onlineLb: GameLabel }) {
  protected override showBaseInfo(player: BaseInfo): void {
    super.showBaseInfo(player, i18n("战力：") + NumberFormatUtils.formatNumStyle1(player.fightCap ?? 0));
    const { levelLb, onlineLb } = this.ui;
    levelLb.string = i18n("关卡：") + (player.riskLayer ?? 0);
    showPresence(onlineLb, player);
  }
}
