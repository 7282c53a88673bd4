import type { Triple } from "@/config/table";
import { claimStatus, type Rule } from "../activity";

export interface InstallConfig {
  t_rewards: readonly { id?: number; rewards: readonly Triple[] }[];
}

/** A reward for something done outside the game. */
export const install: Rule<InstallConfig, { targeted: number[] }> = ({ config, data: { targeted } }) =>
  config.t_rewards.map(({ id = -1, rewards }) => ({ id, rewards, status: claimStatus(true, targeted.includes(id)) }));
install.initialData = { targeted: [] };
