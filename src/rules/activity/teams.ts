import type { Triple } from "@/config/table";
import type { Rule } from "../activity";

/** `enemies` is JSON: [creep, whether it's the boss] of each. */
export type Section = readonly [id: number, level: number, enemies: string, rewards: readonly Triple[]];

export interface TeamBossData {
  /** The next section for the player, by whatever team. */
  currentId: number;
  /** Sections whose rewards have been taken. */
  targeted: readonly number[];
}

/** A boss for teams. What the player has passed, and its rewards, belong to the team's record. */
export const teamBoss: Rule<readonly Section[], TeamBossData> = () => [];
teamBoss.fresh = { currentId: 1, targeted: [] };

/** Marks for the scores of all members together, with the chests' pictures, closed and open. */
export type Mark = readonly [id: number, score: number, rewards: readonly Triple[], look: readonly [string, string]];

export interface TeamScoreData {
  /** The marks whose reward has come by letter. */
  paid: readonly number[];
}

export const teamScore: Rule<readonly [marks: readonly Mark[]], TeamScoreData> = () => [];
teamScore.fresh = { paid: [] };

export type TeamIdleConfig = readonly [
  /** What ten minutes bring. */
  rewards: readonly (readonly [Triple])[],
  /** In percent, by the number of members. */
  efficiency: readonly (readonly [unused: null, unused: null, percent: number])[],
  /** Seconds: until it's full, and before it can be taken. */
  full: number, least: number,
];

/** When the player began to idle. */
export const teamIdle: Rule<TeamIdleConfig, number> = () => [];
teamIdle.fresh = 0;

/** Seconds that count as one for the reward. */
export const IDLE_STEP = 600;
