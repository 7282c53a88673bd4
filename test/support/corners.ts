import type { Pictures } from "@/engine/skeleton/pictures";

/** Returns where the corners of each drawn picture are, from its lower left clockwise, or those of its triangles. */
export const cornersOf = ({ looks, matrices, shapes }: Pictures): number[][][] =>
  looks.map(({ frame: { width, height } }, i) => {
    const [a, b, c, d, x, y] = [...matrices.subarray(i * 6, i * 6 + 6)] as [number, number, number, number, number, number];
    const positions = [...(shapes?.[i]?.positions ?? [0, height, 0, 0, width, 0, width, height])];
    return positions.flatMap((px, at) => (at % 2 ? [] : [[a * px + c * positions[at + 1]! + x, -(b * px + d * positions[at + 1]! + y)]]));
  });
