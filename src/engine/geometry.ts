export interface Point {
  x: number;
  y: number;
}

export interface Size {
  width: number;
  height: number;
}

/** x and y are the lower left corner. */
export interface Rect extends Point, Size {}

/** Returns the direction from one point to another, in degrees counter-clockwise from the right. */
export const angleTo = (from: Point, to: Point): number => (Math.atan2(to.y - from.y, to.x - from.x) * 180) / Math.PI;

export const inRect = (p: Point, r: Rect): boolean => p.x >= r.x && p.y >= r.y && p.x <= r.x + r.width && p.y <= r.y + r.height;

/** Returns the smallest upright area around some points. */
export function boundsOf(points: readonly Point[]): Rect {
  const xs = points.map((point) => point.x);
  const ys = points.map((point) => point.y);
  const x = Math.min(...xs);
  const y = Math.min(...ys);
  return { x, y, width: Math.max(...xs) - x, height: Math.max(...ys) - y };
}

/** Whether a point lies within a shape, given by its corners in order. */
export function inShape(p: Point, corners: readonly Point[]): boolean {
  let isInside = false;
  corners.forEach((a, i) => {
    const b = corners.at(i - 1)!;
    const isBetween = a.y < p.y !== b.y < p.y;
    // Each edge to the right of the point changes the side.
    if (isBetween && a.x + ((p.y - a.y) * (b.x - a.x)) / (b.y - a.y) > p.x) isInside = !isInside;
  });
  return isInside;
}

/** [a b tx; c d ty]: x' = a·x + c·y + tx, y' = b·x + d·y + ty. */
export type Matrix = readonly [a: number, b: number, c: number, d: number, tx: number, ty: number];

export const IDENTITY: Matrix = [1, 0, 0, 1, 0, 0];

/** Applies first `m`, then `n`. Writes into `out` if given, which may be one of the two. */
export function multiply(n: Matrix, m: Matrix, out: number[] = []): Matrix {
  const [a, b, c, d, tx, ty] = m;
  const [na, nb, nc, nd, nx, ny] = n;
  out[0] = na * a + nc * b;
  out[1] = nb * a + nd * b;
  out[2] = na * c + nc * d;
  out[3] = nb * c + nd * d;
  out[4] = na * tx + nc * ty + nx;
  out[5] = nb * tx + nd * ty + ny;
  return out as unknown as Matrix;
}

export function invert(m: Matrix): Matrix {
  const determinant = m[0] * m[3] - m[1] * m[2];
  // What is flat and turned has a rounding error instead of 0, which grows with its size.
  const size = m[0] ** 2 + m[1] ** 2 + m[2] ** 2 + m[3] ** 2;
  if (Math.abs(determinant) <= size * 1e-12) return [0, 0, 0, 0, 0, 0];
  const a = m[3] / determinant;
  const b = -m[1] / determinant;
  const c = -m[2] / determinant;
  const d = m[0] / determinant;
  return [a, b, c, d, -(a * m[4] + c * m[5]), -(b * m[4] + d * m[5])];
}

export function apply(m: Matrix, p: Point): Point {
  return { x: m[0] * p.x + m[2] * p.y + m[4], y: m[1] * p.x + m[3] * p.y + m[5] };
}
