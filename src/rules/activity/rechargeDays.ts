import type { Triple } from "@/config/table";
import type { Rule } from "../activity";
import { isClaimedIn, ladder } from "./ladder";

type DaysTier = readonly [id: number, days: number, rewards: readonly Triple[]];
export type RechargeDaysConfig = readonly [unused: 0, tiers: readonly DaysTier[], help?: string];

export interface RechargeDaysData {
  /** Number of days with a recharge. */
  day: number;
  targeted: number[];
}

export const rechargeDays: Rule<RechargeDaysConfig, RechargeDaysData> = ({ config: [, tiers], data: { day, targeted } }) =>
  ladder(tiers, day, isClaimedIn(targeted));
rechargeDays.initialData = { day: 0, targeted: [] };
