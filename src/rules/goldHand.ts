import type { HangUpLO } from "@/config/hangup";
import type { VipLO } from "@/config/player";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";

/**
 * Taking gold on the spot: the hours of idle gold that a use is worth, the free uses and the ads a day, the seconds
 * between two ads, and the diamonds that the day's bought uses cost, of which the last price stays.
 */
export const GOLD_HAND = { hours: 1, free: 1, ads: 3, pause: 300, prices: [20, 40, 60, 80] } as const;

/** What an idle hour there brings. */
export const hourlyGold = (stage: HangUpLO | null | undefined): number =>
  Array.from(stage?.hangUpReward ?? [], (entry) => [...entry!])
    .find(([type, code]) => type === Entity.EEntityTypeMoney && code === Currency.EPropertyTypeGold)?.[2] ?? 0;

/** What one use gives to who has passed the stage; a VIP level adds ten-thousandths. */
export function goldOfUse(stage: HangUpLO | null | undefined, vip?: VipLO | null): number {
  return Math.floor(hourlyGold(stage) * GOLD_HAND.hours * (1 + (vip?.goldEarnRatio ?? 0) / 10000));
}

/** Diamonds for the next uses after those that were bought today. */
export function priceOfUses(bought: number, times: number): number {
  const { prices } = GOLD_HAND;
  return Array.from({ length: times }, (_, i) => prices[bought + i] ?? prices.at(-1)!).reduce((sum, price) => sum + price, 0);
}
