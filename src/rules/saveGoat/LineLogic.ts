import type { Point } from "@/engine/geometry";
import { distance, distanceToLine } from "./board";

/** Distances along the line. Bends this far apart smooth the finger's trembling. */
const DISTANCE = { betweenBends: 16, betweenPoints: 8 };
/** Distance at which the line collects a drop of ink, and the length that each drop adds. */
export const INK_DROP = { reach: 34, gain: 160 };
/** Ink given, relative to what the known solution takes. */
const SPARE = 1.2;

const between = (a: Point, b: Point, share: number): Point => ({ x: a.x + (b.x - a.x) * share, y: a.y + (b.y - a.y) * share });
export const lengthOf = (points: readonly Point[]): number =>
  points.reduce((sum, point, i) => sum + (i ? distance(points[i - 1]!, point) : 0), 0);

/** The line being drawn. It follows the finger in a smooth curve, stops at solid objects, and ends when the ink is used up. */
export class LineLogic {
  private readonly curve: Point[] = [];
  /** Positions of the finger where the line bends. */
  readonly bends: Point[] = [];
  private tip: Point | undefined;
  readonly collectedDrops = new Set<Point>();

  constructor(
    private readonly ink: number,
    private readonly drops: readonly Point[],
    private readonly isBlocked: (point: Point) => boolean,
  ) {}

  get points(): readonly Point[] {
    return this.tip ? [...this.curve, this.bends.at(-1)!, this.tip] : [];
  }

  get maxLength(): number {
    return this.ink + this.collectedDrops.size * INK_DROP.gain;
  }

  /** Remaining ink, from 1 down to 0. */
  get inkLeft(): number {
    return Math.max(0, 1 - lengthOf(this.points) / this.maxLength);
  }

  /** Extends the line towards the finger. Returns false if it can't follow. */
  follow(finger: Point): boolean {
    const last = this.bends.at(-1);
    if (!last) {
      if (this.isBlocked(finger)) return false;
      this.curve.push(finger);
      this.bends.push(finger);
      this.tip = finger;
      return true;
    }
    const remainingLength = this.maxLength - lengthOf([...this.curve, last]);
    const share = Math.min(1, remainingLength / (distance(last, finger) || 1));
    const tip = between(last, finger, share);
    if (remainingLength < 1 || !this.isClear(last, tip)) return false;
    this.tip = tip;
    for (const drop of this.drops) if (distanceToLine(drop, [last, tip]) < INK_DROP.reach) this.collectedDrops.add(drop);
    if (share === 1 && distance(last, tip) < DISTANCE.betweenBends) return true;
    // Each bend is a curve from the middle of one stretch to the middle of the next.
    const start = this.curve.at(-1)!;
    const end = between(last, tip, 0.5);
    const steps = Math.ceil((distance(start, last) + distance(last, end)) / DISTANCE.betweenPoints);
    for (let i = 1; i <= steps; i++) {
      const point = between(between(start, last, i / steps), between(last, end, i / steps), i / steps);
      if (!this.isBlocked(point)) this.curve.push(point);
    }
    this.bends.push(tip);
    return true;
  }

  private isClear(from: Point, to: Point): boolean {
    const steps = Math.ceil(distance(from, to) / DISTANCE.betweenPoints);
    return Array.from({ length: steps }, (_, i) => between(from, to, (i + 1) / steps)).every((point) => !this.isBlocked(point));
  }
}

/** Returns a level's ink: enough for its known solution, with some to spare. Infinity without a solution. */
export function inkFor(solution: readonly Point[], drops: readonly Point[]): number {
  if (!solution.length) return Infinity;
  const line = new LineLogic(Infinity, drops, () => false);
  for (const point of solution) line.follow(point);
  return Math.ceil(lengthOf(line.points) * SPARE) - line.collectedDrops.size * INK_DROP.gain;
}
