import type { Point } from "../../geometry";
import { angleOf } from "../places";

/** Straight pieces by which a curve is measured. */
const PIECES = 32;

/** Start, first handle, second handle and end. */
type Curve = readonly [Point, Point, Point, Point];

/** Joined Bézier curves, on which places are found by their distance from the start. */
export class Curves {
  private readonly curves: readonly Curve[];
  /** The distance from the start to the end of each piece. */
  private readonly ends: number[] = [];

  /** Takes x and y of the points: handle, knot, handle and so on. */
  constructor(
    positions: ArrayLike<number>,
    private readonly isClosed: boolean,
  ) {
    const count = Math.floor(positions.length / 6);
    const pointAt = (index: number): Point => {
      const at = (index % (count * 3)) * 2;
      return { x: positions[at]!, y: positions[at + 1]! };
    };
    this.curves = Array.from({ length: isClosed ? count : Math.max(count - 1, 0) }, (_, i) => {
      const knot = i * 3 + 1;
      return [pointAt(knot), pointAt(knot + 1), pointAt(knot + 2), pointAt(knot + 3)] as const;
    });
    let length = 0;
    for (const curve of this.curves) {
      let last = curve[0];
      for (let i = 1; i <= PIECES; i++) {
        const next = on(curve, i / PIECES);
        length += Math.hypot(next.x - last.x, next.y - last.y);
        this.ends.push(length);
        last = next;
      }
    }
  }

  get length(): number {
    return this.ends.at(-1) ?? 0;
  }

  /** Returns the point so far along, and the direction there in degrees. Beyond its ends, an open path goes on straight. */
  at(distance: number): Point & { angle: number } {
    const { length } = this;
    const wanted = this.isClosed ? distance - Math.floor(distance / length) * length : Math.max(0, Math.min(distance, length));
    const piece = Math.max(0, this.ends.findIndex((end) => end >= wanted));
    const start = this.ends[piece - 1] ?? 0;
    const share = (wanted - start) / (this.ends[piece]! - start || 1);
    const curve = this.curves[Math.floor(piece / PIECES)]!;
    const from = on(curve, (piece % PIECES) / PIECES);
    const to = on(curve, ((piece % PIECES) + 1) / PIECES);
    const x = from.x + (to.x - from.x) * share;
    const y = from.y + (to.y - from.y) * share;
    // At a knot without a handle, the curve has no direction of its own.
    const t = ((piece % PIECES) + share) / PIECES;
    const before = on(curve, Math.max(t - 0.001, 0));
    const after = on(curve, Math.min(t + 0.001, 1));
    const angle = angleOf(after.x - before.x, after.y - before.y);
    const beyond = this.isClosed ? 0 : distance - wanted;
    return { x: x + Math.cos((angle * Math.PI) / 180) * beyond, y: y + Math.sin((angle * Math.PI) / 180) * beyond, angle };
  }
}

function on([start, first, second, end]: Curve, t: number): Point {
  const s = 1 - t;
  const mix = (a: number, b: number, c: number, d: number): number => s * s * s * a + 3 * s * s * t * b + 3 * s * t * t * c + t * t * t * d;
  return { x: mix(start.x, first.x, second.x, end.x), y: mix(start.y, first.y, second.y, end.y) };
}
