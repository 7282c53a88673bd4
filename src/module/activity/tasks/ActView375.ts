import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { ActivityProxy } from "@/proxy/proxy/ActivityProxy";
import { hasClaimable } from "@/rules/activity";
import { cakes, Operation } from "@/rules/activity/cakes";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import type { ItemDataLoader } from "../../bag/ItemEntity";
import { canPay, EntityDataLoader } from "../../common/entites/EntityDataLoader";
import { openScreen } from "../../common/openScreen";
import { activity } from "../ActivityConfig";
import { ActivityBaseView } from "../base/ActivityBaseView";
import { RewardStrip } from "../RewardStrip";

/** Cakes to donate, and the rewards for it. */
@RefClass
export class ActView375 extends bind(ActivityBaseView<typeof cakes>, {
  cake: Node, curNum: GameLabel, bigReward: BaseItem, bigRewardGet: Node, donateBtn: CommonButtonComponent, strip: RewardStrip,
}) {
  override addEvents(): void {
    super.addEvents();
    this.onPress(this.ui.donateBtn, this._onDonateBtnClick);
    this.undo(() => this.stopHop());
    ActivityProxy.Ins.GetCommonActivityInfoListRequest({ codes: [this.code] });
  }

  override draw(): void {
    const { curNum, bigReward, bigRewardGet, strip } = this.ui;
    const { score } = this.data;
    const [_cake, ...steps] = this.rows;
    steps.sort((a, b) => a.max! - b.max!);
    const grandPrize = steps.at(-1);
    curNum.string = i18n`${score}个`;
    bigReward.data = GeneralConfig.convertRewardList(grandPrize?.rewards)[0] ?? null;
    bigRewardGet.active = grandPrize?.status === Status.RECEIVED;
    strip.show(this, steps, score);
  }

  private _onDonateBtnClick(): void {
    const [[type = 0, code = 0] = []] = this.config.costs;
    const itemInfo = EntityDataLoader.Ins.getDataLoaderByTypeCode(type, code) as ItemDataLoader;
    if (!canPay([[type, code, 1]])) return;
    openScreen("BagNonselectableItemUsePanel", { itemInfo, customUseFunc: (num: number) => this.donate(num) });
  }

  private donate(num: number): void {
    this.operate({ id: Operation.Give, num }, (reward) => {
      reward.show();
      PopMgr.Ins.show(i18n("祝福成功"));
      this.stopHop();
      tween(this.ui.cake)
        .to(0.12, { scaleX: 1.12, scaleY: 0.9 })
        .to(0.14, { scaleX: 0.94, scaleY: 1.12 })
        .to(0.16, { scaleX: 1, scaleY: 1 })
        .start();
    });
  }

  private stopHop(): void {
    const { cake } = this.ui;
    stopTweens(cake);
    cake.scale = 1;
  }
}

activity(cakes)([Act.SendCake], {
  view: ActView375,
  bar: ({ config: { costs } }) => costs,
  noticeFunc(context) {
    const { config, held } = context;
    return hasClaimable(context) || config.costs.every(([type, code, num]) => held(type, code) >= num);
  },
});
