import type { Point } from "@/engine/geometry";

/** Pieces of the board, by their letter in the level table. */
export enum Piece {
  Brick = "#",
  /** Breaks under a load. */
  Rock = "R",
  Goat = "G",
  /** Carries the goat below it. */
  Balloon = "B",
  /** Releases the bees. */
  Hive = "H",
  /** Lengthens a line drawn through it. */
  Ink = "I",
}

/** Side length of a cell. The origin is the middle of the board. */
export const CELL = 50;
export const COLUMNS = 14;
export const ROWS = 16;
/** Height of the water. */
export const SHORE = -(ROWS / 2) * CELL + 24;

export interface Placed extends Point {
  piece: Piece;
  column: number;
  row: number;
}

export const placeOf = (column: number, row: number): Point =>
  ({ x: (column - (COLUMNS - 1) / 2) * CELL, y: ((ROWS - 1) / 2 - row) * CELL });

/** Returns a level's pieces, row by row from the top. */
export function piecesOf(map: readonly string[]): Placed[] {
  const letters = Object.values(Piece) as string[];
  return map.flatMap((line, row) =>
    [...line].flatMap((letter, column) =>
      letters.includes(letter) ? { piece: letter as Piece, column, row, ...placeOf(column, row) } : []));
}

export const distance = (a: Point, b: Point): number => Math.hypot(a.x - b.x, a.y - b.y);

/** Returns the shortest distance between a point and a line. */
export function distanceToLine({ x, y }: Point, line: readonly Point[]): number {
  let least = Infinity;
  let from = line[0]!;
  for (const to of line) {
    const dx = to.x - from.x;
    const dy = to.y - from.y;
    const share = Math.max(0, Math.min(((x - from.x) * dx + (y - from.y) * dy) / (dx * dx + dy * dy || 1), 1));
    least = Math.min(least, Math.hypot(from.x + dx * share - x, from.y + dy * share - y));
    from = to;
  }
  return least;
}

export enum BeeState {
  Forward,
  Atk,
}

export enum Outcome {
  Open,
  Saved,
  Stung,
  /** A goat has fallen into the water. */
  Drowned,
}
