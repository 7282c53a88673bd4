import type { Triple } from "@/config/table";
import { claimStatus, type ListRule } from "../activity";

type SentReward = readonly [id: number, unused: null, rewards: readonly Triple[]];
const readRewards = (sent: readonly SentReward[]) => sent.map(([id, , rewards]) => ({ id, rewards }));

export interface BindingData {
  targeted: number[];
  isBound: boolean;
}

/** A single reward for binding the account, so that its owner can't lose it. */
export const binding: ListRule<typeof readRewards, BindingData> = ({ config, data }) =>
  config.map(({ id, rewards }) => ({ id, rewards, status: claimStatus(data.isBound, data.targeted.includes(id)) }));
binding.readConfig = readRewards;
binding.initialData = { targeted: [], isBound: false };
