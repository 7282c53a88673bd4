import { expect, test } from "vitest";
import { calendar, calledIn, weeksOf } from "../../data/activity/calendar";
import { runs } from "../../data/activity/runs";
import { runsFor } from "../../server/activities";
import { World } from "../../server/World";
import { share, shares } from "../../data/hangup/stages";

// Whatever tables pay for a day's play notes its share as they load.
import.meta.glob("/data/**/*.ts", { eager: true });

const ACTIVITIES = 100000;

test.each(calendar.map((_, week) => week))("in week %i all new free rewards together are worth no more than a day brings", (week) => {
  const absent = runs.filter((run) => !run.day && !calledIn(week).has(run)).map(({ code }) => ACTIVITIES + code);
  const paid = [...shares].filter(([lock]) => !absent.includes(lock)).map(([, percent]) => percent);
  expect(paid.reduce((sum, percent) => sum + percent, 0)).toBeLessThanOrEqual(100);
});

// Runs count from the server's opening, as the calendar's weeks do.
test("what the calendar names begins when it says", () => {
  const begins = calendar.flatMap((codes, week) => codes.map((code) => [week, runs.find((run) => run.code === code)] as const));
  expect(begins.filter(([week, run]) => run && (run.day || ![1, 7, 14, 28].includes(run.days!) || week % weeksOf(run)))).toEqual([]);
});

test("a share of the day is split between its rewards, in diamonds and tickets or in coins by what they buy", () => {
  expect(share(1, 2, { times: 5 })).toEqual([[1, 1, 4]]);
  expect(share(1, 3, { times: 1 / 7 })).toEqual([[3, 30000102, 2], [1, 1, 31]]);
  expect(share(1, 4, { times: 5, goods: [1, 3, 2] })).toEqual([[1, 3, 4]]);
  expect(() => share(1, 1, { times: 50 })).toThrow("nothing");
});

test("on each day of their first week newcomers find something new", () => {
  const world = new World();
  const player = world.createPlayer(1);
  world.accounts.someone = { password: "", players: { 1: player }, recent: [1] };
  const found = Array.from({ length: 7 }, () => {
    const codes = runsFor(player, world).map(({ code }) => code);
    world.skip();
    return codes;
  });
  const fresh = found.map((codes, day) => codes.filter((code) => !found[day - 1]?.includes(code)).length);
  expect(fresh.every(Boolean), String(fresh)).toBe(true);
});
