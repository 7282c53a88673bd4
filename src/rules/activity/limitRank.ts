import type { Rule } from "../activity";

/** A leaderboard, and from what on a player is listed there. */
export type LimitRankConfig = readonly (readonly [rankType: number, threshold: number])[];

/** Leaderboards of what players do while it runs. */
export const limitRank: Rule<LimitRankConfig, { counts: Record<number, number>; last?: Record<number, number> }> = () => [];
limitRank.fresh = { counts: {} };
