import type { Triple } from "@/config/table";
import type { Rule } from "../activity";

/** A hero, the gifts that raise their intimacy, and the rewards by intimacy. */
export type Goddess = readonly [
  hero: number, gifts: readonly (readonly [gift: Triple, intimacy: number])[],
  steps: readonly (readonly [rewards: readonly Triple[], intimacy: number])[],
];

export type FavoursData = { id: number; intimacy: number }[];

/** Heroes to give presents to. There are no rows, since all gifts are operations. */
export const favours: Rule<readonly Goddess[], FavoursData> = () => [];
favours.initialData = [];

export const intimacyOf = (data: FavoursData, hero: number): number => data.find(({ id }) => id === hero)?.intimacy ?? 0;

/** Highest intimacy that has a reward. */
export const mostIntimacy = (config: readonly Goddess[]): number =>
  Math.max(0, ...config.flatMap(([, , steps]) => steps.map(([, intimacy]) => intimacy)));
