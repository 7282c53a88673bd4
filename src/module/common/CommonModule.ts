import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { ins } from "@/extension/basecore/state";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { i18n } from "@/extension/language/i18n";
import { UIEventType, UILayerType } from "@/extension/view/ViewEnums";
import { entityPorts } from "../entity/entities";
import { type ICommonRewardData, rewardPorts } from "../entity/EntityDataParser";
import { RewardList } from "../entity/RewardList";
import { CommonRewardView } from "./CommonRewardView";
import { CommonTipsDialog, type CommonTipsData } from "./CommonTipsDialog";

/** What all features share. */
@MVCRegister
export class CommonModule extends BaseModule {
  static get Ins(): CommonModule {
    return ins(CommonModule);
  }

  /** What the reward pop-up shows now. */
  private rewards: ICommonRewardData[] = [];

  constructor() {
    super();
    UIMgr.Ins.addListener(UIEventType.Close, this.onViewClosed, this);
  }

  showCommonTip(data: CommonTipsData): void {
    UIMgr.Ins.open(CommonTipsDialog, UILayerType.View, data);
  }

  /** Shows a reward, beside those that the player is still looking at. */
  showReward(reward: ICommonRewardData): void {
    this.rewards.push(reward);
    const entityList = new RewardList();
    for (const one of this.rewards) entityList.addList(one.entityList);
    UIMgr.Ins.open(CommonRewardView, UILayerType.View, { entityList });
  }

  override onExitGame(): void {
    this.rewards = [];
  }

  private onViewClosed(_event: number, [name]: EventArgs): void {
    if (name === CommonRewardView.name) for (const { serverReward } of this.rewards.splice(0)) serverReward?.handleClientReward();
  }
}

rewardPorts.show.fill((data) => CommonModule.Ins.showReward(data));
entityPorts.showLack.fill(({ name }) => PopMgr.Ins.show(i18n`${name}不足`));
