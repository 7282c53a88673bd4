import type { Triple } from "@/config/table";
import type { Rule } from "../activity";
import { isClaimedIn, ladder } from "./ladder";
import { type Cost, tries } from "./tries";

type Step = readonly [id: number, unused: unknown, rewards: readonly Triple[], level: number];
export type FieldLevel = readonly [level: number, unused: unknown, rewards: readonly [Triple, ...Triple[]], target: number];

export interface SnowmanConfig {
  readonly 0: readonly Triple[];
  /** Rewards of a throw, by weight. */
  readonly 1?: readonly { rewards: readonly Triple[]; weight: number }[];
  /** Levels of the field: the reward, and the snowman's level that earns it. */
  readonly 2?: readonly FieldLevel[];
  readonly 10: readonly Step[];
}

export const settingsOf = ({ 0: cost, 1: finds = [], 2: levels = [], 10: steps }: SnowmanConfig) => ({ cost, finds, levels, steps });

/** A plot, from 1, with the snow on its pile and the level of its snowman. */
export type Land = readonly [land: number, pile: number, level: number];

export interface SnowmanData {
  placeLevel: number;
  landInfo: readonly Land[];
  maxLevel: number;
  targeted: number[];
  /** Throws since the run began. */
  throws: number;
}

export const LANDS = 9;
/** Throws that fill a pile. */
export const FULL = 3;

export const landOf = ({ landInfo }: SnowmanData, land: number): Land => landInfo.find(([one]) => one === land) ?? [land, 0, 0];

/** Returns the field's current reward and the level that earns it. The last entry repeats for ever. */
export function fieldOf(config: SnowmanConfig, { placeLevel }: SnowmanData): { rewards: readonly Triple[]; target: number } {
  const { levels } = settingsOf(config);
  const field = levels[placeLevel - 1] ?? levels.at(-1);
  return { rewards: field?.[2] ?? [], target: field?.[3] ?? 0 };
}

/** Snowmen to build, and a ladder of rewards for the highest level. */
export const snowman: Rule<SnowmanConfig, SnowmanData> = ({ config, data }) => {
  const { cost: [first], steps: all } = settingsOf(config);
  const steps = all.map(([id, , rewards, level]) => [id, level, rewards] as const);
  const costs: Cost[] = first ? [[[first[0], first[1], 1]]] : [];
  return [
    ...ladder(steps, data.maxLevel, isClaimedIn(data.targeted), (code) => ({ code })),
    ...tries(...costs).map((row) => ({ ...row, isHidden: true })),
  ];
};
snowman.initialData = { placeLevel: 1, landInfo: [], maxLevel: 0, targeted: [], throws: 0 };
