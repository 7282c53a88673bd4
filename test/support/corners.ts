import type { Pictures } from "@/engine/skeleton/pictures";

/** Returns where the corners of each drawn picture are, from its lower left clockwise, or those of its triangles. */
export const cornersOf = ({ looks, matrices, shapes }: Pictures): number[][][] =>
  looks.map(({ frame: { width, height } }, i) => {
    const [a, b, c, d, x, y] = [...matrices.subarray(i * 6, i * 6 + 6)] as [number, number, number, number, number, number];
    const positions = [...(shapes?.[i]?.positions ?? [0, height, 0, 0, width, 0, width, height])];
    return positions.flatMap((px, at) => (at % 2 ? [] : [[a * px + c * positions[at + 1]! + x, -(b * px + d * positions[at + 1]! + y)]]));
  });

/** Returns the area of all triangles. */
export function areaOf(pictures: Pictures): number {
  let area = 0;
  cornersOf(pictures).forEach((corners, look) => {
    const indices = pictures.shapes?.[look]?.indices ?? [];
    for (let i = 0; i < indices.length; i += 3) {
      const [a, b, c] = [0, 1, 2].map((at) => corners[indices[i + at]!]!) as [number[], number[], number[]];
      area += Math.abs((b[0]! - a[0]!) * (c[1]! - a[1]!) - (b[1]! - a[1]!) * (c[0]! - a[0]!)) / 2;
    }
  });
  return area;
}
