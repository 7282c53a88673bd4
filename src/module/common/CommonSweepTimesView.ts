import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { ListView } from "@/component/ui/list/ListView";
import { MultOptGroup, MultOptGroupTypes } from "@/component/ui/MultOptGroup";
import { UIUtils } from "@/core/utils/UIUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameRichText } from "@/extension/game/GameRichText";
import { bind } from "@/extension/view/ResBase";
import type { IEntityData } from "./entites/BaseEntityDataLoader";

interface SweepData {
  target: IEntityData;
  max: number;
  /** What one sweep brings. */
  rewards: readonly IEntityData[];
  tip?: string;
  sweep(times: number): void;
}

/** Lets the player choose how often to sweep a stage. */
@RefClass
export class CommonSweepTimesView extends bind(BasePanel, {
  item: BaseItem,
  count: MultOptGroup,
  rewardList: ListView,
  lb_tip: GameRichText,
  btn_cancle: CommonButtonComponent,
  btn_confirm: CommonButtonComponent,
}) {
  static override readonly demo: SweepData = {
    target: { type: 3, code: 30000302, num: 1 },
    max: 5,
    rewards: [{ type: 1, code: 2, num: 500 }, { type: 3, code: 30000001, num: 12 }],
    sweep() {},
  };

  override skinName = "resources/prefabs/view/common/common_sweep_times_view";
  private sweepData!: SweepData;

  override addEvents(): void {
    const { count, btn_cancle, btn_confirm } = this.ui;
    this.listen(count, MultOptGroupTypes.NumberChanged, () => this.setValueTo(count.num));
    this.onPress(btn_cancle, this.close);
    this.onPress(btn_confirm, () => {
      this.sweepData.sweep(count.num);
      this.close();
    });
  }

  override updateView(sweepData: SweepData): void {
    this.sweepData = sweepData;
    const { item, count, lb_tip } = this.ui;
    item.data = sweepData.target;
    UIUtils.showText(lb_tip, sweepData.tip);
    Object.assign(count, { max: sweepData.max, num: 1 });
    this.setValueTo(1);
  }

  private setValueTo(times: number): void {
    this.ui.rewardList.dataProvider = this.sweepData.rewards.map((reward) => ({ ...reward, num: (reward.num ?? 0) * times }));
  }
}
