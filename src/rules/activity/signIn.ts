import type { Triple } from "@/config/table";
import type { Rule } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";

/** A reward for each day on which the player comes. */
export const signIn: Rule<readonly Triple[], { days: number; taken: number[] }> = ({ config, data: { days, taken } }) =>
  config.map((reward, i) => ({
    id: i + 1,
    rewards: [reward],
    status: taken.includes(i + 1) ? Status.RECEIVED : i < days ? Status.AVAILABLE : Status.UNAVAILABLE,
  }));
