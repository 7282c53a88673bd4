import type { Triple } from "@/config/table";
import type { Rule } from "../activity";
import { isClaimedIn, ladder, type Step } from "./ladder";

/** Returns daily rewards as steps of a ladder. */
export const daySteps = (rewards: readonly Triple[]): Step[] => rewards.map((reward, i) => ({ id: i + 1, max: i + 1, rewards: [reward] }));

/** A reward for each day with a login. */
export const signIn: Rule<readonly Triple[], { days: number; targeted: number[] }> = ({ config, data: { days, targeted } }) =>
  ladder(daySteps(config), days, isClaimedIn(targeted));
signIn.initialData = { days: 0, targeted: [] };
