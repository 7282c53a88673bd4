import type { HangUpLO } from "@/config/hangup";
import type { VipLO } from "@/config/player";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";

/**
 * Instant gold: hours of idle gold per use, free uses and advertisements a day, seconds between two advertisements, and the prices in
 * diamonds of further uses, the last of which repeats.
 */
export const GOLD_HAND = { hours: 1, free: 1, ads: 3, pause: 300, prices: [20, 40, 60, 80] } as const;

/** Returns the idle gold per hour of a stage. */
export function hourlyGold(stage: HangUpLO | null | undefined): number {
  for (const reward of stage?.hangUpReward ?? []) {
    const [type, code, num = 0] = reward!;
    if (type === Entity.EEntityTypeMoney && code === Currency.EPropertyTypeGold) return num;
  }
  return 0;
}

/** Returns the gold of one use. `goldEarnRatio` is in ten-thousandths. */
export function goldOfUse(stage: HangUpLO | null | undefined, vip?: VipLO | null): number {
  return Math.floor(hourlyGold(stage) * GOLD_HAND.hours * (1 + (vip?.goldEarnRatio ?? 0) / 10000));
}

/** Returns the price of further uses in diamonds, after those bought today. */
export function priceOfUses(bought: number, times: number): number {
  const { prices } = GOLD_HAND;
  let sum = 0;
  for (let i = 0; i < times; i++) sum += prices[bought + i] ?? prices.at(-1)!;
  return sum;
}
