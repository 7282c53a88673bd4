import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import { ListView } from "@/component/ui/list/ListView";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { orderOf, type pass, trackOf } from "@/rules/activity/pass";
import { mergeAmounts } from "@/rules/costs";
import { ActivityConfig } from "../ActivityConfig";
import { ActivityModule, activityPorts } from "../ActivityModule";
import { ActivityBasePanel } from "../base/ActivityBasePanel";
import { passLook } from "./passLooks";

/** Sells a pass's paid track. Lists the rewards due at once, and those of later levels. */
@RefClass
export class PassOffer extends bind(ActivityBasePanel<typeof pass>, {
  img_bg: GameSprite,
  model: HeroDynamicModel,
  lb_granted: GameLabel,
  lb_name: GameLabel,
  lb_tip: GameLabel,
  lb_time: GameLabel,
  gp_now: Node,
  list_now: ListView,
  gp_later: Node,
  list_later: ListView,
  btn_buy: CommonButtonComponent,
}) {
  override skinName = "activity/prefabs/pass/offer";
  /** It opened by itself, and its button leads to the pass. */
  private isGo = false;

  override initRunData(data?: { activityCode?: number; isGo?: boolean }): void {
    super.initRunData(data);
    this.isGo = !!data?.isGo;
  }

  override addEvents(): void {
    super.addEvents();
    this.onPress(this.ui.btn_buy, this.onBuy);
  }

  /** Text on the levels that the purchase grants. */
  protected get gain(): string {
    const { granted } = orderOf(this)!;
    return granted ? i18n`直升${granted}级` : "";
  }

  override draw(): void {
    const order = orderOf(this)!;
    if (this.data.isPurchase) return this.close();
    const { img_bg, model, lb_granted, lb_name, lb_tip, lb_time, gp_now, list_now, gp_later, list_later, btn_buy } = this.ui;
    const { level } = this.data;
    const reachedLevel = level + order.granted;
    const levelsNow = order.levels.filter((next) => next.level <= reachedLevel);
    const levelsLater = order.levels.filter((next) => next.level > reachedLevel);
    // The free rewards of the granted levels come with them.
    const rewardsNow = levelsNow.flatMap((next) => (next.level > level ? [...next.paid, ...next.free] : next.paid));
    const rewardsLater = levelsLater.flatMap(({ paid }) => paid);
    list_now.dataProvider = GeneralConfig.convertRewardList(mergeAmounts(rewardsNow));
    list_later.dataProvider = GeneralConfig.convertRewardList(mergeAmounts(rewardsLater));
    gp_now.active = levelsNow.length > 0;
    gp_later.active = levelsLater.length > 0 || !levelsNow.length;
    const title = ActivityConfig.Ins.getActivityImg(this.code)?.des_title ?? "";
    const { back, host } = passLook(this.code);
    img_bg.source = back;
    if (host) model.code = host;
    else model.model = ResPathUtils.getSkeletonPath(order.model);
    lb_granted.string = this.gain;
    lb_granted.node.active = !!this.gain;
    lb_name.string = title;
    lb_tip.string = i18n`解锁${title}全部内容悬赏`;
    this.decorateTimer(lb_time);
    const price = activityPorts.price(trackOf(this.rows).goods!);
    if (!price) btn_buy.string = i18n("商品Id错误");
    else btn_buy.string = this.isGo ? i18n("前往") : price;
  }

  private onBuy(): void {
    if (!this.isGo) return this.buy(trackOf(this.rows));
    this.close();
    ActivityModule.Ins.openViewByCode(this.code);
  }
}

@RefClass
export class ActView123RewardView extends PassOffer {
  static readonly demo = { activityCode: 123 };
}
