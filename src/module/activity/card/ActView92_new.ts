import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { TimerManager } from "@/core/manager/TimerManager";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { type ActivityContext, isClaimable } from "@/rules/activity";
import { card, cardDays, type CardRow, isCardActive } from "@/rules/activity/card";
import { NoticeMgr } from "../../notice/NoticeMgr";
import { NoticeType } from "../../notice/NoticeType";
import { activity } from "../ActivityConfig";
import { ActivityModule } from "../ActivityModule";
import { ActivityBaseView } from "../base/ActivityBaseView";
import { benefitsOf, reloadBonuses, showCardButton } from "./cards";

const { WholeLifeCard, MonthCard, MonthCard1009, WholeLifeCard1092: Free, WholeLifeCard2092: AdFree } = Act;
const UI = "activity/new_ui/92";

/** Name of each card, and the colour in its pictures' names. */
const LOOKS: Record<number, { name: string; color: string }> = {
  [WholeLifeCard]: { name: "尊享终生卡", color: "zi" },
  [MonthCard]: { name: "尊享月卡", color: "lan" },
  [MonthCard1009]: { name: "尊享周卡", color: "lv" },
  [AdFree]: { name: "免广告卡", color: "hong" },
};

export interface CardItem {
  context: ActivityContext<typeof card>;
  tap(row: CardRow): void;
}

/** A card: what it brings, and how long it still runs. */
@RefClass
export class ActView92NewListComp extends bind(BaseComponent<CardItem>, {
  bg_img: GameSprite,
  card_img: GameSprite,
  name_lb: GameLabel,
  desc_lb: GameLabel,
  benefits: GameLabel,
  resource_bg: GameSprite,
  resource_list: ListView,
  reward_tip_lb: GameLabel,
  count_down_gp: Node,
  count_down_lb: GameLabel,
  get_btn: CommonButtonComponent,
}) {
  private row: CardRow | undefined;

  override onEnable(): void {
    this.onPress(this.ui.get_btn, () => this.data.tap(this.row!));
  }

  override setData(item: CardItem): void {
    super.setData(item);
    const { context } = item;
    const { bg_img, card_img, name_lb, desc_lb, benefits, get_btn } = this.ui;
    const { resource_bg, resource_list, reward_tip_lb, count_down_gp, count_down_lb } = this.ui;
    const { name, color } = LOOKS[context.code]!;
    const { days, gifts } = context.config;
    const isActive = isCardActive(context);
    const benefitTexts = benefitsOf(context);
    const heading = days ? i18n("激活享权益:") : i18n("激活享永久权益:");
    bg_img.source = `${UI}/yk_img_di_${color}`;
    card_img.source = `${UI}/yk_icon_${color}`;
    name_lb.string = i18n(name);
    desc_lb.string = benefitTexts.length ? heading : "";
    benefits.string = benefitTexts.map((text) => `· ${text}`).join("\n");
    count_down_gp.active = isActive && days > 0;
    resource_bg.node.active = !count_down_gp.active;
    resource_bg.source = `${UI}/yk_img_jl_${context.code === Number(WholeLifeCard) ? "zi" : "hong"}`;
    resource_list.node.active = !isActive;
    resource_list.dataProvider = GeneralConfig.convertRewardList(gifts);
    reward_tip_lb.string = isActive ? i18n("每日可领") : i18n("每日可领：");
    count_down_lb.string = i18n`${cardDays(days, context.data.buyDt, TimerManager.Ins.getServerTime())}天`;
    this.row = showCardButton(get_btn, context);
  }
}

/** All cards, and a gift for those without one. */
@RefClass
export class ActView92_new extends bind(ActivityBaseView<typeof card>, {
  card_list: ScrollerListComponent,
  free: Node,
  free_reward_list: ListView,
  free_get_btn: CommonButtonComponent,
}) {
  /** Fixed while the page is open: a card that opens meanwhile is added the next time. */
  private codes: readonly number[] = [];

  override initRunData(data?: { activityCode?: number }): void {
    super.initRunData(data);
    this.codes = [WholeLifeCard, MonthCard, MonthCard1009, ...(ActivityModule.Ins.isOpen(AdFree) ? [AdFree] : [])];
  }

  override addEvents(): void {
    super.addEvents();
    const { free_get_btn } = this.ui;
    this.onPress(free_get_btn, () => this.tap(this.giftOf(Free)));
    this.undo(() => NoticeMgr.Ins.removeNoticeImg(free_get_btn.node));
  }

  private giftOf(code: number): CardRow | undefined {
    return ActivityModule.Ins.contextOf(code, card)?.rows.find(({ kind }) => kind === "gift");
  }

  override draw(): void {
    const { card_list, free, free_reward_list, free_get_btn } = this.ui;
    const cards = this.codes.flatMap((code): CardItem[] => {
      const context = ActivityModule.Ins.isOpen(code) ? ActivityModule.Ins.contextOf(code, card) : undefined;
      return context ? [{ context, tap: (row) => this.tap(row) }] : [];
    });
    const firstClaimable = cards.findIndex(({ context }) => context.rows.some(isClaimable));
    card_list.replaceAll(cards, firstClaimable);
    const context = ActivityModule.Ins.contextOf(Free);
    free.active = !!context;
    if (!context) return;
    free_reward_list.dataProvider = GeneralConfig.convertRewardList(this.giftOf(Free)?.rewards);
    NoticeMgr.Ins.setNoticeImg(free_get_btn.node, isClaimable(showCardButton(free_get_btn, context)), { x: 78, y: 28 });
  }
}

activity(card)([WholeLifeCard], { view: ActView92_new, onDataUpdate: reloadBonuses });
const sharedEntry = { onDataUpdate: reloadBonuses, parentDots: [NoticeType.makeActivityType(WholeLifeCard)] };
activity(card)([Free, AdFree], sharedEntry);
// Their red dots assume the usual duration of such cards, whatever the settings say.
for (const [code, days] of [[MonthCard, 30], [MonthCard1009, 7]] as const) {
  activity(card)([code], { ...sharedEntry, noticeFunc: ({ data, now }) => !data.giftDt && cardDays(days, data.buyDt, now) > 0 });
}
