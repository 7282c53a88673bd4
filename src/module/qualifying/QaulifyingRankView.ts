import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { CommonRankSubView } from "../rank/CommonRankSubView";
import { headFrameOf } from "../rank/places";
import { type RankRowData, RnakSubViewItem } from "../rank/RnakSubViewItem";
import { QualifyingStageItem } from "./QualifyingStageItem";

/** An entry with the badge of its level. */
@RefClass
export class QaulifyingRankViewItem extends bind(RnakSubViewItem, { stageNode: QualifyingStageItem, player_frame_plus: GameSprite }) {
  override setData(row: RankRowData): void {
    super.setData(row);
    const { rank = 0, key } = row.rankData;
    this.ui.stageNode.level = key || 1;
    this.ui.keyTxt.string = i18n("段位");
    this.ui.player_frame_plus.source = headFrameOf(rank);
  }
}

/** The ranked season's leaderboard. */
@RefClass
export class QaulifyingRankView extends CommonRankSubView {
  override skinName = "qualifying/prefabs/qaulifyingRankView";
}
