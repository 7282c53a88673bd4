import { expect, test } from "vitest";
import { spanAt } from "@/rules/timetable";

test("a moment's phase follows from the clock, also long after and before the first round", () => {
  const table = { from: 1000, length: 100, phases: [[0, "rest"], [30, "race"], [90, "prizes"]] as const };
  const at = (time: number) => Object.values(spanAt(time, table));
  expect([1000, 1029, 1030, 1099, 1100, 2031, 999].map(at)).toEqual([
    ["rest", 1000, 1030, 0, 1000],
    ["rest", 1000, 1030, 0, 1000],
    ["race", 1030, 1090, 0, 1000],
    ["prizes", 1090, 1100, 0, 1000],
    ["rest", 1100, 1130, 1, 1100],
    ["race", 2030, 2090, 10, 2000],
    ["prizes", 990, 1000, -1, 900],
  ]);
});
