import type { Point } from "@/engine/geometry";
import { CELL, COLUMNS, ROWS } from "./board";

/** Bees find their way on a grid twice as fine as the board's. */
const STEP = CELL / 2;
const [WIDTH, HEIGHT] = [COLUMNS * 2, ROWS * 2];
const SIDES = [[1, 0], [-1, 0], [0, 1], [0, -1], [1, 1], [1, -1], [-1, 1], [-1, -1]] as const;

/** The shortest ways around whatever stands on the board. */
export class PathFindingManager {
  private readonly fixed = new Uint8Array(WIDTH * HEIGHT);
  private blocked = this.fixed;

  private cellOf({ x, y }: Point): number {
    const within = (at: number, count: number): number => Math.max(0, Math.min(Math.floor(at / STEP + count / 2), count - 1));
    return within(x, WIDTH) + within(y, HEIGHT) * WIDTH;
  }

  private pointOf(cell: number): Point {
    return { x: ((cell % WIDTH) - (WIDTH - 1) / 2) * STEP, y: (Math.floor(cell / WIDTH) - (HEIGHT - 1) / 2) * STEP };
  }

  /** Closes all cells whose middle a test finds taken: for good, or until the next time. */
  block(isTaken: (at: Point) => boolean, forGood = false): void {
    this.blocked = forGood ? this.fixed : this.fixed.slice();
    for (let cell = 0; cell < this.blocked.length; cell++) if (!this.blocked[cell] && isTaken(this.pointOf(cell))) this.blocked[cell] = 1;
  }

  /** The shortest way, as the points after the start; nothing where none leads there. */
  find(from: Point, to: Point): Point[] | undefined {
    // It's sought from its end: where somebody is shut in, few cells have to be looked at.
    const [start, goal] = [this.cellOf(to), this.cellOf(from)];
    const [goalX, goalY] = [goal % WIDTH, Math.floor(goal / WIDTH)];
    const left = (cell: number): number => {
      const [dx, dy] = [Math.abs((cell % WIDTH) - goalX), Math.abs(Math.floor(cell / WIDTH) - goalY)];
      return Math.max(dx, dy) + (Math.SQRT2 - 1) * Math.min(dx, dy);
    };
    const cost = new Float64Array(WIDTH * HEIGHT).fill(Infinity);
    const next = new Int32Array(WIDTH * HEIGHT).fill(-1);
    const open = new Map([[start, left(start)]]);
    cost[start] = 0;
    while (open.size) {
      let [cell, least] = [-1, Infinity];
      for (const [one, sum] of open) if (sum < least) [cell, least] = [one, sum];
      open.delete(cell);
      if (cell === goal) return this.follow(next, goal);
      const [x, y] = [cell % WIDTH, Math.floor(cell / WIDTH)];
      const isFree = (dx: number, dy: number): boolean => {
        const one = cell + dx + dy * WIDTH;
        return x + dx >= 0 && x + dx < WIDTH && y + dy >= 0 && y + dy < HEIGHT && (!this.blocked[one] || one === goal);
      };
      for (const [dx, dy] of SIDES) {
        // Nobody slips through between two corners.
        if (!isFree(dx, dy) || !isFree(dx, 0) || !isFree(0, dy)) continue;
        const one = cell + dx + dy * WIDTH;
        const sum = cost[cell]! + (dx && dy ? Math.SQRT2 : 1);
        if (sum >= cost[one]!) continue;
        cost[one] = sum;
        next[one] = cell;
        open.set(one, sum + left(one));
      }
    }
    return undefined;
  }

  private follow(next: Int32Array, from: number): Point[] {
    const points: Point[] = [];
    for (let cell = next[from]!; cell >= 0; cell = next[cell]!) points.push(this.pointOf(cell));
    return points;
  }
}
