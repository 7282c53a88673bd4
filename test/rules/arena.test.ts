import { expect, test } from "vitest";
import { arenaSeason } from "@/rules/arena";
import { DAY, HOUR, startOfServerWeek } from "@/rules/serverZone";

test("the arenas rest until the first day's hour and from the last day's on", () => {
  const monday = startOfServerWeek(1.8e9);
  const at = (day: number, hour: number) =>
    Object.values(arenaSeason(monday + (day - 1) * DAY + hour * HOUR, [[[8, 0, 0], [22, 0, 0], [2, 3, 6]]])!);
  expect([at(1, 8), at(2, 8), at(6, 21), at(6, 22)]).toEqual([
    [false, DAY],
    [true, 4 * DAY + 14 * HOUR],
    [true, HOUR],
    [false, 2 * DAY + 10 * HOUR],
  ]);
});
