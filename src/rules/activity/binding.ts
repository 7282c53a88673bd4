import type { Triple } from "@/config/table";
import { claimStatus, type Rule } from "../activity";

type BindingReward = readonly [code: number, unused: null, rewards: readonly Triple[]];

export interface BindingData {
  targeted: number[];
  isBound: boolean;
}

/** A single reward for binding the account, so that its owner can't lose it. */
export const binding: Rule<readonly BindingReward[], BindingData> = ({ config, data }) =>
  config.map(([id, , rewards]) => ({ id, rewards, status: claimStatus(data.isBound, data.targeted.includes(id)) }));
binding.initialData = { targeted: [], isBound: false };
