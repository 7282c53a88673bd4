import type { Triple } from "@/config/table";
import { listOf, type Rule } from "../activity";

/** A hero, what can be given and how much it's liked, and what so much intimacy brings. */
export type Goddess = readonly [
  hero: number, gifts: readonly (readonly [gift: Triple, intimacy: number])[],
  steps: readonly (readonly [rewards: readonly Triple[], intimacy: number])[],
];

export type FavoursData = { id: number; intimacy: number }[];

/** Heroes who like presents: all that happens are gifts, which are operations. */
export const favours: Rule<readonly Goddess[], FavoursData> = () => [];
favours.fresh = [];

/** Servers send an empty object for an empty list. */
export const intimacyOf = (data: FavoursData, hero: number): number => listOf(data).find(({ id }) => id === hero)?.intimacy ?? 0;

/** Beyond it nothing more is to be had. */
export const mostIntimacy = (config: readonly Goddess[]): number =>
  Math.max(0, ...config.flatMap(([, , steps]) => steps.map(([, intimacy]) => intimacy)));
