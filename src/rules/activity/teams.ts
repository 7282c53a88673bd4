import type { Triple } from "@/config/table";
import { Json } from "@/extension/basecore/Json";
import { listOf, type ListRule } from "../activity";

/** `enemies` is a list as JSON. */
type SentSection = readonly [id: number, level: number, enemies: string, rewards: readonly Triple[]];
type SentEnemy = readonly [creep: number, isBoss: number];

const readSections = (sent: readonly SentSection[]) =>
  sent.map(([id, level, enemies, rewards]) => ({
    id, level, rewards,
    enemies: listOf(Json.parse(enemies) as SentEnemy[]).map(([code, isBoss]) => ({ code, isBoss: !!isBoss })),
  }));
export type Section = ReturnType<typeof readSections>[number];

export interface TeamBossData {
  /** The player's next section, whatever the team. */
  currentId: number;
  /** Sections whose rewards have been claimed. */
  targeted: readonly number[];
}

/** A boss for teams. There are no rows, since its rewards are claimed by the team's messages. */
export const teamBoss: ListRule<typeof readSections, TeamBossData> = () => [];
teamBoss.readConfig = readSections;
teamBoss.initialData = { currentId: 1, targeted: [] };

/** A reward for the members' total score. `look` has the chest's pictures, closed and open. */
type SentMark = readonly [id: number, score: number, rewards: readonly Triple[], look: readonly [string, string]];
const readMarks = ([marks]: readonly [marks: readonly SentMark[]]) =>
  marks.map(([id, score, rewards, look]) => ({ id, score, rewards, look }));
export type Mark = ReturnType<typeof readMarks>[number];

export interface TeamScoreData {
  /** Ids of the marks whose reward has been sent by letter. */
  paid: readonly number[];
}

export const teamScore: ListRule<typeof readMarks, TeamScoreData> = () => [];
teamScore.readConfig = readMarks;
teamScore.initialData = { paid: [] };

type SentIdle = readonly [
  /** Rewards for ten minutes. */
  rewards: readonly (readonly [Triple])[],
  /** Efficiency in percent, by number of members. */
  efficiency: readonly (readonly [unused: null, unused: null, percent: number])[],
  /** Seconds until the reward is full, and before it can be claimed. */
  fullSeconds: number, minSeconds: number,
];

const readIdle = ([rewards, efficiency, fullSeconds, minSeconds]: SentIdle) => ({
  rewards: listOf(rewards).map(([reward]) => reward),
  efficiency: listOf(efficiency).map(([, , percent]) => percent),
  fullSeconds, minSeconds,
});

/** Rewards for idling in a team. The data is the time at which the player started; 0 before that. */
export const teamIdle: ListRule<typeof readIdle, number> = () => [];
teamIdle.readConfig = readIdle;
teamIdle.initialData = 0;

export const idleSeconds = (startDt: number, now: number): number => (startDt ? now - startDt : 0);

/** Seconds in one unit of the reward. */
export const IDLE_STEP = 600;
