import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { QualifyingLevelLO } from "@/config/arena";
import { BaseView } from "@/core/view/BaseView";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { QualifyingStageItem } from "./QualifyingStageItem";
import { QualifyingUtils } from "./QualifyingUtils";

@RefClass
export class QualifyingHangUpRatioViewItem extends bind(ListItemRenderComponent<QualifyingLevelLO>, {
  stageNode: QualifyingStageItem,
  stageName: GameLabel,
  rateIcon: GameSprite,
  rateLb: GameLabel,
}) {
  override setData(row: QualifyingLevelLO): void {
    super.setData(row);
    const { stageNode, stageName, rateIcon, rateLb } = this.ui;
    stageNode.level = row.code;
    stageName.string = row.strName;
    rateIcon.source = QualifyingUtils.idleIcon(row.code);
    rateLb.string = i18n`${QualifyingUtils.idleIncome(row.code).perHour}/小时`;
  }
}

/** Idle income of each stage. */
@RefClass
export class QualifyingHangUpRatioView extends bind(BaseView, { list: ScrollerListComponent }) {
  override skinName = "qualifying/prefabs/qualifyingHangUpRatioView";

  override updateView(): void {
    const levelsWithIncome = QualifyingLevelLO.rows.filter(({ hangUpMaxDuration }) => hangUpMaxDuration > 0);
    const firstOfEachStage = levelsWithIncome.filter(({ stage }, i) => stage !== levelsWithIncome[i - 1]?.stage);
    this.ui.list.replaceAll(firstOfEachStage);
  }
}
