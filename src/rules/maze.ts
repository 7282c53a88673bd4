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

const rowOf = (pos: number): number => Math.floor((pos - 1) / COLUMNS);
const columnOf = (pos: number): number => (pos - 1) % COLUMNS;

/** Returns the distance of two cells. A diagonal step counts as 1. */
export const distance = (a: number, b: number): number =>
  Math.max(Math.abs(rowOf(a) - rowOf(b)), Math.abs(columnOf(a) - columnOf(b)));

/** Returns the middle cell of the last row. */
export const entranceOf = (cells: number): number => cells - Math.floor(COLUMNS / 2);

export const isGuard = (kind: Kind | undefined): boolean => kind === Kind.Enemy || kind === Kind.Boss;

/** Whether a cell can be opened: a neighbour must be open and have no undefeated guard. */
export function canOpenCell(pos: number, open: Iterable<Grid>, rows: Rows): boolean {
  const openCells = [...open];
  if (openCells.some((cell) => cell.pos === pos)) return false;
  const isPassable = ({ eventId = 0, isDone }: Grid): boolean => !!isDone || !isGuard(rows(AbyssMazeEventLO).get(eventId)?.type);
  return openCells.some((cell) => distance(cell.pos!, pos) === 1 && isPassable(cell));
}

/** Returns an event's rewards, which grow with the layer. */
export const rewardsOn = (layer: number, { rewards }: Pick<AbyssMazeEventLO, "rewards">): Triple[] =>
  rewards.map(([type, code, num]) => [type, code, num * layer]);
