import type { Triple } from "@/config/table";
import type { Rule } from "../activity";
import { type Const, oneItem, tries } from "./tries";

/** `flag` is 0 for the reward that ends the level. */
export type TowerCell = readonly [id: number, reward: readonly [Triple, ...Triple[]], unused: unknown, flag: number];

/** A floor of level `id`. `layers` is its number from the ground. */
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
  /** The level's id, and its number as shown to players, which keeps rising when ids repeat. */
  typeLevels: number;
  levels: number;
  /** The player's floor. */
  layers: number;
  receiveList: number[];
  /** Decorated places of each floor, from 1, which hold no reward. */
  decorationList: (readonly [layer: number, slots: readonly number[]])[];
  /** Ids of the cells hit by the last jumps. */
  sendClientList: number[];
  /** Jumps since the run began. */
  jumps: number;
}

/** Returns the floors of the current level from the ground up. */
export const floorsOf = ({ t_reward }: Pick<TowerConfig, "t_reward">, { typeLevels }: Pick<TowerData, "typeLevels">): Floor[] => {
  const own = t_reward.filter(({ id }) => id === typeLevels);
  return own.filter(({ layers }, i) => own.findIndex((other) => other.layers === layers) === i).sort((a, b) => a.layers - b.layers);
};

/** Returns a floor's cells from left to right, undefined for decorated places. */
export function cellsOf({ layers, rewards }: Floor, { decorationList }: TowerData): (TowerCell | undefined)[] {
  const [, slots = []] = decorationList.find(([layer]) => layer === layers) ?? [];
  const left = [...rewards];
  return Array.from({ length: rewards.length + slots.length }, (_, i) => (slots.includes(i + 1) ? undefined : left.shift()));
}

/** Whether the level's last cell has been claimed, so that the next level can begin. */
export function isComplete(config: Pick<TowerConfig, "t_reward">, data: TowerData): boolean {
  const top = floorsOf(config, data).at(-1);
  const last = top && cellsOf(top, data).findLast((cell) => cell);
  return data.layers === top?.layers && !!last && data.receiveList.includes(last[0]);
}

/** A jump at a cell, or without `cell` the way up to a floor. */
export type TowerStep = { layer: number; cell?: number };

/** Returns the last jumps as steps to animate, from a floor on. A climb over several floors without a hit is left out. */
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

/** A tower to climb by jumping at rewards. */
export const towerDraw: Rule<TowerConfig, TowerData> = ({ config }) => tries(oneItem(config.t_const.item_const));
towerDraw.initialData = { typeLevels: 1, levels: 1, layers: 1, receiveList: [], decorationList: [], sendClientList: [], jumps: 0 };
