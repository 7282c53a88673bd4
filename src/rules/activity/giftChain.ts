import type { Triple } from "@/config/table";
import type { Row, Rule } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";
import { startOfServerDay } from "../serverZone";

export interface GiftChainConfig {
  t_rewards: readonly (readonly [id: number, rewards: readonly Triple[], goods: number])[];
  t_tips?: string;
}

export interface GiftChainData {
  /** Gifts bought since the run began, over all passes of the chain. */
  days: number;
  buyDt: number;
}

export interface GiftChainRow extends Row {
  level: number;
}

/** Gifts to buy in order, one a day. After the last one the chain restarts. */
export const giftChain: Rule<GiftChainConfig, GiftChainData, GiftChainRow> = ({ config: { t_rewards }, data: { days, buyDt }, now }) => {
  const isToday = buyDt > 0 && startOfServerDay(buyDt) === startOfServerDay(now);
  const inPass = days && (days % t_rewards.length || t_rewards.length);
  const bought = !isToday && inPass === t_rewards.length ? 0 : inPass;
  return t_rewards.map(([id, rewards, goods], i) => {
    const next = i === bought && !isToday ? Status.CANBUY : Status.UNAVAILABLE_BUY;
    return { id, rewards, goods, level: i + 1, status: i < bought ? Status.HASBUY : next };
  });
};
giftChain.initialData = { days: 0, buyDt: 0 };
