import type { Triple } from "@/config/table";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { listOf, type Row, type Rule, type RuleInput } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";
import { DAY, startOfServerDay } from "../serverZone";

/** Positions of the values depend on the kind of card: see `cardOf`. */
export type CardConfig = readonly (number | readonly Triple[])[];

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
const FOR_GOOD: readonly number[] = [Act.WholeLifeCard, FREE, AD_FREE];
/** The card for the ruins. */
export const RUINS_CARD = 2009;
export const FISHERS_CARD: number = Act.FishingCard;
/** Default term of the fishers' card, in days. */
const FISHERS_DAYS = 30;

export function cardOf({ code, config }: { code: number; config: CardConfig }): Card {
  const num = (place: number): number => Number(config[place] ?? 0);
  const gifts = (place: number): readonly Triple[] => (config[place] ?? []) as readonly Triple[];
  if (FOR_GOOD.includes(code)) {
    const bonus = code === AD_FREE ? { seconds: 0, income: 0 } : { seconds: num(2), income: num(3) };
    return { goods: code === FREE ? 0 : num(0), days: 0, gifts: gifts(4), ...bonus, skipsAds: code === AD_FREE, challenges: 0 };
  }
  const isOfRuins = code === RUINS_CARD;
  return {
    goods: num(0), days: num(1) || (code === FISHERS_CARD ? FISHERS_DAYS : 0), gifts: gifts(3), seconds: num(4), income: num(5),
    skipsAds: !isOfRuins && num(6) > 0, challenges: isOfRuins ? num(6) : 0,
  };
}

/** Remaining days of a card, including today. Days begin at the server's midnight. */
export const cardDays = (days: number, buyDt: number | undefined, now: number): number =>
  buyDt ? Math.max(days - Math.floor((now - startOfServerDay(buyDt)) / DAY), 0) : 0;

type CardState = Pick<RuleInput<CardConfig, CardData>, "code" | "config" | "data" | "now">;

export function isCardActive({ code, config, data, now }: CardState): boolean {
  const { days } = cardOf({ code, config });
  return days ? cardDays(days, data.buyDt, now) > 0 : data.isBuy || code === FREE;
}

export interface CardRow extends Row {
  kind: "gift" | "card";
}

/** Today's gift, and the card itself, which stays listed while active because an earlier order may still be paid. */
export const card: Rule<CardConfig, CardData, CardRow> = (given) => {
  const { code, config, data } = given;
  const { goods, gifts } = cardOf(given);
  const isOn = isCardActive(given);
  const dueOrTaken = data.giftDt || data.isGift ? Status.RECEIVED : Status.AVAILABLE;
  const atOnce = code === RUINS_CARD ? { rewards: listOf<Triple>(config[2] as readonly Triple[]) } : {};
  return [
    { id: 1, kind: "gift", isOperation: true, activity: code, rewards: gifts, status: isOn ? dueOrTaken : Status.UNAVAILABLE },
    ...(goods ? [{ id: 2, kind: "card", activity: code, goods, ...atOnce, status: isOn ? Status.HASBUY : Status.CANBUY } as const] : []),
  ];
};
card.initialData = { buyDt: 0, giftDt: 0, isBuy: false, isGift: false };
