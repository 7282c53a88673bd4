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

/** Returns the stops of a sprite's whole side. Borders keep their size, but shrink when the sprite is too small for both. */
function stopsFor(length: number, pictureLength: number, startBorder = 0, endBorder = 0): Stop[] {
  if (!startBorder && !endBorder) return [[0, 0], [length, 1]];
  const scale = Math.min(1, length / (startBorder + endBorder));
  return [
    [0, 0],
    [startBorder * scale, startBorder / pictureLength],
    [length - endBorder * scale, 1 - endBorder / pictureLength],
    [length, 1],
  ];
}

/** Returns the stops between two positions, with new ones at both ends. */
function cut(stops: Stop[], from: number, to: number): Stop[] {
  const stopAt = (position: number): Stop => {
    const next = Math.max(1, stops.findIndex(([x]) => x >= position));
    const [x0, u0] = stops[next - 1]!;
    const [x1, u1] = stops[next]!;
    return [position, x1 > x0 ? u0 + ((u1 - u0) * (position - x0)) / (x1 - x0) : u0];
  };
  return [stopAt(from), ...stops.filter(([x]) => x > from && x < to), stopAt(to)];
}

/** Extends the stops by `reach` beyond both ends. */
function extend(stops: Stop[], reach: number): Stop[] {
  const extrapolate = ([x0, u0]: Stop, [x1, u1]: Stop, distance: number): Stop => [x0 + distance, u0 + ((u1 - u0) / (x1 - x0)) * distance];
  return [extrapolate(stops[0]!, stops[1]!, -reach), ...stops, extrapolate(stops.at(-1)!, stops.at(-2)!, reach)];
}

/** Returns a mesh with a vertex at each crossing of the columns and rows. */
function grid(columns: Stop[], rows: Stop[]): Shape {
  const shape: Shape = { positions: [], uvs: [], indices: [] };
  rows.forEach(([y, v], row) =>
    columns.forEach(([x, u], column) => {
      if (row && column) {
        const index = row * columns.length + column;
        const above = index - columns.length;
        shape.indices.push(above - 1, above, index, above - 1, index, index - 1);
      }
      shape.positions.push(x, y);
      shape.uvs.push(u, v);
    }),
  );
  return shape;
}

/** Returns the part of a rectangle in a sector around its middle. `start` and `range` count in full turns. */
function sector(width: number, height: number, start: number, range: number): Shape {
  const from = Math.min(start, start + range) * 2 * Math.PI;
  const to = Math.max(start, start + range) * 2 * Math.PI;
  const corner = Math.atan2(height, width);
  const angles = [from, to];
  for (let turn = Math.floor(from / (2 * Math.PI)) * 2 * Math.PI; turn < to; turn += 2 * Math.PI) {
    for (const angle of [corner, Math.PI - corner, Math.PI + corner, 2 * Math.PI - corner]) {
      if (turn + angle > from && turn + angle < to) angles.push(turn + angle);
    }
  }
  const shape: Shape = { positions: [width / 2, height / 2], uvs: [0.5, 0.5], indices: [] };
  angles.sort((a, b) => a - b).forEach((angle, i) => {
    const x = Math.cos(angle);
    const y = -Math.sin(angle);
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
    let columns = stopsFor(width, frame.width, left, right);
    let rows = stopsFor(height, frame.height, top, bottom);
    const toShare = (end: number): number => Math.max(0, Math.min(end, 1));
    const start = toShare(Math.min(fillStart, fillStart + fillRange));
    const end = toShare(Math.max(fillStart, fillStart + fillRange));
    if (fill === "horizontal") columns = cut(columns, start * width, end * width);
    if (fill === "vertical") rows = cut(rows, (1 - end) * height, (1 - start) * height);
    shape = reach ? grid(extend(columns, reach), extend(rows, reach)) : grid(columns, rows);
  }
  shape.uvs = shape.uvs.map((uv, i) => {
    const isFlipped = i % 2 ? flipY : flipX;
    return isFlipped ? 1 - uv : uv;
  });
  return shape;
}

export const rectangle = (x: number, y: number, width: number, height: number): Shape => ({
  positions: [x, y, x + width, y, x + width, y + height, x, y + height],
  uvs: [0, 0, 1, 0, 1, 1, 0, 1],
  indices: [0, 1, 2, 0, 2, 3],
});
