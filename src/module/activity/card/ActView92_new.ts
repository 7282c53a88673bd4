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
import { isWaiting, type Seen } from "@/rules/activity";
import { card, cardDays, cardOf, type CardRow, isCardOn } from "@/rules/activity/card";
import { NoticeType } from "../../notice/NoticeType";
import { activity } from "../ActivityConfig";
import { ActivityModule } from "../ActivityModule";
import { ActivityBaseView } from "../base/ActivityBaseView";
import { askBonus, benefitsOf, showCardButton } from "./cards";

const { WholeLifeCard, MonthCard, MonthCard1009, WholeLifeCard1092: Free, WholeLifeCard2092: AdFree } = Act;
const UI = "activity/new_ui/92";

/** By code: the name, and the colour that the pictures are called by. */
const LOOKS: Record<number, readonly [name: string, look: string]> = {
  [WholeLifeCard]: ["尊享终生卡", "zi"],
  [MonthCard]: ["尊享月卡", "lan"],
  [MonthCard1009]: ["尊享周卡", "lv"],
  [AdFree]: ["免广告卡", "hong"],
};

export interface CardItem {
  given: Seen<typeof card>;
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
    const { given } = item;
    const { bg_img, card_img, name_lb, desc_lb, benefits, resource_list, reward_tip_lb, count_down_gp, count_down_lb, get_btn } = this.ui;
    const [name, look] = LOOKS[given.code]!;
    const { days, gifts } = cardOf(given);
    const isOn = isCardOn(given);
    const lines = benefitsOf(given);
    bg_img.source = `${UI}/yk_img_di_${look}`;
    card_img.source = `${UI}/yk_icon_${look}`;
    name_lb.string = i18n(name);
    desc_lb.string = !lines.length ? "" : days ? i18n("激活享权益:") : i18n("激活享永久权益:");
    benefits.string = lines.map((line) => `· ${line}`).join("\n");
    resource_list.dataProvider = GeneralConfig.convertRewardList(gifts);
    reward_tip_lb.string = isOn ? i18n("每日可领") : i18n("每日可领：");
    count_down_gp.active = isOn && days > 0;
    count_down_lb.string = i18n`${cardDays(days, given.data.buyDt, TimerManager.Ins.getServerTime())}天`;
    this.row = showCardButton(get_btn, given);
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
  override addEvents(): void {
    super.addEvents();
    this.onPress(this.ui.free_get_btn, () => this.tap(this.giftOf(Free)));
  }

  private giftOf(code: number): CardRow | undefined {
    return (ActivityModule.Ins.seen(code)?.rows as CardRow[] | undefined)?.find(({ of }) => of === "gift");
  }

  override draw(): void {
    const { card_list, free, free_reward_list, free_get_btn } = this.ui;
    const cards = [WholeLifeCard, MonthCard, MonthCard1009, AdFree].flatMap((code): CardItem[] => {
      const given = ActivityModule.Ins.isOpen(code) && ActivityModule.Ins.seen(code);
      return given ? [{ given, tap: (row) => this.tap(row) }] : [];
    });
    card_list.replaceAll(cards, cards.findIndex(({ given }) => (given.rows as CardRow[]).some(isWaiting)));
    const given = ActivityModule.Ins.seen(Free);
    free.active = !!given;
    if (!given) return;
    free_reward_list.dataProvider = GeneralConfig.convertRewardList(this.giftOf(Free)?.rewards);
    showCardButton(free_get_btn, given);
  }
}

const under = [NoticeType.makeActivityType(WholeLifeCard)];
activity(card)([WholeLifeCard], { view: ActView92_new, isTakenAlong: true, onDataUpdate: askBonus });
activity(card)([MonthCard, MonthCard1009, Free, AdFree], { under, isTakenAlong: true, onDataUpdate: askBonus });
