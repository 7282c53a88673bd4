import type { Triple } from "@/config/table";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { listOf, type ListRule, type Row, type RuleInput } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";
import { DAY, startOfServerDay } from "../serverZone";

export type SentCard = readonly (number | readonly Triple[])[];
type SentPermanentCard = readonly [goods: number, unused: unknown, seconds: number, income: number, gifts?: readonly Triple[]];
/** `extra` is the number of challenges that the ruins' card adds. For other cards it's 1 if they skip advertisements. */
type SentTermCard = readonly [
  goods: number, days: number, atOnce: readonly Triple[], gifts: readonly Triple[] | undefined,
  seconds: number, income: number, extra: number,
];

/** Cards with a term use the dates, permanent ones the booleans. */
export interface CardData {
  buyDt: number;
  giftDt: number;
  isBuy: boolean;
  isGift: boolean;
}

export interface Card {
  goods: number;
  /** 0 for a permanent card. */
  days: number;
  gifts: readonly Triple[];
  /** What buying it brings at once. */
  atOnce?: readonly Triple[];
  /** Seconds added to the idle chest's capacity, and thousandths added to its income. */
  seconds: number;
  income: number;
  /** Gives the rewards of advertisements without showing them. */
  skipsAds: boolean;
  /** Additional challenges of the ruins per day. */
  challenges: number;
}

/** The free card. */
const FREE: number = Act.WholeLifeCard1092;
const AD_FREE: number = Act.WholeLifeCard2092;
const PERMANENT: readonly number[] = [Act.WholeLifeCard, FREE, AD_FREE];
/** The card for the ruins. */
export const RUINS_CARD = 2009;
export const FISHERS_CARD: number = Act.FishingCard;
/** Default term of the fishers' card, in days. */
const FISHERS_DAYS = 30;

/** Returns a number from the settings, or 0 if it's missing. */
const numberOf = (sent: number | undefined): number => Number(sent ?? 0);

export function readCard(sent: SentCard, code: number): Card {
  if (PERMANENT.includes(code)) {
    const [goods, , seconds, income, gifts] = sent as SentPermanentCard;
    const bonus = code === AD_FREE ? { seconds: 0, income: 0 } : { seconds: numberOf(seconds), income: numberOf(income) };
    return { goods: code === FREE ? 0 : numberOf(goods), days: 0, gifts: gifts ?? [], ...bonus, skipsAds: code === AD_FREE, challenges: 0 };
  }
  const [goods, days, atOnce, gifts, seconds, income, extra] = sent as SentTermCard;
  const isOfRuins = code === RUINS_CARD;
  return {
    goods: numberOf(goods), days: numberOf(days) || (code === FISHERS_CARD ? FISHERS_DAYS : 0), gifts: gifts ?? [],
    seconds: numberOf(seconds), income: numberOf(income), skipsAds: !isOfRuins && numberOf(extra) > 0,
    challenges: isOfRuins ? numberOf(extra) : 0, ...(isOfRuins && { atOnce: listOf(atOnce) }),
  };
}

/** Remaining days of a card, including today. Days begin at the server's midnight. */
export const cardDays = (days: number, buyDt: number | undefined, now: number): number =>
  buyDt ? Math.max(days - Math.floor((now - startOfServerDay(buyDt)) / DAY), 0) : 0;

type CardState = Pick<RuleInput<Card, CardData>, "code" | "config" | "data" | "now">;

export const isCardActive = ({ code, config: { days }, data, now }: CardState): boolean =>
  days ? cardDays(days, data.buyDt, now) > 0 : data.isBuy || code === FREE;

export interface CardRow extends Row {
  kind: "gift" | "card";
}

/** Today's gift, and the card itself, which stays listed while active because an earlier order may still be paid. */
export const card: ListRule<typeof readCard, CardData, CardRow> = (context) => {
  const { code, config: { goods, gifts, atOnce: rewards }, data } = context;
  const isActive = isCardActive(context);
  const giftStatus = data.giftDt || data.isGift ? Status.RECEIVED : Status.AVAILABLE;
  return [
    { id: 1, kind: "gift", isOperation: true, activity: code, rewards: gifts, status: isActive ? giftStatus : Status.UNAVAILABLE },
    ...(goods ? [{ id: 2, kind: "card", activity: code, goods, rewards, status: isActive ? Status.HASBUY : Status.CANBUY } as const] : []),
  ];
};
card.readConfig = readCard;
card.initialData = { buyDt: 0, giftDt: 0, isBuy: false, isGift: false };
