import type { Triple } from "@/config/table";
import type { ListRule, Row } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";
import { startOfServerDay } from "../serverZone";

interface SentChain {
  t_rewards: readonly (readonly [id: number, rewards: readonly Triple[], goods: number])[];
  t_tips?: string;
}
const readChain = ({ t_rewards, t_tips: tips }: SentChain) => ({
  gifts: t_rewards.map(([id, rewards, goods]) => ({ id, rewards, goods })), tips,
});

export interface GiftChainData {
  /** Gifts bought since the run began, over all passes of the chain. */
  days: number;
  buyDt: number;
}

export interface GiftChainRow extends Row {
  level: number;
}

/** Gifts to buy in order, one a day. After the last one the chain restarts. */
export const giftChain: ListRule<typeof readChain, GiftChainData, GiftChainRow> = ({ config: { gifts }, data: { days, buyDt }, now }) => {
  const isToday = buyDt > 0 && startOfServerDay(buyDt) === startOfServerDay(now);
  const hasCompletedPass = days > 0 && days % gifts.length === 0;
  // A complete chain stays so until the next day.
  const boughtCount = hasCompletedPass && isToday ? gifts.length : days % gifts.length;
  return gifts.map((gift, i) => {
    const openStatus = i === boughtCount && !isToday ? Status.CANBUY : Status.UNAVAILABLE_BUY;
    return { ...gift, level: i + 1, status: i < boughtCount ? Status.HASBUY : openStatus };
  });
};
giftChain.readConfig = readChain;
giftChain.initialData = { days: 0, buyDt: 0 };
