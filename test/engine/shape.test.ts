import { expect, it } from "vitest";
import { SpriteFrame, Texture } from "@/engine/assets";
import { Sprite } from "@/engine/components/Sprite";
import { type Shape, shapeOf } from "@/engine/render/shape";

const plain = new SpriteFrame(new Texture("", 40, 40));
const framed = new SpriteFrame(new Texture("", 40, 40), 0, 0, 40, 40, [10, 10, 10, 10]);

/** The area that the triangles cover, on the node or in the picture. */
function area({ indices }: Shape, points: number[]): number {
  let sum = 0;
  for (let i = 0; i < indices.length; i += 3) {
    const [ax, ay, bx, by, cx, cy] = [0, 1, 2].flatMap((k) => points.slice(indices[i + k]! * 2, indices[i + k]! * 2 + 2)) as [
      number, number, number, number, number, number,
    ];
    sum += Math.abs((bx - ax) * (cy - ay) - (cx - ax) * (by - ay)) / 2;
  }
  return sum;
}
/** Left, right, top and bottom of a row of points. */
const bounds = (points: number[]): number[] => {
  const [xs, ys] = [points.filter((_, i) => i % 2 === 0), points.filter((_, i) => i % 2)];
  return [Math.min(...xs), Math.max(...xs), Math.min(...ys), Math.max(...ys)];
};

it.each<[string, SpriteFrame, Partial<Sprite>, number, number[]]>([
  ["nine slices", framed, {}, 1, [0, 100, 0, 100]],
  ["a part of the width", plain, { fill: "horizontal", fillStart: 0.25, fillRange: 0.5 }, 0.5, [25, 75, 0, 100]],
  ["the other way, and not beyond the edge", plain, { fill: "horizontal", fillStart: 0.25, fillRange: -1 }, 0.25, [0, 25, 0, 100]],
  ["a part of the height with borders", framed, { fill: "vertical", fillRange: 0.3 }, 0.3, [0, 100, 70, 100]],
  ["a quarter around the middle", plain, { fill: "radial", fillStart: 0.25, fillRange: 0.25 }, 0.25, [0, 50, 0, 50]],
  ["five eighths across the start", plain, { fill: "radial", fillStart: 0.75, fillRange: 0.625 }, 0.625, [0, 100, 0, 100]],
  ["the whole round backwards", plain, { fill: "radial", fillStart: 0.1, fillRange: -1 }, 1, [0, 100, 0, 100]],
])("covers %s", (_, frame, properties, share, edges) => {
  const sprite = Object.assign(new Sprite(), { frame, ...properties });
  const shape = shapeOf(sprite, 100, 100)!;
  expect(area(shape, shape.positions)).toBeCloseTo(share * 10000);
  bounds(shape.positions).forEach((edge, i) => expect(edge).toBeCloseTo(edges[i]!));
  // What has no borders shows the same part of the picture.
  if (!frame.borders) expect(area(shape, shape.uvs)).toBeCloseTo(share);
});

it("keeps borders their size, and within a node that is too small for them", () => {
  const sprite = Object.assign(new Sprite(), { frame: framed });
  expect(shapeOf(sprite, 100, 16)!.positions.slice(0, 8)).toEqual([0, 0, 10, 0, 90, 0, 100, 0]);
  expect(shapeOf(sprite, 100, 16)!.positions.filter((_, i) => i % 8 === 1)).toEqual([0, 8, 8, 16]);
  sprite.flipX = true;
  expect(shapeOf(sprite, 100, 16)!.uvs.slice(0, 8)).toEqual([1, 0, 0.75, 0, 0.25, 0, 0, 0]);
});
