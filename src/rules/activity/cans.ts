import type { Triple } from "@/config/table";
import type { Rule } from "../activity";
import { any, type Cost, tries } from "./tries";

/** What a can holds. */
export type Can = readonly [id: number, unused: null, prizes: readonly Triple[], unused: null, unused: null, group: number];
type Pool = readonly [cans: readonly Can[]];

export type Cans = readonly [
  /** What the last can of each floor brings beside its own prize. */
  special: readonly Triple[],
  /** The prizes to choose from on each floor. */
  choices: readonly (readonly Triple[])[],
  unused: null, low: Pool, middle: Pool, high: Pool, cost: Cost, unused: null, shop: number | null, gifts: number | null,
];

export const settingsOf = ([special, choices, , low, middle, high, cost, , shop, gifts]: Cans) => ({
  special, choices, floors: [low, middle, high].map(([all]) => all), cost, shop: shop ?? undefined, gifts: gifts ?? undefined,
});

/** What a request does, its `id`. */
export enum Do { Break = 1, Choose, Climb }

export interface CansData {
  /** The floor, from 1. */
  poollayerK: number;
  /** The cans of the floor; nobody knows where they stand. */
  gameJarShow: [id: number][];
  /** The cans that are broken, and where they stood. */
  zMap: number[];
  places: number[];
  /** The place of the prize chosen for each floor, from 1; 0 for none. */
  chosen: number[];
  grade: number;
}

export const FLOORS = 3;
/** The group of the can with the chosen prize. */
export const CHOSEN = 1;

export const cansOn = (config: Cans, floor: number): readonly Can[] => settingsOf(config).floors[floor - 1]!;
export const choiceOn = (config: Cans, { chosen }: CansData, floor: number): Triple | undefined =>
  settingsOf(config).choices[floor - 1]?.[(chosen[floor - 1] ?? 0) - 1];
/** The chosen prize has been found, and the way up is open. */
export const isFound = (config: Cans, { poollayerK, zMap }: CansData): boolean =>
  cansOn(config, poollayerK).some(([id, , , , , group]) => group === CHOSEN && zMap.includes(id));

/** Floors of cans to break, and the shop for what is in them. */
export const cans: Rule<Cans, CansData> = ({ config }) => tries(any(settingsOf(config).cost));
cans.fresh = { poollayerK: 1, gameJarShow: [], zMap: [], places: [], chosen: [0, 0, 0], grade: 0 };
