import type { Triple } from "@/config/table";
import { listOf, type ListRule } from "../activity";
import { type Cost, oneUnit, tries } from "./tries";

export type SentCan = readonly [id: number, unused: null, prizes: readonly Triple[], unused: null, unused: null, group: number];
type SentPool = readonly [cans: readonly SentCan[]];

type SentCans = readonly [
  /** Extra reward of the last can on each floor. */
  special: readonly Triple[],
  /** On each floor, the prizes from which the player chooses one. */
  choices: readonly (readonly Triple[])[],
  unused: null, low: SentPool, middle: SentPool, high: SentPool, cost: Cost, unused: null, shop: number | null, gifts: number | null,
];

const readCans = ([special, choices, , low, middle, high, cost, , shop, gifts]: SentCans) => ({
  floors: [low, middle, high].map((pool, i) => ({
    special: listOf(special)[i], choices: listOf(choices)[i] ?? [],
    cans: listOf(pool?.[0]).map(([id, , prizes, , , group]) => ({ id, prizes, group })),
  })),
  cost, shop: shop ?? undefined, gifts: gifts ?? undefined,
});
type Cans = ReturnType<typeof readCans>;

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

export const floorOf = ({ floors }: Cans, { poollayerK }: Pick<CansData, "poollayerK">) => floors[poollayerK - 1]!;
export const choiceOn = (config: Cans, data: CansData): Triple | undefined =>
  floorOf(config, data).choices[(data.chosen[data.poollayerK - 1] ?? 0) - 1];
/** Whether the chosen prize has been found, which opens the next floor. */
export const isChoiceFound = (config: Cans, data: CansData): boolean =>
  floorOf(config, data).cans.some(({ id, group }) => group === CHOSEN && data.zMap.includes(id));

/** Floors of cans to break. */
export const cans: ListRule<typeof readCans, CansData> = ({ config }) => tries(oneUnit(config.cost));
cans.readConfig = readCans;
cans.initialData = { poollayerK: 1, gameJarShow: [], zMap: [], places: [], chosen: [0, 0, 0], grade: 0 };
