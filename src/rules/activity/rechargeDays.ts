import type { Triple } from "@/config/table";
import type { Rule } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";

type DaysTier = readonly [id: number, days: number, rewards: readonly Triple[]];
export type RechargeDaysConfig = readonly [unused: 0, tiers: readonly DaysTier[], help?: string];

export interface RechargeDaysData {
  /** Those on which something was spent. */
  day: number;
  targeted: number[];
}

export const rechargeDays: Rule<RechargeDaysConfig, RechargeDaysData> = ({ config: [, tiers], data: { day, targeted } }) =>
  tiers.map(([id, max, rewards]) => {
    const status = day < max ? Status.UNAVAILABLE : targeted.includes(id) ? Status.RECEIVED : Status.AVAILABLE;
    return { id, rewards, status, key: Math.min(day, max), max };
  });
