import type { Triple } from "@/config/table";
import type { Rule } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";

type BindingReward = readonly [code: number, unused: null, rewards: readonly Triple[]];

export interface BindingData {
  targeted: number[];
  isBound: boolean;
}

/** A reward, once, for an account that its owner can't lose. */
export const binding: Rule<readonly BindingReward[], BindingData> = ({ config, data }) =>
  config.map(([id, , rewards]) => ({
    id, rewards, status: data.targeted.includes(id) ? Status.RECEIVED : data.isBound ? Status.AVAILABLE : Status.UNAVAILABLE,
  }));
