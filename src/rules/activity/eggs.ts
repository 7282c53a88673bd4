import type { Triple } from "@/config/table";
import type { Rule } from "../activity";
import { drawLadder, type DrawSteps, isClaimedIn } from "./ladder";
import { type Const, type Cost, oneUnit, tries } from "./tries";

export enum Egg { Golden = 1, Silver }
/** Operations, by the request's `id`. */
export enum Operation { One = 1, All, Refresh }
/** Type of prizes that are announced to everybody and may be limited. */
export const RARE = 1;
/** Stock that stands for unlimited. */
export const UNLIMITED = 999;

interface Pool {
  type: number;
  rewards: readonly Triple[];
  weight: number;
}

/** After `baodicnt` eggs a rare prize is certain. `round` is the number of parts in which the page shows the ladder. */
interface Eggs extends Const<{
  cost: Cost; refreshcost: Cost; refreshrewards?: readonly Triple[]; baodicnt: number; round?: number;
  rareitem: readonly (readonly [item: number, stock: number])[];
}> {
  t_reward: DrawSteps;
  /** Contents of golden eggs, with the guaranteed rare prize last, and of silver ones. */
  t_eggpool1: readonly Pool[];
  t_eggpool2: readonly Pool[];
}

export interface Win {
  id: number;
  name: string;
  rareReward: readonly Triple[];
}

export interface EggsData {
  eggList: [kind: Egg, isSmashed: number][];
  accCnt: number;
  /** Eggs smashed since the last rare prize. */
  baodicnt: number;
  /** How many of each rare prize the player has won. Servers may add a record for each win. */
  rareItemCnt: { item: number; numb?: number }[];
  /** Wins of all players, newest last. */
  rewardRecode: readonly Win[];
  accItemInfo: number[];
}

/** How many of a prize the player can still win, by its last entry in `rareitem`; undefined if it isn't rare. */
export function stockOf(
  { t_const }: Pick<Eggs, "t_const">, { rareItemCnt }: EggsData, { type, rewards: [reward] }: Pool,
): number | undefined {
  if (type !== RARE) return undefined;
  const [, code] = reward ?? [];
  const [, stock] = t_const.rareitem.findLast(([item]) => item === code) ?? [];
  if (stock === undefined || stock === UNLIMITED) return stock;
  return rareItemCnt.reduce((left, { item, numb = 0 }) => (item === code ? left - numb : left), stock);
}

/** Positions of the unbroken golden eggs, from 1. */
export const goldenEggs = ({ eggList }: EggsData): number[] =>
  eggList.flatMap(([kind, isSmashed], i) => (kind === Egg.Golden && !isSmashed ? [i + 1] : []));

/** Eggs to smash, one by one or all golden ones at once, and a ladder of rewards for them. */
export const eggs: Rule<Eggs, EggsData> = ({ config: { t_const, t_reward }, data }) => [
  ...tries(oneUnit(t_const.cost), oneUnit(t_const.refreshcost)),
  ...drawLadder(t_reward, data.accCnt, isClaimedIn(data.accItemInfo)),
];
eggs.initialData = { eggList: [], accCnt: 0, baodicnt: 0, rareItemCnt: [], rewardRecode: [], accItemInfo: [] };
