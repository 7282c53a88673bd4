import type { Triple } from "@/config/table";
import type { Rule } from "../activity";
import { type Cost, oneUnit, tries } from "./tries";

export type Can = readonly [id: number, unused: null, prizes: readonly Triple[], unused: null, unused: null, group: number];
type Pool = readonly [cans: readonly Can[]];

export type Cans = readonly [
  /** Extra reward of the last can on each floor. */
  special: readonly Triple[],
  /** On each floor, the prizes from which the player chooses one. */
  choices: readonly (readonly Triple[])[],
  unused: null, low: Pool, middle: Pool, high: Pool, cost: Cost, unused: null, shop: number | null, gifts: number | null,
];

export const settingsOf = ([special, choices, , low, middle, high, cost, , shop, gifts]: Cans) => ({
  special, choices, floors: [low, middle, high].map(([all]) => all), cost, shop: shop ?? undefined, gifts: gifts ?? undefined,
});

/** Operations, by the request's `id`. */
export enum Operation { Break = 1, Choose, Climb }

export interface CansData {
  /** The floor, from 1. */
  poollayerK: number;
  /** The cans of the floor. Their order says nothing about their positions. */
  gameJarShow: [id: number][];
  /** Ids of the broken cans, and their positions. */
  zMap: number[];
  places: number[];
  /** Index of the prize chosen for each floor, from 1; 0 for none. */
  chosen: number[];
  grade: number;
}

export const FLOORS = 3;
/** Group of the can that holds the chosen prize. */
export const CHOSEN = 1;

export const cansOn = (config: Cans, floor: number): readonly Can[] => settingsOf(config).floors[floor - 1]!;
export const choiceOn = (config: Cans, { chosen }: CansData, floor: number): Triple | undefined =>
  settingsOf(config).choices[floor - 1]?.[(chosen[floor - 1] ?? 0) - 1];
/** Whether the chosen prize has been found, which opens the next floor. */
export const isFound = (config: Cans, { poollayerK, zMap }: CansData): boolean =>
  cansOn(config, poollayerK).some(([id, , , , , group]) => group === CHOSEN && zMap.includes(id));

/** Floors of cans to break. */
export const cans: Rule<Cans, CansData> = ({ config }) => tries(oneUnit(settingsOf(config).cost));
cans.initialData = { poollayerK: 1, gameJarShow: [], zMap: [], places: [], chosen: [0, 0, 0], grade: 0 };
