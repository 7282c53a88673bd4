import { State } from "@/extension/basecore/state";

/** Interpolation to the next key: linear without `curve`; a number is the x of a Bézier curve's first control point. */
export interface CurveData {
  curve?: "stepped" | number;
  c2?: number;
  c3?: number;
  c4?: number;
}

/** Returns the y at x of a Bézier curve from (0, 0) to (1, 1). */
function bezier(x: number, { curve: x1 = 0, c2: y1 = 0, c3: x2 = 1, c4: y2 = 1 }: CurveData): number {
  const coordinate = (t: number, a: number, b: number): number => ((1 - t) * 3 * (1 - t) * a + 3 * (1 - t) * t * b + t * t) * t;
  // Narrows down the t at which the curve reaches x.
  let low = 0;
  let high = 1;
  for (let i = 0; i < 14; i++) {
    const middle = (low + high) / 2;
    if (coordinate(middle, x1 as number, x2) < x) low = middle;
    else high = middle;
  }
  return coordinate((low + high) / 2, y1, y2);
}

/** Samples per curve. Curves are cached, since most keys share a few. */
const STEPS = 32;
const shapes = new State(() => new Map<string, Float32Array>());

function shapeOf(curve: CurveData): Float32Array {
  const { curve: x1, c2, c3, c4 } = curve;
  const key = `${x1} ${c2} ${c3} ${c4}`;
  let shape = shapes.value.get(key);
  if (!shape) {
    shape = Float32Array.from({ length: STEPS + 2 }, (_, i) => bezier(Math.min(i / STEPS, 1), curve));
    shapes.value.set(key, shape);
  }
  return shape;
}

/** Finds where a time lies between keys. */
export class Timing {
  /** The last key at or before the time, or -1. */
  key = -1;
  /** How far the values are on their way to the next key. 0 if they stay. */
  share = 0;
  private readonly times: readonly number[];
  private readonly shapes: readonly (Float32Array | "stepped" | undefined)[];

  constructor(keys: readonly (CurveData & { time?: number })[]) {
    this.times = keys.map((key) => key.time ?? 0);
    this.shapes = keys.map((key) => (typeof key.curve === "number" ? shapeOf(key) : key.curve));
  }

  find(time: number): void {
    const { times } = this;
    let key = times.length - 1;
    while (key >= 0 && times[key]! > time) key--;
    this.key = key;
    this.share = 0;
    if (key < 0 || key + 1 === times.length) return;
    const shape = this.shapes[key];
    if (shape === "stepped") return;
    this.share = (time - times[key]!) / (times[key + 1]! - times[key]!);
    if (!shape) return;
    const step = Math.floor(this.share * STEPS);
    this.share = shape[step]! + (shape[step + 1]! - shape[step]!) * (this.share * STEPS - step);
  }
}

/** Writes the values at a time into an array, from index `at` on. Before the first key it writes nothing. */
export type Track = (time: number, into: Float32Array, at: number) => void;

/** Returns the track of some keys. `read` returns a key's values. */
export function readTrack<K extends CurveData & { time?: number }>(keys: readonly K[], read: (key: K) => number[]): Track {
  const timing = new Timing(keys);
  const values = keys.map(read);
  return (time, into, at) => {
    timing.find(time);
    const { key, share } = timing;
    if (key < 0) return;
    const start = values[key]!;
    const end = share ? values[key + 1]! : start;
    for (let i = 0; i < start.length; i++) into[at + i] = start[i]! + (end[i]! - start[i]!) * share;
  };
}
