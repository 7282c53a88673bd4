import type { Triple } from "@/config/table";
import { listOf, type ListRule } from "../activity";
import { isClaimedIn, ladder } from "./ladder";
import { tries } from "./tries";

/** `side` excludes the rim, on whose cells lines begin and end. */
type SentFlowers = readonly [
  side: number, finds: readonly Triple[], prizes: readonly (readonly Triple[])[],
  steps: readonly (readonly [strokes: number, rewards: readonly Triple[]])[], unused: null, unused: null,
  cost: readonly Triple[], costOfTen: readonly Triple[],
];

const readFlowers = ([side, finds, prizes, steps, , , cost, costOfTen]: SentFlowers) => ({
  side, finds, prizes: listOf(prizes), steps: listOf(steps).map(([max, rewards], i) => ({ id: i + 1, max, rewards })), cost, costOfTen,
});
type Board = Pick<ReturnType<typeof readFlowers>, "side" | "prizes">;

/** Operations, by the request's `id`. */
export enum Operation { Stroke = 1, Reset }

export interface FlowersData {
  /** Cells turned up, without the rim. */
  arr: number[];
  /** Prizes won by the last stroke. */
  arr2: number[];
  strokes: number;
  /** Claimed steps of the ladder for strokes. */
  targeted: number[];
}

/** Kinds of cells. Its name means activity 356. */
export enum Act365ItemType {
  Normal = 0,
  Dog = 1,
  Reward = 2,
}

/** Direction in which a full line crosses a cell. */
export enum Segment {
  ACT_356_BOTTOM = 1,
  ACT_356_RIGHT = 2,
  ACT_356_LEFT_BOTTOM = 4,
  ACT_356_RIGHT_BOTTOM = 8,
}

/** A line from a dog to a prize, both on the rim. */
export interface Line {
  dog: number;
  prize: number;
  /** The cells between them. */
  cells: number[];
  segment: Segment;
}

export function linesOf(side: number): Line[] {
  const end = side + 1;
  /** Rows, or columns, without the rim. */
  const inner = Array.from({ length: side }, (_, i) => i + 1);
  const cellAt = (row: number, column: number): number => row * (side + 2) + column;
  const rows = inner.map((row): Line => ({
    dog: cellAt(row, 0), prize: cellAt(row, end), cells: inner.map((column) => cellAt(row, column)), segment: Segment.ACT_356_RIGHT,
  }));
  const columns = inner.map((column): Line => ({
    dog: cellAt(0, column), prize: cellAt(end, column), cells: inner.map((row) => cellAt(row, column)), segment: Segment.ACT_356_BOTTOM,
  }));
  const diagonals: Line[] = [
    { dog: cellAt(0, 0), prize: cellAt(end, end), cells: inner.map((i) => cellAt(i, i)), segment: Segment.ACT_356_RIGHT_BOTTOM },
    { dog: cellAt(0, end), prize: cellAt(end, 0), cells: inner.map((i) => cellAt(i, end - i)), segment: Segment.ACT_356_LEFT_BOTTOM },
  ];
  return [...rows, ...columns, ...diagonals];
}

export const isFull = ({ cells }: Line, turned: readonly number[]): boolean => cells.every((cell) => turned.includes(cell));

export interface Cell {
  kind: Act365ItemType;
  received: boolean;
  rewards: readonly Triple[];
  /** Bit set of `Segment`: the directions in which full lines cross the cell. */
  lines: number;
}

/** Returns all cells, row by row. */
export function boardOf({ side, prizes }: Board, turned: readonly number[]): Cell[] {
  const cells = Array.from({ length: (side + 2) ** 2 }, (_, i): Cell => ({
    kind: Act365ItemType.Normal, received: turned.includes(i), rewards: [], lines: 0,
  }));
  for (const [i, line] of linesOf(side).entries()) {
    const received = isFull(line, turned);
    cells[line.dog] = { kind: Act365ItemType.Dog, received, rewards: [], lines: 0 };
    cells[line.prize] = { kind: Act365ItemType.Reward, received, rewards: prizes[i] ?? [], lines: 0 };
    if (received) for (const cell of line.cells) cells[cell]!.lines |= line.segment;
  }
  return cells;
}

/** Returns the cells still to be turned up. */
export const darkCells = (board: Board, turned: readonly number[]): number[] =>
  boardOf(board, turned).flatMap(({ kind, received }, i) => (kind === Act365ItemType.Normal && !received ? i : []));

/** A ladder of rewards for all strokes, and the price of one. */
export const flowers: ListRule<typeof readFlowers, FlowersData> = ({ config: { steps, cost }, data: { strokes, targeted } }) => [
  ...ladder(steps, strokes, isClaimedIn(targeted)), ...tries(cost),
];
flowers.readConfig = readFlowers;
flowers.initialData = { arr: [], arr2: [], strokes: 0, targeted: [] };
