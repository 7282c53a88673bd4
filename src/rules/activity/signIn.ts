import type { Triple } from "@/config/table";
import { listOf, type Row, type Rule, stateOf } from "../activity";

/** A day of a ladder, which pays once the player has come on so many days. */
export const dayRow = (day: number, rewards: readonly Triple[], days: number, isTaken: boolean): Row => ({
  id: day, rewards, status: stateOf(day <= days, isTaken),
});

/** A reward for each day on which the player comes. */
export const signIn: Rule<readonly Triple[], { days: number; targeted: number[] }> = ({ config, data: { days, targeted } }) =>
  config.map((reward, i) => dayRow(i + 1, [reward], days, listOf(targeted).includes(i + 1)));
