export interface Point {
  x: number;
  y: number;
  z?: number;
}

const lerp = (from: number, to: number, ratio: number): number => from + (to - from) * ratio;

const lerpVec3 = (from: Point, to: Point, ratio: number): Point => ({
  x: lerp(from.x, to.x, ratio),
  y: lerp(from.y, to.y, ratio),
  z: lerp(from.z ?? 0, to.z ?? 0, ratio),
});

export const Mathf = {
  lerp,
  lerpVec3,

  /** Returns the point at a ratio, from 0 to 1, of a quadratic Bézier curve. */
  bezier2: (start: Point, control: Point, end: Point, ratio: number): Point =>
    lerpVec3(lerpVec3(start, control, ratio), lerpVec3(control, end, ratio), ratio),

  clamp: (value: number, min: number, max: number): number => Math.min(Math.max(value, min), max),

  /** Rounds down to a number of decimals. */
  limitFloor(value: number, decimals: number): number {
    const scale = 10 ** decimals;
    // 4.35 times 100 is 434.99999999999994.
    return Math.floor(Number((value * scale).toPrecision(15))) / scale;
  },
};
