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
    const points = Array.from({ length: positions.length / 2 }, (_, i) => [positions[i * 2]!, positions[i * 2 + 1]!] as const);
    // Two corners on one spot would keep the area from being split.
    const corners = points.filter(([x, y], i) => x !== points.at(i - 1)![0] || y !== points.at(i - 1)![1]);
    const area = corners.reduce((sum, corner, i) => sum + turnAt([0, 0], corner, corners[(i + 1) % corners.length]!), 0);
    // Every point would be within an area that has shrunk to one.
    this.parts = area ? split(area < 0 ? corners.reverse() : corners) : [];
  }

  /** Returns what is left of a shape, seen from the skeleton's origin, or undefined if that's all of it. */
  cut(shape: Shape, matrix: Matrix): Shape | undefined {
    const world = transformed(shape.positions, matrix);
    const within = this.parts.map((part) => cornersWithin(world, part));
    if (within.some((corners) => corners.every(Boolean))) return undefined;
    const positions = [...world];
    const uvs = [...shape.uvs];
    const indices: number[] = [];
    const vertexAt = (index: number): Vertex => [positions[index * 2]!, positions[index * 2 + 1]!, uvs[index * 2]!, uvs[index * 2 + 1]!];
    for (let i = 0; i < shape.indices.length; i += 3) {
      const a = shape.indices[i]!;
      const b = shape.indices[i + 1]!;
      const c = shape.indices[i + 2]!;
      this.parts.forEach((part, at) => {
        const corners = within[at]!;
        if (corners[a] && corners[b] && corners[c]) {
          indices.push(a, b, c);
          return;
        }
        const first = positions.length / 2;
        cutBy([vertexAt(a), vertexAt(b), vertexAt(c)], part).forEach(([x, y, u, v], corner) => {
          positions.push(x, y);
          uvs.push(u, v);
          if (corner > 1) indices.push(first, first + corner - 1, first + corner);
        });
      });
    }
    return { positions: Float32Array.from(positions), uvs: Float32Array.from(uvs), indices: Uint32Array.from(indices) };
  }
}

/** Returns for each of the points whether it's within a part. */
function cornersWithin(positions: Float32Array, part: readonly Corner[]): Uint8Array {
  const result = new Uint8Array(positions.length / 2).fill(1);
  part.forEach(([x, y], i) => {
    const [nextX, nextY] = part[(i + 1) % part.length]!;
    for (let at = 0; at < result.length; at++) {
      if ((nextX - x) * (positions[at * 2 + 1]! - y) < (nextY - y) * (positions[at * 2]! - x)) result[at] = 0;
    }
  });
  return result;
}

/** Returns what of a shape is within a part, edge by edge. */
function cutBy(shape: readonly Vertex[], part: readonly Corner[]): readonly Vertex[] {
  let rest = shape;
  for (let edge = 0; edge < part.length && rest.length; edge++) {
    const from = part[edge]!;
    const to = part[(edge + 1) % part.length]!;
    const sides = rest.map((vertex) => turnAt(from, to, vertex));
    if (sides.every((side) => side >= 0)) continue;
    const kept: Vertex[] = [];
    for (let i = 0; i < rest.length; i++) {
      const next = (i + 1) % rest.length;
      const side = sides[i]!;
      if (side >= 0) kept.push(rest[i]!);
      if (side * sides[next]! < 0) kept.push(between(rest[i]!, rest[next]!, side / (side - sides[next]!)));
    }
    rest = kept;
  }
  return rest;
}

const between = (from: Vertex, to: Vertex, share: number): Vertex =>
  from.map((value, i) => value + (to[i]! - value) * share) as unknown as Vertex;

const isWithin = (point: Corner, part: readonly Corner[]): boolean =>
  part.every((corner, i) => turnAt(corner, part[(i + 1) % part.length]!, point) >= 0);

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
