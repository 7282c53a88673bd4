/** How a key leads to the next one: none is straight, a number the x of the first control point of a Bézier curve. */
export interface CurveData {
  curve?: "stepped" | number;
  c2?: number;
  c3?: number;
  c4?: number;
}

/** The height of a curve over the square from 0 to 1. */
function bezier(x: number, { curve: x1 = 0, c2: y1 = 0, c3: x2 = 1, c4: y2 = 1 }: CurveData): number {
  const at = (t: number, a: number, b: number): number => ((1 - t) * 3 * (1 - t) * a + 3 * (1 - t) * t * b + t * t) * t;
  let [low, high] = [0, 1];
  for (let i = 0; i < 14; i++) {
    const middle = (low + high) / 2;
    if (at(middle, x1 as number, x2) < x) low = middle;
    else high = middle;
  }
  return at((low + high) / 2, y1, y2);
}

/** Values over time; nothing is said about the time before the first key. */
export type Track = (time: number, put: (index: number, value: number) => void) => void;

export function readTrack<K extends CurveData & { time?: number }>(keys: K[], values: (key: K) => number[]): Track {
  const frames = keys.map((key) => ({ time: key.time ?? 0, curve: key, values: values(key) }));
  return (time, put) => {
    const next = frames.findIndex((frame) => frame.time > time);
    if (next === 0) return;
    const from = frames.at(next < 0 ? -1 : next - 1);
    if (!from) return;
    let share = 0;
    const to = frames[next] ?? from;
    if (to !== from && from.curve.curve !== "stepped") {
      share = (time - from.time) / (to.time - from.time);
      if (from.curve.curve !== undefined) share = bezier(share, from.curve);
    }
    for (let i = 0; i < from.values.length; i++) put(i, from.values[i]! + (to.values[i]! - from.values[i]!) * share);
  };
}
