import type { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { i18n } from "@/extension/language/i18n";
import { DailyFortressProxy } from "@/proxy/proxy/DailyFortressProxy";
import { HangUpSystemProxy } from "@/proxy/proxy/HangUpSystemProxy";
import type { ActivityContext } from "@/rules/activity";
import { type Card, card, type CardRow, isCardActive } from "@/rules/activity/card";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { HOUR } from "@/rules/serverZone";
import { ActivityModule, activityPorts } from "../ActivityModule";

const idleBonus = ({ seconds, income }: Pick<Card, "seconds" | "income">): string[] => [
  seconds > 0 ? i18n`挂机时间上限增加${seconds / HOUR}小时` : "",
  income > 0 ? i18n`挂机狗粮收益增加${income / 10}%` : "",
];

/** What the player's running cards add to the idle chest together, in words. */
export function idleBonusTexts(): string[] {
  const sum = { seconds: 0, income: 0 };
  for (const code of ActivityModule.Ins.codes) {
    const context = ActivityModule.Ins.contextOf(code, card);
    if (!context || !isCardActive(context)) continue;
    const { seconds, income } = context.config;
    sum.seconds += seconds;
    sum.income += income;
  }
  return idleBonus(sum).filter(Boolean);
}

/** What a card adds to the idle chest and beyond, in words. */
export function benefitsOf(context: ActivityContext<typeof card>): string[] {
  const { skipsAds, days, challenges, ...bonus } = context.config;
  const adText = days ? i18n("广告特权，省去广告时间") : i18n("永久特权，免除广告时间");
  return [
    ...idleBonus(bonus),
    challenges > 0 ? i18n`远古遗迹次数每日增加${challenges}次` : "",
    skipsAds ? adText : "",
  ].filter(Boolean);
}

/** Lets a card's button claim today's gift or buy the card. Returns the row for a tap. */
export function showCardButton(button: CommonButtonComponent, context: ActivityContext<typeof card>): CardRow {
  const rows = context.rows as CardRow[];
  const offer = isCardActive(context) ? undefined : rows.find(({ kind }) => kind === "card");
  const gift = rows.find(({ kind }) => kind === "gift")!;
  const isClaimed = !offer && gift.status === Status.RECEIVED;
  button.enabled = !isClaimed;
  if (offer) {
    button.string = activityPorts.price(offer.goods!) || i18n("商品信息错误");
    button.color = BTN_COLOR.YELLOW;
    return offer;
  }
  button.string = isClaimed ? i18n("已领取") : i18n("领 取");
  button.color = isClaimed ? BTN_COLOR.GRAY : BTN_COLOR.GREEN;
  return gift;
}

/** Reloads the idle chest, and the day's challenges if the card adds some, when a card has been bought or has ended. */
export function reloadBonuses(context: ActivityContext<typeof card>, previousData?: ActivityContext<typeof card>["data"]): void {
  if (!previousData || isCardActive(context) === isCardActive({ ...context, data: previousData })) return;
  HangUpSystemProxy.Ins.GetHangUpInfoRequest();
  if (context.config.challenges) DailyFortressProxy.Ins.GetDailyFortressInfoRequest();
}
