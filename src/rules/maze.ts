import { AbyssMazeEventLO } from "@/config/pve";
import type { Triple } from "@/config/table";
import { AbyssMazeGridType_AbyssMaze_Enum as Kind } from "@/proxy/proto/AbyssMazeProto";
import type { Rows } from "./rows";

/** Columns of a layer. Cells are numbered from 1, row by row. */
export const COLUMNS = 5;

/** An open cell. */
interface Grid {
  pos?: number;
  eventId?: number;
  isDone?: boolean;
}

/** Returns the distance of two cells. A diagonal step counts as 1. */
export function distance(a: number, b: number): number {
  const [rowA, rowB] = [a, b].map((pos) => Math.floor((pos - 1) / COLUMNS)) as [number, number];
  return Math.max(Math.abs(rowA - rowB), Math.abs(((a - 1) % COLUMNS) - ((b - 1) % COLUMNS)));
}

/** Returns the middle cell of the last row. */
export const entranceOf = (cells: number): number => cells - Math.floor(COLUMNS / 2);

export const isGuard = (kind: Kind | undefined): boolean => kind === Kind.Enemy || kind === Kind.Boss;

/** Whether a cell can be opened: a neighbour must be open and have no undefeated guard. */
export function canOpenCell(pos: number, open: Iterable<Grid>, rows: Rows): boolean {
  const all = [...open];
  const isPassable = ({ eventId = 0, isDone }: Grid): boolean => !!isDone || !isGuard(rows(AbyssMazeEventLO).get(eventId)?.type);
  return !all.some((grid) => grid.pos === pos) && all.some((grid) => distance(grid.pos!, pos) === 1 && isPassable(grid));
}

/** Returns an event's rewards, which grow with the layer. */
export const rewardsOn = (layer: number, { rewards }: Pick<AbyssMazeEventLO, "rewards">): Triple[] =>
  rewards.map(([type, code, num]) => [type, code, num * layer]);
