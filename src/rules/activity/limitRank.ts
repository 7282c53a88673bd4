import type { Rule } from "../activity";

/** A leaderboard, and the least figure that is listed there. */
export type LimitRankConfig = readonly (readonly [rankType: number, threshold: number])[];

/** Leaderboards of what players do during the run. */
export const limitRank: Rule<LimitRankConfig, { counts: Record<number, number>; last?: Record<number, number> }> = () => [];
limitRank.initialData = { counts: {} };
