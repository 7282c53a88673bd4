import { powerText } from "@/core/utils/NumberFormatUtils";
import { Json } from "@/extension/basecore/Json";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import type { CommonRankItem_GameDef_S2C as RankItem } from "@/proxy/proto/GameDefProto";
import { openScreen } from "../../common/openScreen";
import { plateOf } from "../../rank/places";
import { type RankRowData, RnakSubViewItem } from "../../rank/RnakSubViewItem";

/** Converts a ranking entry of the tournament or the selection to a row. */
export const scoreRow = (rankData: RankItem): RankRowData => ({
  rankData, keyString: i18n("积分"), showServerNum: true, blockArrest: true, decorateItemBgFunc: ({ rank = 0 }) => plateOf(rank),
});

/** A player's place in the selection. */
@RefClass
export class HighPVPTryoutsItemComp extends RnakSubViewItem {
  override setData(row: RankRowData): void {
    super.setData(row);
    this.ui.server_num.string = i18n`【${row.rankData.playerBaseInfo?.serverId ?? 0}服】`;
  }
}

/** A player's place in a group or in the knockout, with a button for their matches. */
@RefClass
export class HighPVPTeamScoreRankItemComp extends RnakSubViewItem {
  override setData(row: RankRowData): void {
    const { playerBaseInfo, additionInfo } = row.rankData;
    const showCheckFunc = (): void => openScreen("HighPVPBattleRecordView", { playerId: playerBaseInfo?.playerId ?? 0 });
    super.setData({ ...row, showCheckFunc });
    const { fightCap } = (Json.parse(additionInfo) ?? {}) as { fightCap?: number };
    this.ui.server_num.string = i18n`[${playerBaseInfo?.serverId ?? 0}]服`;
    this.ui.lb_line.string = powerText(fightCap);
    this.ui.lb_line.node.active = true;
  }
}
