import type { Triple } from "@/config/table";
import type { Rule } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";

export interface DailyRechargeConfig {
  /** The displayed avatar, and the activity to which the recharge button leads. */
  t_const: { uimodel: number; jump?: number };
  t_reward: readonly { index: number; price: number; rewards: readonly Triple[] }[];
}

export interface DailyRechargeData {
  targeted: number[];
  /** Amount recharged today. */
  total: number;
}

/** Rewards for the amount spent in a day. */
export const dailyRecharge: Rule<DailyRechargeConfig, DailyRechargeData> = ({ config, data: { targeted, total } }) =>
  config.t_reward.map(({ index: id, price, rewards }) => {
    const openStatus = total < price ? Status.GO_RECHARGE : Status.AVAILABLE;
    return { id, rewards, key: total, max: price, args: { id }, status: targeted.includes(id) ? Status.RECEIVED : openStatus };
  });
dailyRecharge.initialData = { targeted: [], total: 0 };
