import type { Matrix } from "../geometry";
import type { Shape } from "./Rig";
import { transformed } from "./vertices";

type Corner = readonly [x: number, y: number, ...rest: number[]];
/** A corner with its place in the picture. */
type Vertex = readonly [x: number, y: number, u: number, v: number];

/** Twice the area of a triangle, above 0 if its corners go counter-clockwise. */
const turnAt = (a: Corner, b: Corner, c: Corner): number => (b[0] - a[0]) * (c[1] - a[1]) - (b[1] - a[1]) * (c[0] - a[0]);

/** An area outside which nothing shows. */
export class Clip {
  /** The area in parts without dents, their corners counter-clockwise. */
  private readonly parts: readonly (readonly Corner[])[];

  /** `end` is the last slot that is cut. */
  constructor(
    positions: Float32Array,
    readonly end: number,
  ) {
    const corners = Array.from({ length: positions.length / 2 }, (_, i) => [positions[i * 2]!, positions[i * 2 + 1]!] as const);
    const area = corners.reduce((sum, corner, i) => sum + turnAt([0, 0], corner, corners[(i + 1) % corners.length]!), 0);
    this.parts = split(area < 0 ? corners.reverse() : corners);
  }

  /** Returns what is left of a shape, seen from the skeleton's origin, or undefined if that's all of it. */
  cut({ positions, uvs, indices }: Shape, matrix: Matrix): Shape | undefined {
    const world = transformed(positions, matrix);
    const vertices: Vertex[] = [];
    for (let i = 0; i < world.length; i += 2) vertices.push([world[i]!, world[i + 1]!, uvs[i]!, uvs[i + 1]!]);
    if (this.parts.some((part) => vertices.every((vertex) => isWithin(vertex, part)))) return undefined;
    const pieces: Vertex[][] = [];
    for (let i = 0; i < indices.length; i += 3) {
      const triangle = [vertices[indices[i]!]!, vertices[indices[i + 1]!]!, vertices[indices[i + 2]!]!];
      for (const part of this.parts) {
        const piece = cutBy(triangle, part);
        if (piece.length > 2) pieces.push(piece);
      }
    }
    const all = pieces.flat();
    let first = 0;
    const fans = pieces.flatMap(({ length }) => {
      const start = first;
      first += length;
      return Array.from({ length: length - 2 }, (_, i) => [start, start + i + 1, start + i + 2]).flat();
    });
    return {
      positions: Float32Array.from(all.flatMap(([x, y]) => [x, y])),
      uvs: Float32Array.from(all.flatMap(([, , u, v]) => [u, v])),
      indices: Uint32Array.from(fans),
    };
  }
}

const edgesOf = (part: readonly Corner[]): (readonly [Corner, Corner])[] => part.map((corner, i) => [corner, part[(i + 1) % part.length]!]);

const isWithin = (point: Corner, part: readonly Corner[]): boolean => edgesOf(part).every(([from, to]) => turnAt(from, to, point) >= 0);

/** Returns what of a shape is within a part, edge by edge. */
function cutBy(shape: readonly Vertex[], part: readonly Corner[]): Vertex[] {
  let rest = [...shape];
  for (const [from, to] of edgesOf(part)) {
    const sides = rest.map((vertex) => turnAt(from, to, vertex));
    rest = rest.flatMap((vertex, i) => {
      const next = (i + 1) % rest.length;
      const side = sides[i]!;
      const nextSide = sides[next]!;
      const kept = side >= 0 ? [vertex] : [];
      if (side * nextSide >= 0) return kept;
      const share = side / (side - nextSide);
      return [...kept, vertex.map((value, part) => value + (rest[next]![part]! - value) * share) as unknown as Vertex];
    });
  }
  return rest;
}

/** Cuts triangles off an area until the rest has no dents. */
function split(corners: readonly Corner[]): (readonly Corner[])[] {
  const turns = corners.map((corner, i) => turnAt(corners.at(i - 1)!, corner, corners[(i + 1) % corners.length]!));
  if (corners.length <= 3 || turns.every((turn) => turn >= 0)) return [corners];
  const ear = corners.findIndex((corner, i) => {
    const triangle = [corners.at(i - 1)!, corner, corners[(i + 1) % corners.length]!];
    return turns[i]! > 0 && !corners.some((other) => !triangle.includes(other) && isWithin(other, triangle));
  });
  // An area that crosses itself may have no ear.
  const index = Math.max(ear, 0);
  const triangle = [corners.at(index - 1)!, corners[index]!, corners[(index + 1) % corners.length]!];
  const rest = split(corners.filter((_, i) => i !== index));
  return ear < 0 ? rest : [triangle, ...rest];
}
