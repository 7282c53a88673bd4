import type { Triple } from "@/config/table";
import { claimStatus, type ListRule, type Row } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";
import { DAY } from "../serverZone";

type SentCard = readonly [unused: 0, days: readonly (readonly [day: number, rewards: readonly Triple[]])[], goods: number];
const readCard = ([, days, goods]: SentCard) => ({ days: days.map(([day, rewards]) => ({ day, rewards })), goods });

export interface WeekCardData {
  isBuy: boolean;
  /** Days claimed. */
  targeted: number[];
}

export interface WeekCardRow extends Row {
  /** Whether its day has come. */
  isReached?: boolean;
}

/** Row id above those of all days. */
const CARD = 1000;

/** A card that gives a reward for each day of the run, including the days before the purchase. */
export const weekCard: ListRule<typeof readCard, WeekCardData, WeekCardRow> = ({ config: { days, goods }, data, now, startDt }) => {
  const { isBuy, targeted } = data;
  // Days change at the hour at which the run began.
  const today = Math.floor((now - startDt) / DAY) + 1;
  return [
    { id: CARD, goods, status: isBuy ? Status.HASBUY : Status.CANBUY, isHidden: true },
    ...days.map(({ day, rewards }) => {
      const isReached = day <= today;
      const status = claimStatus(isBuy && isReached, targeted.includes(day));
      return { id: day, isOperation: true, rewards, status, isReached };
    }),
  ];
};
weekCard.readConfig = readCard;
weekCard.initialData = { isBuy: false, targeted: [] };
