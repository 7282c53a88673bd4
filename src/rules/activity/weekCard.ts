import type { Triple } from "@/config/table";
import { type Row, type Rule, stateOf } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";
import { DAY } from "../serverZone";

export type WeekCardConfig = readonly [unused: 0, days: readonly (readonly [day: number, rewards: readonly Triple[]])[], goods: number];

export interface WeekCardData {
  isBuy: boolean;
  /** Days. */
  targeted: number[];
}

export interface WeekCardRow extends Row {
  /** Its day has come. */
  isReached?: boolean;
}

/** Above all days. */
const CARD = 1000;

/** Bought once for a run, it pays for each of its days, also for those before. */
export const weekCard: Rule<WeekCardConfig, WeekCardData, WeekCardRow> = ({ config: [, days, goods], data, now, startDt }) => {
  const { isBuy, targeted } = data;
  // It changes at the hour at which the run began.
  const today = Math.floor((now - startDt) / DAY) + 1;
  return [
    { id: CARD, goods, status: isBuy ? Status.HASBUY : Status.CANBUY, isHidden: true },
    ...days.map(([day, rewards]) => {
      const isReached = day <= today;
      const status = stateOf(isBuy && isReached, targeted.includes(day));
      return { id: day, isOperation: true, rewards, status, isReached };
    }),
  ];
};
weekCard.fresh = { isBuy: false, targeted: [] };
