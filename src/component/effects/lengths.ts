import type { Size } from "@/engine/geometry";

/** Across and down. */
export type Pair = readonly [x: number, y: number];
/** Lengths in pixels from the edges of a node. */
export type Edges = readonly [left: number, right: number, top: number, bottom: number];

/** Where the area inside the edges begins and ends, across and down, in parts of the node's size. */
export const inside = ([left, right, top, bottom]: Edges, { width, height }: Size): number[] => [
  left / width,
  1 - right / width,
  top / height,
  1 - bottom / height,
];
