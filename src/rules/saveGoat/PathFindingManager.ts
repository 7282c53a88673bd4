import type { Point } from "@/engine/geometry";
import { CELL, COLUMNS, ROWS } from "./board";

/** Paths use a grid twice as fine as the board's. */
const STEP = CELL / 2;
const WIDTH = COLUMNS * 2;
const HEIGHT = ROWS * 2;
const CELLS = WIDTH * HEIGHT;
const SIDES = [[1, 0], [-1, 0], [0, 1], [0, -1], [1, 1], [1, -1], [-1, 1], [-1, -1]] as const;

const cellOf = ({ x, y }: Point): number => {
  const within = (at: number, count: number): number => Math.max(0, Math.min(Math.floor(at / STEP + count / 2), count - 1));
  return within(x, WIDTH) + within(y, HEIGHT) * WIDTH;
};
const pointOf = (cell: number): Point =>
  ({ x: ((cell % WIDTH) - (WIDTH - 1) / 2) * STEP, y: (Math.floor(cell / WIDTH) - (HEIGHT - 1) / 2) * STEP });
/** Returns the cell at an offset; -1 outside the grid. */
const beside = (cell: number, dx: number, dy: number): number => {
  const [x, y] = [(cell % WIDTH) + dx, Math.floor(cell / WIDTH) + dy];
  return x < 0 || x >= WIDTH || y < 0 || y >= HEIGHT ? -1 : x + y * WIDTH;
};

/** Finds the shortest paths around the obstacles on the board. */
export class PathFindingManager {
  private readonly fixed = new Uint8Array(CELLS);
  /** Number of the connected area that each cell belongs to; 0 for blocked cells. */
  private readonly rooms = new Uint16Array(CELLS);
  private readonly cost = new Float32Array(CELLS);
  private readonly next = new Int16Array(CELLS);

  /** Blocks all cells whose centre is taken: for good, or until the next call. */
  block(isTaken: (at: Point) => boolean, forGood = false): void {
    const { fixed, rooms } = this;
    const free = new Set<number>();
    for (let cell = 0; cell < CELLS; cell++) {
      const isClosed = fixed[cell] || isTaken(pointOf(cell));
      if (!isClosed) free.add(cell);
      else if (forGood) fixed[cell] = 1;
    }
    rooms.fill(0);
    let room = 0;
    for (const first of free) {
      room++;
      const found = [first];
      free.delete(first);
      for (const cell of found) {
        rooms[cell] = room;
        for (const [dx, dy] of SIDES.slice(0, 4)) {
          const one = beside(cell, dx, dy);
          if (free.delete(one)) found.push(one);
        }
      }
    }
  }

  /** Returns the cell's area. From a blocked cell, all adjacent areas can be reached. */
  private roomsAround(cell: number): number[] {
    const { rooms } = this;
    return rooms[cell] ? [rooms[cell]] : SIDES.flatMap(([dx, dy]) => rooms[beside(cell, dx, dy)] || []);
  }

  /** Returns the shortest path without the start; undefined if there is none. */
  find(from: Point, to: Point): Point[] | undefined {
    // Searches from the end, so that each cell stores its successor.
    const [start, goal] = [cellOf(to), cellOf(from)];
    const around = this.roomsAround(goal);
    if (!this.roomsAround(start).some((room) => around.includes(room))) return undefined;
    const { rooms, cost, next } = this;
    const left = (cell: number): number => {
      const [dx, dy] = [Math.abs((cell % WIDTH) - (goal % WIDTH)), Math.abs(Math.floor(cell / WIDTH) - Math.floor(goal / WIDTH))];
      return Math.max(dx, dy) + (Math.SQRT2 - 1) * Math.min(dx, dy);
    };
    const isFree = (cell: number): boolean => !!rooms[cell] || cell === goal;
    cost.fill(Infinity);
    cost[start] = 0;
    next[start] = -1;
    const open = new Map([[start, left(start)]]);
    while (open.size) {
      let [cell, least] = [-1, Infinity];
      for (const [one, sum] of open) if (sum < least) [cell, least] = [one, sum];
      open.delete(cell);
      if (cell === goal) return this.follow(goal);
      for (const [dx, dy] of SIDES) {
        const one = beside(cell, dx, dy);
        // Diagonal steps can't cut corners.
        if (!isFree(one) || !isFree(beside(cell, dx, 0)) || !isFree(beside(cell, 0, dy))) continue;
        const sum = cost[cell]! + (dx && dy ? Math.SQRT2 : 1);
        if (sum >= cost[one]! - 1e-3) continue;
        cost[one] = sum;
        next[one] = cell;
        open.set(one, sum + left(one));
      }
    }
    return undefined;
  }

  private follow(from: number): Point[] {
    const points: Point[] = [];
    for (let cell = this.next[from]!; cell >= 0; cell = this.next[cell]!) points.push(pointOf(cell));
    return points;
  }
}
