import type { Triple } from "@/config/table";
import { claimStatus, type Rule } from "../activity";

export interface DailyAdConfig {
  t_const: { reward: readonly Triple[]; maxCount: number };
}

export interface DailyAdData {
  /** Advertisements left today. */
  num: number;
  /** Time from which the next one is available. */
  cd: number;
}

/** A reward for each advertisement, several times a day. */
export const dailyAd: Rule<DailyAdConfig, DailyAdData> = ({ config: { t_const: { reward } }, data: { num, cd }, now }) => [
  { id: 1, isAd: true, rewards: reward, status: claimStatus(num > 0 && now >= cd) },
];
dailyAd.initialData = { num: 0, cd: 0 };
