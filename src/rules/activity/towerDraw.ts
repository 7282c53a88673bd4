import type { Triple } from "@/config/table";
import { listOf, type ListRule } from "../activity";
import { type Const, oneItem, tries } from "./tries";

/** `flag` is 0 for the reward that ends the level. */
export type SentCell = readonly [id: number, reward: readonly [Triple, ...Triple[]], unused: unknown, flag: number];

/** A floor of level `id`. `layers` is its number from the ground. */
interface SentFloor {
  id: number;
  layers: number;
  rewards: readonly SentCell[];
  picture: string;
}

export interface SentTower extends Const<{ item_const: number }> {
  t_reward: readonly SentFloor[];
}

const readTower = ({ t_const, t_reward }: SentTower) => ({
  ticket: t_const.item_const,
  floors: listOf(t_reward).map(({ rewards, ...floor }) => (
    { ...floor, cells: rewards.map(([id, [reward], , flag]) => ({ id, reward, isLast: !flag })) }
  )),
});
export type TowerConfig = ReturnType<typeof readTower>;
type Floor = TowerConfig["floors"][number];
export type TowerCell = Floor["cells"][number];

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

/** Operations, by the request's `id`. */
export enum Operation { NextTower = 1, Jump }

/** Returns the floors of the current level from the ground up. */
export function floorsOf({ floors }: Pick<TowerConfig, "floors">, { typeLevels }: Pick<TowerData, "typeLevels">): Floor[] {
  const floorsByNumber = new Map<number, Floor>();
  for (const floor of floors) {
    // Of equal floors, the first one counts.
    if (floor.id === typeLevels && !floorsByNumber.has(floor.layers)) floorsByNumber.set(floor.layers, floor);
  }
  return [...floorsByNumber.values()].sort((a, b) => a.layers - b.layers);
}

/** Returns a floor's cells from left to right, undefined for decorated places. */
export function cellsOf({ layers, cells }: Floor, { decorationList }: TowerData): (TowerCell | undefined)[] {
  const [, decoratedPlaces = []] = decorationList.find(([layer]) => layer === layers) ?? [];
  const remainingCells = [...cells];
  const width = cells.length + decoratedPlaces.length;
  return Array.from({ length: width }, (_, i) => (decoratedPlaces.includes(i + 1) ? undefined : remainingCells.shift()));
}

/** Whether the level's last cell has been claimed, so that the next level can begin. */
export function isComplete(config: Pick<TowerConfig, "floors">, data: TowerData): boolean {
  const topFloor = floorsOf(config, data).at(-1);
  if (data.layers !== topFloor?.layers) return false;
  const lastCell = cellsOf(topFloor, data).findLast((cell) => cell);
  return !!lastCell && data.receiveList.includes(lastCell.id);
}

/** A jump at a cell, or without `cell` the way up to a floor. */
export type TowerStep = { layer: number; cell?: number };

/** Returns the last jumps as steps to animate, from a floor on. A climb over several floors without a hit is left out. */
export function stepsOf(config: Pick<TowerConfig, "floors">, data: TowerData, from: number): TowerStep[] {
  const steps: TowerStep[] = [];
  let remainingIds = data.sendClientList;
  for (const floor of floorsOf(config, data).filter(({ layers }) => layers >= from)) {
    const cells = cellsOf(floor, data);
    const placeOf = (id: number): number => cells.findIndex((cell) => cell?.id === id);
    for (const id of remainingIds) if (placeOf(id) >= 0) steps.push({ layer: floor.layers, cell: placeOf(id) });
    remainingIds = remainingIds.filter((id) => placeOf(id) < 0);
    const floorsToClimb = data.layers - floor.layers;
    if (floorsToClimb <= 0 || (floorsToClimb > 1 && !remainingIds.length)) break;
    steps.push({ layer: floor.layers + 1 });
  }
  return steps;
}

/** A tower to climb by jumping at rewards. */
export const towerDraw: ListRule<typeof readTower, TowerData> = ({ config }) => tries(oneItem(config.ticket));
towerDraw.readConfig = readTower;
towerDraw.initialData = { typeLevels: 1, levels: 1, layers: 1, receiveList: [], decorationList: [], sendClientList: [], jumps: 0 };
