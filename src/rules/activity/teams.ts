import type { Triple } from "@/config/table";
import type { Rule } from "../activity";

/** `enemies` is JSON: a list of [creep, isBoss]. */
export type Section = readonly [id: number, level: number, enemies: string, rewards: readonly Triple[]];

export interface TeamBossData {
  /** The player's next section, whatever the team. */
  currentId: number;
  /** Sections whose rewards have been claimed. */
  targeted: readonly number[];
}

/** A boss for teams. There are no rows, since its rewards are claimed by the team's messages. */
export const teamBoss: Rule<readonly Section[], TeamBossData> = () => [];
teamBoss.initialData = { currentId: 1, targeted: [] };

/** A reward for the members' total score. `look` has the chest's pictures, closed and open. */
export type Mark = readonly [id: number, score: number, rewards: readonly Triple[], look: readonly [string, string]];

export interface TeamScoreData {
  /** Ids of the marks whose reward has been sent by letter. */
  paid: readonly number[];
}

export const teamScore: Rule<readonly [marks: readonly Mark[]], TeamScoreData> = () => [];
teamScore.initialData = { paid: [] };

export type TeamIdleConfig = readonly [
  /** Rewards for ten minutes. */
  rewards: readonly (readonly [Triple])[],
  /** Efficiency in percent, by number of members. */
  efficiency: readonly (readonly [unused: null, unused: null, percent: number])[],
  /** Seconds until the reward is full, and before it can be claimed. */
  full: number, least: number,
];

/** Rewards for idling in a team. The data is the time at which the player started; 0 before that. */
export const teamIdle: Rule<TeamIdleConfig, number> = () => [];
teamIdle.initialData = 0;

export const idleSeconds = (startDt: number, now: number): number => (startDt ? now - startDt : 0);

/** Seconds in one unit of the reward. */
export const IDLE_STEP = 600;
