import type { Triple } from "@/config/table";
import { type Rule, stateOf } from "../activity";

export interface InstallConfig {
  t_rewards: readonly { id?: number; rewards: readonly Triple[] }[];
}

/** A reward for something done outside the game. */
export const install: Rule<InstallConfig, { targeted: number[] }> = ({ config, data: { targeted } }) =>
  config.t_rewards.map(({ id = -1, rewards }) => ({ id, rewards, status: stateOf(true, targeted.includes(id)) }));
install.fresh = { targeted: [] };
