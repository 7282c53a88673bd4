import type { Triple } from "@/config/table";
import { listOf, type ListRule } from "../activity";
import { isClaimedIn, ladder } from "./ladder";
import { type Cost, tries } from "./tries";

type SentStep = readonly [id: number, unused: unknown, rewards: readonly Triple[], level: number];
export type SentLevel = readonly [level: number, unused: unknown, rewards: readonly [Triple, ...Triple[]], target: number];

export interface SentSnowman {
  readonly 0: readonly Triple[];
  /** Rewards of a throw, by weight. */
  readonly 1?: readonly { rewards: readonly Triple[]; weight: number }[];
  /** Levels of the field: the reward, and the snowman's level that earns it. */
  readonly 2?: readonly SentLevel[] | null;
  readonly 10: readonly SentStep[];
}

const readSnowman = ({ 0: cost, 1: finds = [], 2: levels, 10: steps }: SentSnowman) => ({
  cost, finds,
  levels: listOf(levels ?? []).map(([level, , rewards, target]) => ({ level, rewards, target })),
  steps: steps.map(([id, , rewards, max]) => ({ id, max, rewards })),
});

type SentLand = readonly [id: number, snow: number, level: number];

export interface Land {
  /** From 1. */
  id: number;
  /** Number of throws on its pile. */
  snow: number;
  /** Level of its snowman; 0 without one. */
  level: number;
}

export interface SnowmanData {
  /** Level of the field, from 1. */
  placeLevel: number;
  landInfo: readonly SentLand[];
  maxLevel: number;
  targeted: number[];
  /** Throws since the run began. */
  throws: number;
}

/** Operations, by the request's `id`. */
export enum Operation { Throw = 1, Build }

export const LANDS = 9;
/** Throws that fill a pile. */
export const FULL = 3;

export function landOf({ landInfo }: SnowmanData, id: number): Land {
  const [, snow, level] = landInfo.find(([landId]) => landId === id) ?? [id, 0, 0];
  return { id, snow, level };
}

/** Returns the field's current reward and the level that earns it. The last entry repeats for ever. */
export const fieldOf = (
  { levels }: Pick<ReturnType<typeof readSnowman>, "levels">, { placeLevel }: SnowmanData,
): { rewards: readonly Triple[]; target: number } => levels[placeLevel - 1] ?? levels.at(-1) ?? { rewards: [], target: 0 };

/** Snowmen to build, and a ladder of rewards for the highest level. */
export const snowman: ListRule<typeof readSnowman, SnowmanData> = ({ config: { cost, steps }, data }) => {
  // A throw takes a single ball, whatever number the settings name.
  const prices = cost.slice(0, 1).map(([type, code]): Cost => [[type, code, 1]]);
  return [
    ...ladder(steps, data.maxLevel, isClaimedIn(data.targeted), (code) => ({ code })),
    ...tries(...prices).map((row) => ({ ...row, isHidden: true })),
  ];
};
snowman.readConfig = readSnowman;
snowman.initialData = { placeLevel: 1, landInfo: [], maxLevel: 0, targeted: [], throws: 0 };
