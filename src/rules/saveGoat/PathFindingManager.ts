import type { Point } from "@/engine/geometry";
import { CELL, COLUMNS, ROWS } from "./board";

/** Paths use a grid twice as fine as the board's. */
const STEP = CELL / 2;
const WIDTH = COLUMNS * 2;
const HEIGHT = ROWS * 2;
const CELLS = WIDTH * HEIGHT;
const STRAIGHT_STEPS = [[1, 0], [-1, 0], [0, 1], [0, -1]] as const;
const STEPS = [...STRAIGHT_STEPS, [1, 1], [1, -1], [-1, 1], [-1, -1]] as const;

/** Returns the cell of a point, or the nearest one for points outside the grid. */
const cellOf = ({ x, y }: Point): number => {
  const indexOf = (position: number, count: number): number => Math.max(0, Math.min(Math.floor(position / STEP + count / 2), count - 1));
  return indexOf(x, WIDTH) + indexOf(y, HEIGHT) * WIDTH;
};
const pointOf = (cell: number): Point =>
  ({ x: ((cell % WIDTH) - (WIDTH - 1) / 2) * STEP, y: (Math.floor(cell / WIDTH) - (HEIGHT - 1) / 2) * STEP });
/** Returns the cell at an offset; -1 outside the grid. */
const beside = (cell: number, dx: number, dy: number): number => {
  const x = (cell % WIDTH) + dx;
  const y = Math.floor(cell / WIDTH) + dy;
  return x < 0 || x >= WIDTH || y < 0 || y >= HEIGHT ? -1 : x + y * WIDTH;
};

/** Finds the shortest paths around the obstacles on the board. */
export class PathFindingManager {
  /** 1 for cells that are blocked for good. */
  private readonly fixed = new Uint8Array(CELLS);
  /** Number of the connected area that each cell belongs to; 0 for blocked cells. */
  private readonly areas = new Uint16Array(CELLS);
  private readonly cost = new Float32Array(CELLS);
  private readonly next = new Int16Array(CELLS);

  /** Marks all cells whose centre is taken: each later call of `block` blocks them, too. */
  blockForGood(isTaken: (point: Point) => boolean): void {
    for (let cell = 0; cell < CELLS; cell++) if (isTaken(pointOf(cell))) this.fixed[cell] = 1;
  }

  /** Blocks all cells whose centre is taken, until the next call. */
  block(isTaken: (point: Point) => boolean): void {
    const { fixed, areas } = this;
    const freeCells = new Set<number>();
    for (let cell = 0; cell < CELLS; cell++) if (!fixed[cell] && !isTaken(pointOf(cell))) freeCells.add(cell);
    areas.fill(0);
    let area = 0;
    for (const first of freeCells) {
      area++;
      const connectedCells = [first];
      freeCells.delete(first);
      for (const cell of connectedCells) {
        areas[cell] = area;
        for (const [dx, dy] of STRAIGHT_STEPS) {
          const neighbour = beside(cell, dx, dy);
          if (freeCells.delete(neighbour)) connectedCells.push(neighbour);
        }
      }
    }
  }

  /** Returns the cell's area. From a blocked cell, all adjacent areas can be reached. */
  private areasAround(cell: number): number[] {
    const { areas } = this;
    return areas[cell] ? [areas[cell]] : STEPS.flatMap(([dx, dy]) => areas[beside(cell, dx, dy)] || []);
  }

  /** Returns the shortest path without the start; undefined if there is none. */
  find(from: Point, to: Point): Point[] | undefined {
    // Searches from the end, so that each cell stores its successor.
    const start = cellOf(to);
    const goal = cellOf(from);
    const goalAreas = this.areasAround(goal);
    if (!this.areasAround(start).some((area) => goalAreas.includes(area))) return undefined;
    const { areas, cost, next } = this;
    const distanceToGoal = (cell: number): number => {
      const dx = Math.abs((cell % WIDTH) - (goal % WIDTH));
      const dy = Math.abs(Math.floor(cell / WIDTH) - Math.floor(goal / WIDTH));
      return Math.max(dx, dy) + (Math.SQRT2 - 1) * Math.min(dx, dy);
    };
    const isFree = (cell: number): boolean => !!areas[cell] || cell === goal;
    cost.fill(Infinity);
    cost[start] = 0;
    next[start] = -1;
    /** Cells to go on from, with the estimated length of a path through them. */
    const openCells = new Map([[start, distanceToGoal(start)]]);
    while (openCells.size) {
      let cell = -1;
      let shortest = Infinity;
      for (const [openCell, length] of openCells) {
        if (length < shortest) {
          cell = openCell;
          shortest = length;
        }
      }
      openCells.delete(cell);
      if (cell === goal) return this.follow(goal);
      for (const [dx, dy] of STEPS) {
        const neighbour = beside(cell, dx, dy);
        // Diagonal steps can't cut corners.
        if (!isFree(neighbour) || !isFree(beside(cell, dx, 0)) || !isFree(beside(cell, 0, dy))) continue;
        const newCost = cost[cell]! + (dx && dy ? Math.SQRT2 : 1);
        if (newCost >= cost[neighbour]! - 1e-3) continue;
        cost[neighbour] = newCost;
        next[neighbour] = cell;
        openCells.set(neighbour, newCost + distanceToGoal(neighbour));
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
