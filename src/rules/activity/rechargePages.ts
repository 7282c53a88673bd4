import type { Triple } from "@/config/table";
import { parseList, type Rule } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";

export type RechargePagesConfig = readonly (readonly [id: number, amount: number, rewards: readonly Triple[]])[];

export interface RechargePagesData {
  amount: number;
  /** A list as JSON. */
  rewardTargeted: string;
}

/** Rewards for the total spent, three to a page. */
export const rechargePages: Rule<RechargePagesConfig, RechargePagesData> = ({ config, data: { amount, rewardTargeted } }) => {
  const taken = parseList<number>(rewardTargeted);
  return config.map(([id, max, rewards]) => {
    const due = amount < max ? Status.GO_RECHARGE : Status.AVAILABLE;
    return { id, rewards, key: Math.min(amount, max), max, status: taken.includes(id) ? Status.RECEIVED : due };
  });
};
rechargePages.initialData = { amount: 0, rewardTargeted: "[]" };
