import type { Triple } from "@/config/table";
import type { Row, Rule } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";

/** A day of a ladder, which pays once the player has come on so many days. */
export const dayRow = (day: number, rewards: readonly Triple[], days: number, isTaken: boolean): Row => ({
  id: day, rewards, status: isTaken ? Status.RECEIVED : day <= days ? Status.AVAILABLE : Status.UNAVAILABLE,
});

/** A reward for each day on which the player comes. */
export const signIn: Rule<readonly Triple[], { days: number; taken: number[] }> = ({ config, data: { days, taken } }) =>
  config.map((reward, i) => dayRow(i + 1, [reward], days, taken.includes(i + 1)));
