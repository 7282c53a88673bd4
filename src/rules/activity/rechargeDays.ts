import type { Triple } from "@/config/table";
import { type Rule, stateOf } from "../activity";

type DaysTier = readonly [id: number, days: number, rewards: readonly Triple[]];
export type RechargeDaysConfig = readonly [unused: 0, tiers: readonly DaysTier[], help?: string];

export interface RechargeDaysData {
  /** Those on which something was spent. */
  day: number;
  targeted: number[];
}

export const rechargeDays: Rule<RechargeDaysConfig, RechargeDaysData> = ({ config: [, tiers], data: { day, targeted } }) =>
  tiers.map(([id, max, rewards]) => ({ id, rewards, key: Math.min(day, max), max, status: stateOf(day >= max, targeted.includes(id)) }));
