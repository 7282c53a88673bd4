import type { Triple } from "@/config/table";
import type { Rule } from "../activity";

/** A hero, what can be given and how much it's liked, and what so much intimacy brings. */
export type Goddess = readonly [
  hero: number, gifts: readonly (readonly [gift: Triple, intimacy: number])[],
  steps: readonly (readonly [rewards: readonly Triple[], intimacy: number])[],
];

export type FavoursData = { id: number; intimacy: number }[];

/** Heroes who like presents: all that happens are gifts, which are operations. */
export const favours: Rule<readonly Goddess[], FavoursData> = () => [];
favours.fresh = [];

export const intimacyOf = (data: FavoursData, hero: number): number => data.find(({ id }) => id === hero)?.intimacy ?? 0;

/** Beyond it nothing more is to be had. */
export const mostIntimacy = (config: readonly Goddess[]): number =>
  Math.max(0, ...config.flatMap(([, , steps]) => steps.map(([, intimacy]) => intimacy)));
