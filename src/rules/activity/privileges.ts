import type { Triple } from "@/config/table";
import { asOperations, claimStatus, type Row, type Rule, valuesOf } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";
import { DAY, startOfServerDay } from "../serverZone";

interface Config {
  t_gift_list: readonly { id: number; product_id?: number; costs?: readonly Triple[]; limit?: number; rewards?: readonly Triple[] }[];
  /** By day. */
  t_daily_reward: readonly { rewards: readonly Triple[] }[];
}

interface Data {
  giftMap: { id: number; num?: number }[];
  dailyGiftRecords: number[];
}

export interface PrivilegeRow extends Row {
  kind: "pack" | "day";
}

/** Returns the first second in which a day's reward can be claimed. The server counts midnight itself to the day before. */
export const openingOf = (startDt: number, day: number): number => startOfServerDay(startDt) + (day - 1) * DAY + 1;

/** Whether the player has had each pack. */
export function isActive({ t_gift_list }: Config, { giftMap }: Data): boolean {
  const packs = valuesOf(t_gift_list);
  return packs.length > 0 && packs.every(({ id }) => giftMap.some((gift) => gift.id === id));
}

/** Packs that together unlock a reward for each day of the run. */
export const privileges: Rule<Config, Data, PrivilegeRow> = ({ config, data, now, startDt }) => {
  const packs = valuesOf(config.t_gift_list).map(({ id, product_id: goods, costs = [], limit: max = 1, rewards }): PrivilegeRow => {
    const record = data.giftMap.find((gift) => gift.id === id);
    const key = record ? (record.num ?? 1) : 0;
    const openStatus = goods || costs.length ? Status.CANBUY : Status.AVAILABLE;
    const status = key >= max ? Status.HASBUY : openStatus;
    return { kind: "pack", id, args: { type: 1, id }, key, max, remaining: max - key, status, rewards, ...(goods ? { goods } : { costs }) };
  });
  const days = valuesOf(config.t_daily_reward).map(({ rewards }, i): PrivilegeRow => {
    const day = i + 1;
    const isDue = isActive(config, data) && startDt > 0 && now >= openingOf(startDt, day);
    return { kind: "day", id: day, args: { type: 2, id: day }, status: claimStatus(isDue, data.dailyGiftRecords.includes(day)), rewards };
  });
  return asOperations([...packs, ...days]);
};
privileges.initialData = { giftMap: [], dailyGiftRecords: [] };
