import type { Triple } from "@/config/table";
import { byOperation, listOf, type Row, type Rule, stateOf } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";
import { DAY, startOfServerDay } from "../serverZone";

interface Config {
  t_gift_list: readonly { id: number; product_id?: number; costs?: readonly Triple[]; rewards?: readonly Triple[] }[];
  t_daily_reward: readonly { day: number; rewards: readonly Triple[] }[];
}

interface Data {
  giftMap?: readonly { id: number }[];
  dailyGiftRecords?: readonly number[];
}

/** Packs that together open a reward for each day of the run. */
export const privileges: Rule<Config, Data> = ({ config: { t_gift_list, t_daily_reward }, data, now, startDt }) => {
  const packs = t_gift_list.map(({ id, product_id: goods, costs = [], rewards }): Row => {
    const isTaken = listOf(data.giftMap).some((gift) => gift.id === id);
    const status = isTaken ? Status.HASBUY : goods || costs.length ? Status.CANBUY : Status.AVAILABLE;
    return { id, args: { type: 1, id }, status, rewards, ...(goods ? { goods } : { costs }) };
  });
  const isActive = packs.length > 0 && packs.every(({ status }) => status === Status.HASBUY);
  const days = t_daily_reward.map(({ day, rewards }): Row => {
    const isDue = isActive && startDt > 0 && now > startOfServerDay(startDt) + (day - 1) * DAY;
    const isTaken = listOf(data.dailyGiftRecords).includes(day);
    return { id: day, args: { type: 2, id: day }, status: stateOf(isDue, isTaken), rewards };
  });
  return byOperation([...packs, ...days]);
};
