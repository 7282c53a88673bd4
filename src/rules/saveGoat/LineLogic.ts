import type { Point } from "@/engine/geometry";
import { far, gap } from "./board";

/** What the finger has to move for a new point, and from point to point of the line. */
const [STEP, STRETCH] = [6, 10];
/** How close a stroke has to come to a drop of ink, and what that one lengthens it by. */
export const [REACH, DROP] = [34, 160];
/** A line may be so much longer than the shortest that is known to help. */
const SPARE = 1.2;

const between = (a: Point, b: Point, part: number): Point => ({ x: a.x + (b.x - a.x) * part, y: a.y + (b.y - a.y) * part });
export const lengthOf = (points: readonly Point[]): number => points.reduce((sum, one, i) => sum + (i ? far(points[i - 1]!, one) : 0), 0);

/** The line as it's drawn: it follows the finger in a curve, goes through nothing solid, and ends with the ink. */
export class LineLogic {
  private bends: Point[] = [];
  private tip: Point | undefined;
  /** The places of the finger that led it. */
  readonly fingers: Point[] = [];
  /** Drops of ink that it has passed. */
  readonly found = new Set<Point>();

  constructor(
    private readonly ink: number,
    private readonly drops: readonly Point[],
    private readonly isTaken: (at: Point) => boolean,
  ) {}

  get points(): readonly Point[] {
    return this.tip ? [...this.bends, this.tip] : this.bends;
  }

  get most(): number {
    return this.ink + this.found.size * DROP;
  }

  /** What is left, from 1 down to 0. */
  get left(): number {
    return Math.max(0, 1 - lengthOf(this.points) / this.most);
  }

  /** Whether the line could come along. */
  follow(finger: Point): boolean {
    const { tip } = this;
    if (!tip) {
      if (this.isTaken(finger)) return false;
      this.bends = [finger];
      this.tip = finger;
      this.fingers.push(finger);
      return true;
    }
    if (far(tip, finger) < STEP) return true;
    const room = this.most - lengthOf(this.points);
    const to = between(tip, finger, Math.min(1, room / far(tip, finger)));
    if (room < 1 || !this.isClear(tip, to)) return false;
    // A bend leads from the middle of one stretch to the middle of the next.
    const from = this.bends.at(-1)!;
    const end = between(tip, to, 0.5);
    const parts = Math.ceil((far(from, tip) + far(tip, end)) / STRETCH);
    for (let i = 1; i <= parts; i++) {
      const at = between(between(from, tip, i / parts), between(tip, end, i / parts), i / parts);
      if (!this.isTaken(at)) this.bends.push(at);
    }
    this.tip = to;
    this.fingers.push(to);
    for (const drop of this.drops) if (gap(drop, [tip, to]) < REACH) this.found.add(drop);
    return true;
  }

  private isClear(from: Point, to: Point): boolean {
    const steps = Math.ceil(far(from, to) / STEP);
    return Array.from({ length: steps }, (_, i) => between(from, to, (i + 1) / steps)).every((at) => !this.isTaken(at));
  }
}

/** The ink that a level gives: for a line that is known to help, with something to spare; as long as none is, without an end. */
export function inkFor(solution: readonly Point[], drops: readonly Point[]): number {
  if (!solution.length) return Infinity;
  const line = new LineLogic(Infinity, drops, () => false);
  for (const point of solution) line.follow(point);
  return Math.ceil(lengthOf(line.points) * SPARE) - line.found.size * DROP;
}
