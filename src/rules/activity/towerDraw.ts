import type { Triple } from "@/config/table";
import type { Rule } from "../activity";
import { type Const, item, tries } from "./tries";

/** The flag is 0 for the reward of a level, which ends it, and above that for what is found on the way. */
export type TowerCell = readonly [id: number, reward: readonly [Triple, ...Triple[]], unused: unknown, flag: number];

/** One floor of the level `id`, counted from the ground. */
interface Floor {
  id: number;
  layers: number;
  rewards: readonly TowerCell[];
  picture: string;
}

export interface TowerConfig extends Const<{ item_const: number }> {
  t_reward: readonly Floor[];
}

export interface TowerData {
  /** The level by its id, and as players count them. */
  typeLevels: number;
  levels: number;
  /** Where the player stands. */
  layers: number;
  receiveList: number[];
  /** By floor the places, from 1 on, that are there for looks alone. */
  decorationList: (readonly [layer: number, slots: readonly number[]])[];
  /** What the last jumps have hit. */
  sendClientList: number[];
  /** All jumps of the run. */
  jumps: number;
}

/** From the ground up. */
export const floorsOf = ({ t_reward }: Pick<TowerConfig, "t_reward">, { typeLevels }: Pick<TowerData, "typeLevels">): Floor[] => {
  const own = t_reward.filter(({ id }) => id === typeLevels);
  return own.filter(({ layers }, i) => own.findIndex((other) => other.layers === layers) === i).sort((a, b) => a.layers - b.layers);
};

/** What hangs there from left to right; nothing where it's only for looks. */
export function cellsOf({ layers, rewards }: Floor, { decorationList }: TowerData): (TowerCell | undefined)[] {
  const [, slots = []] = decorationList.find(([layer]) => layer === layers) ?? [];
  const left = [...rewards];
  return Array.from({ length: rewards.length + slots.length }, (_, i) => (slots.includes(i + 1) ? undefined : left.shift()));
}

/** The last one has been taken: the next level waits. */
export function isComplete(config: Pick<TowerConfig, "t_reward">, data: TowerData): boolean {
  const top = floorsOf(config, data).at(-1);
  const last = top && cellsOf(top, data).findLast((cell) => cell);
  return data.layers === top?.layers && !!last && data.receiveList.includes(last[0]);
}

/** A jump at a cell, or the way up to a floor. */
export type TowerStep = { layer: number; cell?: number };

/** What the last jumps look like from a floor on. A way up of several floors without a hit isn't shown. */
export function stepsOf(config: Pick<TowerConfig, "t_reward">, data: TowerData, from: number): TowerStep[] {
  const steps: TowerStep[] = [];
  let ids = data.sendClientList;
  for (const floor of floorsOf(config, data).filter(({ layers }) => layers >= from)) {
    const { layers: layer } = floor;
    const cells = cellsOf(floor, data);
    const placeOf = (id: number): number => cells.findIndex((cell) => cell?.[0] === id);
    steps.push(...ids.flatMap((id) => (placeOf(id) < 0 ? [] : [{ layer, cell: placeOf(id) }])));
    ids = ids.filter((id) => placeOf(id) < 0);
    if (layer >= data.layers || (!ids.length && layer + 1 < data.layers)) break;
    steps.push({ layer: layer + 1 });
  }
  return steps;
}

/** A tower to climb by jumps at what hangs there. */
export const towerDraw: Rule<TowerConfig, TowerData> = ({ config }) => tries(item(config.t_const.item_const));
towerDraw.fresh = { typeLevels: 1, levels: 1, layers: 1, receiveList: [], decorationList: [], sendClientList: [], jumps: 0 };
