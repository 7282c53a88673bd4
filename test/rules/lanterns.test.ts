import { expect, test } from "vitest";
import { touchLantern } from "@/rules/lanterns";

test("a touched lantern switches with its neighbours, but not around the corner of a line, nor blocked ones", () => {
  const board = [0, 0, 0, 0, 0, 2, 0, 0, 0];
  expect(touchLantern(board, 4)).toEqual([0, 1, 0, 1, 1, 2, 0, 1, 0]);
  expect(touchLantern(touchLantern(board, 4), 2)).toEqual([0, 0, 1, 1, 1, 2, 0, 1, 0]);
});
