import { expect, test } from "vitest";
import { isClaimedIn, ladder, pageOf } from "@/rules/activity/ladder";

const page = (count: number, pages: number | undefined, done: number, taken: number[]): unknown[] => {
  const steps = ladder(Array.from({ length: count }, (_, i) => ({ id: i + 1, max: 10 * (i + 1), rewards: [] })), done, isClaimedIn(taken));
  const { from, steps: shown } = pageOf(steps, pages);
  return [from, shown.map(({ id }) => id)];
};
const upTo = (last: number, first = 1): number[] => Array.from({ length: last - first + 1 }, (_, i) => first + i);

test("a ladder in pages shows the one with the first step that is still to be taken, and then the last", () => {
  expect(page(20, 4, 73, upTo(5))).toEqual([50, upTo(10, 6)]);
  expect(page(20, 4, 120, [1, 2, 4, 5, 6])).toEqual([0, upTo(5)]);
  expect(page(20, 4, 250, upTo(20))).toEqual([150, upTo(20, 16)]);
  expect(page(8, undefined, 0, [])).toEqual([0, upTo(8)]);
  const uneven = [0, 3, 6].map((taken) => page(10, 3, 0, upTo(taken)));
  expect(uneven).toEqual([[0, upTo(3)], [30, upTo(6, 4)], [60, upTo(10, 7)]]);
});
