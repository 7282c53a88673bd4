import type { Sprite } from "../components/Sprite";
import { effects } from "../effects";

/** A triangle mesh; positions and texture coordinates (0 to 1) start at the upper left corner. */
export interface Shape {
  positions: number[];
  uvs: number[];
  indices: number[];
}

/** A position along one axis of a sprite, and the texture coordinate there. */
type Stop = readonly [at: number, uv: number];

/** Nine-slice borders keep their size, but shrink when the sprite is too small for both. */
function stops(length: number, picture: number, first = 0, last = 0): Stop[] {
  if (!first && !last) return [[0, 0], [length, 1]];
  const scale = Math.min(1, length / (first + last));
  return [[0, 0], [first * scale, first / picture], [length - last * scale, 1 - last / picture], [length, 1]];
}

/** Returns the stops between two positions, with new ones at both ends. */
function cut(all: Stop[], from: number, to: number): Stop[] {
  const at = (place: number): Stop => {
    const next = Math.max(1, all.findIndex(([x]) => x >= place));
    const [[x0, u0], [x1, u1]] = [all[next - 1]!, all[next]!];
    return [place, x1 > x0 ? u0 + ((u1 - u0) * (place - x0)) / (x1 - x0) : u0];
  };
  return [at(from), ...all.filter(([x]) => x > from && x < to), at(to)];
}

/** Extends the stops by `reach` beyond both ends. */
function extend(all: Stop[], reach: number): Stop[] {
  const beyond = ([x0, u0]: Stop, [x1, u1]: Stop, way: number): Stop => [x0 + way, u0 + ((u1 - u0) / (x1 - x0)) * way];
  return [beyond(all[0]!, all[1]!, -reach), ...all, beyond(all.at(-1)!, all.at(-2)!, reach)];
}

function grid(columns: Stop[], rows: Stop[]): Shape {
  const shape: Shape = { positions: [], uvs: [], indices: [] };
  rows.forEach(([y, v], row) =>
    columns.forEach(([x, u], column) => {
      if (row && column) {
        const here = row * columns.length + column;
        const above = here - columns.length;
        shape.indices.push(above - 1, above, here, above - 1, here, here - 1);
      }
      shape.positions.push(x, y);
      shape.uvs.push(u, v);
    }),
  );
  return shape;
}

function sector(width: number, height: number, start: number, range: number): Shape {
  const [from, to] = [Math.min(start, start + range) * 2 * Math.PI, Math.max(start, start + range) * 2 * Math.PI];
  const corner = Math.atan2(height, width);
  const angles = [from, to];
  for (let turn = Math.floor(from / (2 * Math.PI)) * 2 * Math.PI; turn < to; turn += 2 * Math.PI) {
    for (const angle of [corner, Math.PI - corner, Math.PI + corner, 2 * Math.PI - corner]) {
      if (turn + angle > from && turn + angle < to) angles.push(turn + angle);
    }
  }
  const shape: Shape = { positions: [width / 2, height / 2], uvs: [0.5, 0.5], indices: [] };
  angles.sort((a, b) => a - b).forEach((angle, i) => {
    const [x, y] = [Math.cos(angle), -Math.sin(angle)];
    const reach = Math.min(width / 2 / Math.abs(x), height / 2 / Math.abs(y));
    shape.positions.push(width / 2 + x * reach, height / 2 + y * reach);
    shape.uvs.push(0.5 + (x * reach) / width, 0.5 + (y * reach) / height);
    if (i) shape.indices.push(0, i, i + 1);
  });
  return shape;
}

/** Returns a sprite's mesh, or undefined for a plain rectangle. */
export function shapeOf(sprite: Sprite, width: number, height: number): Shape | undefined {
  const { fill, fillStart, fillRange, flipX, flipY, material } = sprite;
  const frame = sprite.frame!;
  const reach = fill === "all" && material ? effects[material.effect]!.reach?.(material.values) : 0;
  if (!frame.borders && fill === "all" && !flipX && !flipY && !reach) return undefined;

  let shape: Shape;
  if (fill === "radial") shape = sector(width, height, fillStart, Math.max(-1, Math.min(fillRange, 1)));
  else {
    const [left, top, right, bottom] = frame.borders ?? [];
    let columns = stops(width, frame.width, left, right);
    let rows = stops(height, frame.height, top, bottom);
    const ends = [fillStart, fillStart + fillRange].map((end) => Math.max(0, Math.min(end, 1))).sort((a, b) => a - b) as [number, number];
    if (fill === "horizontal") columns = cut(columns, ends[0] * width, ends[1] * width);
    if (fill === "vertical") rows = cut(rows, (1 - ends[1]) * height, (1 - ends[0]) * height);
    shape = reach ? grid(extend(columns, reach), extend(rows, reach)) : grid(columns, rows);
  }
  shape.uvs = shape.uvs.map((uv, i) => ((i % 2 ? flipY : flipX) ? 1 - uv : uv));
  return shape;
}

export const rectangle = (x: number, y: number, width: number, height: number): Shape => ({
  positions: [x, y, x + width, y, x + width, y + height, x, y + height],
  uvs: [0, 0, 1, 0, 1, 1, 0, 1],
  indices: [0, 1, 2, 0, 2, 3],
});
