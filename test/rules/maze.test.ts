import { expect, test } from "vitest";
import { distance } from "@/rules/maze";

test.each([[13, 7, 1], [13, 25, 2], [5, 1, 4], [5, 6, 4]])("from cell %i to cell %i it is %i rings", (from, to, rings) => {
  expect(distance(from, to)).toBe(rings);
});
