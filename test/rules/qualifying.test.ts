import { expect, test } from "vitest";
import { afterBattle } from "@/rules/qualifying";
import { rows } from "../../server/tables";

test.each([
  ["a win brings a star", 1, [], true, 2, []],
  ["a loss costs none on the lower stages", 6, [], false, 6, []],
  ["on the higher ones it does", 9, [], false, 8, []],
  ["though never the stage", 8, [], false, 8, []],
  ["a series begins at the last star", 4, [], true, 4, [true]],
  ["its second win leads on", 4, [true, false], true, 5, []],
  ["its second loss ends it", 4, [false], false, 4, []],
  ["the king stays king", 25, [], true, 25, []],
])("%s", (_name, level, series, isWon, next, left) => {
  expect(afterBattle(level, series, isWon, rows)).toEqual({ level: next, series: left });
});
