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
  const inPass = days && (days % gifts.length || gifts.length);
  const bought = !isToday && inPass === gifts.length ? 0 : inPass;
  return gifts.map((gift, i) => {
    const open = i === bought && !isToday ? Status.CANBUY : Status.UNAVAILABLE_BUY;
    return { ...gift, level: i + 1, status: i < bought ? Status.HASBUY : open };
  });
};
giftChain.readConfig = readChain;
giftChain.initialData = { days: 0, buyDt: 0 };
