import type { Triple } from "@/config/table";
import type { ListRule } from "../activity";

/** A hero, the gifts that raise their intimacy, and the rewards by intimacy. */
type SentGoddess = readonly [
  hero: number, gifts: readonly (readonly [gift: Triple, intimacy: number])[],
  steps: readonly (readonly [rewards: readonly Triple[], intimacy: number])[],
];

const readGoddesses = (sent: readonly SentGoddess[]) =>
  sent.map(([hero, gifts, steps]) => ({
    hero,
    gifts: gifts.map(([gift, intimacy]) => ({ gift, intimacy })),
    steps: steps.map(([rewards, intimacy]) => ({ rewards, intimacy })),
  }));
export type Goddess = ReturnType<typeof readGoddesses>[number];

export type FavoursData = { id: number; intimacy: number }[];

/** Heroes to give presents to. There are no rows, since all gifts are operations. */
export const favours: ListRule<typeof readGoddesses, FavoursData> = () => [];
favours.readConfig = readGoddesses;
favours.initialData = [];

export const intimacyOf = (data: FavoursData, hero: number): number => data.find(({ id }) => id === hero)?.intimacy ?? 0;

/** Highest intimacy that has a reward. */
export const mostIntimacy = (config: readonly Goddess[]): number =>
  Math.max(0, ...config.flatMap(({ steps }) => steps.map(({ intimacy }) => intimacy)));
