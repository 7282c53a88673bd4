import { NewMagpieEventLO, NewMagpieLayerLO } from "@/config/activity";
import type { Triple } from "@/config/table";
import { ENewMagpieEventType_Activity_Enum as Event } from "@/proxy/proto/ActivityProto";
import { listOf, type ListRule } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";
import type { Rows } from "../rows";
import { type Cost, tries } from "./tries";

type SentRange = readonly [first: number, last: number, cost: Cost];
type SentGoods = readonly [id: number, rewards: readonly Triple[], costs: readonly Triple[], limit: number];

export type SentConfig = readonly [
  /** Events on the map, with their weights. */
  events: readonly (readonly [event: number, weight: number])[] | null,
  shop: readonly SentGoods[] | null, ranges: readonly SentRange[],
  unused0?: null, unused1?: null, unused2?: null, unused3?: null,
  /** How many chapters' rewards are listed at first, and how many each further step adds. */
  listed?: readonly [first: number, step: number],
];

const readConfig = ([events, shop, ranges, , , , , listed]: SentConfig) => ({
  events: events ?? [],
  shop: listOf(shop ?? []).map(([id, rewards, costs, limit]) => ({ id, rewards, costs, limit })),
  ranges: ranges.map(([first, last, cost]) => ({ first, last, cost })),
  listed: { first: listed?.[0] ?? 0, step: listed?.[1] ?? 1 },
});
export type ExploringConfig = ReturnType<typeof readConfig>;

/** The request's `id` for a step. Others are those of the shop's goods. */
export const STEP = 0;

export type MapCell = readonly [id: number, event: number];

export interface ExploringData {
  chapter: number;
  /** Current layer; 0 before the first one. */
  layer: number;
  curLayer: readonly MapCell[];
  nextLayer: readonly MapCell[];
  /** Previous layers, nearest first. At the end of the last chapter: lowest first, including the current one. */
  preLayer1: readonly MapCell[];
  preLayer2: readonly MapCell[];
  preLayer3: readonly MapCell[];
  preLayer4: readonly MapCell[];
  /** The player's position in the current layer, from 1. */
  grid: number;
  /** Number bought of each of the shop's goods. Empty unless the player stands in a shop. */
  shop: Readonly<Record<number, number>>;
  /** Number of further boxes with double content. */
  double: number;
  /** The shop's discount in percent. */
  discount: number;
  /** Steps since the run began. */
  steps: number;
}

export const chaptersOf = (tables: Rows): NewMagpieEventLO[] =>
  tables(NewMagpieEventLO).all.filter(({ type }) => type === Number(Event.Chapter)).sort((a, b) => a.chapterId - b.chapterId);

/** The last layer of chapters that are missing in the tables. */
const USUAL_LAST_LAYER = 50;

export function lastLayerOf(chapter: number, tables: Rows): number {
  const layers = tables(NewMagpieLayerLO).all.filter(({ chapterId }) => chapterId === chapter);
  return layers.length ? Math.max(...layers.map(({ layerId }) => layerId)) : USUAL_LAST_LAYER;
}

/** Whether the end of the last chapter has been reached. */
export const isExplored = ({ chapter, layer }: Pick<ExploringData, "chapter" | "layer">, tables: Rows): boolean =>
  chapter >= (chaptersOf(tables).at(-1)?.chapterId ?? 0) && layer >= lastLayerOf(chapter, tables);

/** Returns the cell a number of columns to the right. Beyond either end comes the cell at the other one, however far it is. */
export const cellBeside = (cells: readonly MapCell[], grid: number, columns: number): MapCell | undefined =>
  cells[grid - 1 + columns] ?? cells.at(columns < 0 ? -1 : 0);

/** Returns the cells of a row, relative to the player's. */
export function rowAt(data: ExploringData, row: number, isOver: boolean): readonly MapCell[] {
  const { curLayer, nextLayer, preLayer1, preLayer2, preLayer3, preLayer4 } = data;
  if (isOver) return [preLayer4, preLayer3, preLayer2, preLayer1][-row] ?? [];
  if (row === 1) return nextLayer;
  return [curLayer, preLayer1, preLayer2, preLayer3, preLayer4][-row] ?? [];
}

/** A map to explore by chapters, each with its own price for a step, and a shop for players who stand in it. */
export const exploring: ListRule<typeof readConfig, ExploringData> = ({ config, data, tables }) => {
  const { chapter, shop, discount } = data;
  // The first chapter has the first price, whatever its range says.
  const currentRange = chapter === 1 ? config.ranges[0] : config.ranges.find(({ first, last }) => chapter >= first && chapter <= last);
  const range = isExplored(data, tables) ? undefined : currentRange;
  const sold = config.shop.filter(({ id }) => id in shop).map(({ id, rewards, costs, limit: max }) => {
    const key = shop[id]!;
    const cheaper = costs.map(([type, code, num]): Triple => [type, code, Math.ceil((num * (100 - discount)) / 100)]);
    const status = key < max ? Status.CANBUY : Status.HASBUY;
    return { id, isOperation: true, rewards, costs: cheaper, key, max, remaining: max - key, status };
  });
  return [...(range ? tries(range.cost).map((row) => ({ ...row, isHidden: true })) : []), ...sold];
};
exploring.readConfig = readConfig;
exploring.initialData = {
  chapter: 1, layer: 0, curLayer: [], nextLayer: [], preLayer1: [], preLayer2: [], preLayer3: [], preLayer4: [], grid: 1, shop: {},
  double: 0, discount: 0, steps: 0,
};
