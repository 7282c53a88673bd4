import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import { ListView } from "@/component/ui/list/ListView";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { Countdown, TimerComponent } from "@/component/ui/TimerComponent";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { TimerManager } from "@/core/manager/TimerManager";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameRichText } from "@/extension/game/GameRichText";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { Rule } from "@/rules/activity";
import { isLive, type TimedRow } from "@/rules/activity/timedOffers";
import { activityPorts } from "../ActivityModule";
import { ActivityBasePanel } from "../base/ActivityBasePanel";
import { showPrice } from "../rowButton";

// eslint-disable-next-line @typescript-eslint/no-explicit-any
type TimedRule = Rule<any, any, TimedRow>;

/** Timed gifts for money or items, with a tab for each. Closes when none is left. */
@RefClass
export class TimedOffer extends bind(ActivityBasePanel<TimedRule>, {
  img_bg: GameSprite, heroDynamicModel: HeroDynamicModel, lb_name: GameLabel, lb_tip: GameRichText, worth: Node, lb_worth: GameLabel,
  lb_time: TimerComponent, gp_tabs: Node, tabbar: TabBarComponent, leftBtn: GameButton, rightBtn: GameButton,
  rewardList: ListView, gp_old: Node, lb_old: GameLabel, buyBtn: ColorCostBtnComponent,
}) {
  override skinName = "activity/prefabs/timed_offer";
  protected readonly timeStyle: Countdown = Countdown.TwoUnits;
  /** Code of the gift shown; 0 selects the default. */
  protected giftCode = 0;

  override initRunData(data?: { activityCode?: number; giftCode?: number }): void {
    super.initRunData(data);
    this.giftCode = data?.giftCode ?? 0;
  }

  override addEvents(): void {
    super.addEvents();
    const { leftBtn, rightBtn, buyBtn } = this.ui;
    this.onPress(leftBtn, () => this.turn(-1));
    this.onPress(rightBtn, () => this.turn(1));
    this.onPress(buyBtn, () => {
      // The offer may have ended just now: the tap isn't meant for the next one.
      const offer = this.offers.find(({ id }) => id === this.giftCode);
      if (offer) this.buy(offer);
    });
  }

  get offers(): TimedRow[] {
    return this.rows.filter(isLive);
  }

  /** Returns the gift shown by default. */
  protected defaultOffer(offers: readonly TimedRow[]): TimedRow | undefined {
    return offers[0];
  }

  protected get shownOffer(): TimedRow | undefined {
    const { offers } = this;
    return offers.find(({ id }) => id === this.giftCode) ?? this.defaultOffer(offers);
  }

  override draw(): void {
    const { offers, shownOffer } = this;
    if (!shownOffer) return this.close();
    this.giftCode = shownOffer.id;
    const { gp_tabs, tabbar } = this.ui;
    gp_tabs.active = offers.length > 1;
    tabbar.currentIndex = offers.findIndex(({ id }) => id === shownOffer.id);
    tabbar.data = offers.map((row, index) => ({
      index, text: this.tabOf(row), icon: this.iconOf(row), onClick: () => this.showGift(row.id),
    }));
    this.drawOffer(shownOffer);
  }

  private showGift(code: number): void {
    this.giftCode = code;
    this.draw();
  }

  private turn(steps: number): void {
    const { offers } = this;
    const next = offers.findIndex(({ id }) => id === this.giftCode) + steps;
    // The list may be empty while the page closes.
    this.showGift(offers.at(next % offers.length)?.id ?? 0);
  }

  protected drawOffer(row: TimedRow): void {
    const { heroDynamicModel, lb_name, lb_tip, worth, lb_worth, lb_time, rewardList, gp_old, lb_old, buyBtn } = this.ui;
    if (row.avatar) heroDynamicModel.avatar = row.avatar;
    lb_name.string = this.nameOf(row);
    lb_tip.string = this.tipOf(row);
    worth.active = !!row.worth;
    lb_worth.string = i18n`${row.worth ?? 0}倍`;
    // The last second still belongs to the offer.
    lb_time.setLeftTime(row.endDt + 1 - TimerManager.Ins.getServerTime(), this.draw, this, this.timeStyle);
    rewardList.dataProvider = GeneralConfig.convertRewardList(row.rewards);
    gp_old.active = !!row.oldPrice;
    lb_old.string = i18n("原价：") + ZoneUtils.Ins.getPriceText(row.oldPrice ?? 0);
    buyBtn.string = row.goods ? activityPorts.price(row.goods) || i18n("找不到商品信息") : "";
    showPrice(buyBtn, row.costs ?? []);
  }

  /** Returns the caption of the gift's tab. */
  protected tabOf(row: TimedRow): string {
    return this.nameOf(row);
  }

  /** Returns the picture on the gift's tab. */
  protected iconOf(_row: TimedRow): string | undefined {
    return undefined;
  }

  protected nameOf({ title = "" }: TimedRow): string {
    return this.getLang(title);
  }

  protected tipOf(_row: TimedRow): string {
    return i18n("限时特惠，错过不再");
  }
}
