import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { ListView } from "@/component/ui/list/ListView";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { QualifyingHLevelLO } from "@/config/arena";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BaseView } from "@/core/view/BaseView";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { QualifyingProxy } from "@/proxy/proxy/QualifyingProxy";
import type { IEntityData } from "../common/entites/BaseEntityDataLoader";
import { QualifyingModule, QualifyingModuleEventType } from "./QualifyingModule";
import { QualifyingStageItem } from "./QualifyingStageItem";
import { QualifyingUtils } from "./QualifyingUtils";

enum QualifyingAchieveState {
  CanGet,
  NotReached,
  Received,
}

interface AchieveRow {
  code: number;
  /** The level that earns the reward. */
  level: number;
  rewards: IEntityData[];
  state: QualifyingAchieveState;
  onClickGetBtn(code: number, level: number): void;
}

@RefClass
export class QualifyingAchieveRewardViewItem extends bind(ListItemRenderComponent<AchieveRow>, {
  stageNode: QualifyingStageItem,
  stageName: GameLabel,
  rewardList: ListView,
  getBtn: CommonButtonComponent,
}) {
  override onEnable(): void {
    super.onEnable();
    this.onPress(this.ui.getBtn, () => this.data.onClickGetBtn(this.data.code, this.data.level));
  }

  override setData(row: AchieveRow): void {
    super.setData(row);
    const { stageNode, stageName, rewardList, getBtn } = this.ui;
    stageNode.level = row.level;
    stageName.string = QualifyingUtils.getLevelName(row.level);
    rewardList.dataProvider = row.rewards;
    getBtn.color = row.state === QualifyingAchieveState.CanGet ? BTN_COLOR.GREEN : BTN_COLOR.GRAY;
    getBtn.string = i18n(row.state === QualifyingAchieveState.Received ? "已领取" : "领 取");
  }
}

/** Rewards for reaching each stage, once a season. */
@RefClass
export class QualifyingStageRewardView extends bind(BaseView, { list: ScrollerListComponent }) {
  override skinName = "qualifying/prefabs/qualifyingStageRewardView";

  override addEvents(): void {
    this.listen(QualifyingModule.Ins, QualifyingModuleEventType.InfoUpdate, this.updateView);
  }

  override updateView(): void {
    const rows = QualifyingHLevelLO.rows.map((row): AchieveRow => ({
      code: row.code, level: row.key, rewards: row.rewards.entites.getArray(), state: this.stateOf(row),
      onClickGetBtn: (code) => this.claim(code),
    }));
    this.ui.list.replaceAll(rows.sort((a, b) => a.state - b.state || a.level - b.level));
  }

  private stateOf(row: QualifyingHLevelLO): QualifyingAchieveState {
    if (QualifyingModule.Ins.info?.hLevelRewardL?.contains(row.code)) return QualifyingAchieveState.Received;
    return QualifyingModule.Ins.isClaimable(row) ? QualifyingAchieveState.CanGet : QualifyingAchieveState.NotReached;
  }

  private claim(code: number): void {
    const state = this.stateOf(QualifyingHLevelLO.get(code)!);
    if (state === QualifyingAchieveState.CanGet) QualifyingProxy.Ins.ReceiveHLevelRewardRequest({ code });
    else PopMgr.Ins.show(i18n(state === QualifyingAchieveState.Received ? "已领取" : "未达到该段位"));
  }
}
