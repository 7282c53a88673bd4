import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import type { Triple } from "@/config/table";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { RewardCell } from "./CommonRewardBaseItem";
import { EntityDataLoader } from "./entites/EntityDataLoader";
import { RewardList } from "./entites/RewardList";

interface ResetData {
  tip: string;
  /** What the reset gives back. */
  rewards: Iterable<Triple>;
  cost?: Triple;
  resetCB(): void;
}

/** Asks before a reset, and shows what it gives back. */
@RefClass
export class CommonResetView extends bind(BasePanel, {
  lb_tip: GameLabel,
  list: ListView,
  btn_reset: ColorCostBtnComponent,
  btn_cancel: CommonButtonComponent,
}) {
  static override readonly demo = (): ResetData => ({ tip: i18n("重置"), rewards: [[1, 4, 800]], cost: [1, 1, 50], resetCB: () => {} });
  override skinName = "resources/prefabs/view/common/commonResetView";
  private record: ResetData | undefined;

  override addEvents(): void {
    const { btn_reset, btn_cancel } = this.ui;
    this.onPress(btn_cancel, this.close);
    this.onPress(btn_reset, () => {
      const { cost, resetCB } = this.record!;
      if (cost && !EntityDataLoader.Ins.checkEnough([cost], true)) return;
      this.close();
      resetCB();
    });
  }

  override updateView(record: ResetData): void {
    this.record = record;
    const { lb_tip, list, btn_reset } = this.ui;
    lb_tip.string = record.tip;
    const rewards = new RewardList([...record.rewards].flat()).cloneJsList();
    list.dataProvider = rewards.map((entityLoader): RewardCell => ({ entityLoader, rate: 1 }));
    btn_reset.cost = record.cost && [record.cost];
  }
}
