import type { Size } from "@/engine/geometry";

export type Pair = readonly [x: number, y: number];
/** Lengths in pixels from the edges of a node. */
export type Edges = readonly [left: number, right: number, top: number, bottom: number];

/** Returns the area inside the edges as fractions of the node's size: left, right, top and bottom. */
export const innerArea = ([left, right, top, bottom]: Edges, { width, height }: Size): number[] => [
  left / width,
  1 - right / width,
  top / height,
  1 - bottom / height,
];
