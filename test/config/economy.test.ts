import { expect, test } from "vitest";
import { DAY } from "@/rules/serverZone";
import { calendar, weeksOf } from "../../data/activity/calendar";
import type { Run } from "../../data/activity/running";
import { runs } from "../../data/activity/runs";
import { share, shares } from "../../data/hangup/stages";
import { runsFor } from "../../server/activity/activities";
import type { Player } from "../../server/Player";
import { World } from "../../server/World";

// Whatever tables pay for a day's play notes its share as they load.
import.meta.glob("/data/**/*.ts", { eager: true });

const ACTIVITIES = 100000;

test.each(
  calendar.flatMap((_, week) => [7, 14, 28].map((day) => [week, day] as const)),
)("in week %i all new free rewards together are worth no more than a day brings, on a player's day %i", (week, day) => {
  const world = new World();
  world.skip(7 * DAY * week);
  const player = Object.assign(world.createPlayer(1), { createDt: world.now - (day - 1) * DAY });
  const listed = runsFor(player, world);
  const isOver = (run: Run): boolean => !!run.isOwn && day >= run.day! + run.days!;
  const absent = runs.filter((run) => !listed.includes(run) || isOver(run)).map(({ code }) => ACTIVITIES + code);
  const paid = [...shares].filter(([lock]) => !absent.includes(lock)).map(([, percent]) => percent);
  expect(paid.reduce((sum, percent) => sum + percent, 0)).toBeLessThanOrEqual(100);
});

// Runs count from the server's opening, as the calendar's weeks do.
test("what the calendar names begins when it says", () => {
  const begins = calendar.flatMap((places, week) => places.flat().map((code) => [week, runs.find((run) => run.code === code)] as const));
  expect(begins.filter(([week, run]) => run && (run.day || ![1, 7, 14, 28].includes(run.days!) || week % weeksOf(run)))).toEqual([]);
});

test("a share of the day is split between its rewards, in diamonds and tickets or in coins by what they buy", () => {
  expect(share(1, 2, { times: 5 })).toEqual([[1, 1, 4]]);
  expect(share(1, 3, { times: 1 / 7 })).toEqual([[3, 30000102, 2], [1, 1, 31]]);
  expect(share(1, 4, { times: 5, goods: [1, 3, 2] })).toEqual([[1, 3, 4]]);
  expect(() => share(1, 1, { times: 50 })).toThrow("nothing");
});

/** Days of which each brings something new, and tabs that are too many for a window. */
const [MEETING, CROWD] = [14, 12];

test("whenever players begin, each day of their first two weeks brings an activity, and no window is crowded", () => {
  const world = new World();
  const newcomers: { player: Player; first: number; seen: Set<number> }[] = [];
  const faults: string[] = [];
  for (let day = 1; day <= 7 * calendar.length + MEETING; day++) {
    const player = world.createPlayer(1);
    world.accounts[day] = { password: "", players: { 1: player }, recent: [1] };
    newcomers.push({ player, first: day, seen: new Set() });
    for (const { player, first, seen } of newcomers.slice(-MEETING)) {
      const listed = runsFor(player, world);
      if (listed.every(({ code }) => seen.has(code))) faults.push(`day ${day} is empty for who began on day ${first}`);
      for (const { code } of listed) seen.add(code);
      const tabs = listed.flatMap(({ entrance }) => entrance ?? []);
      for (const entrance of new Set(tabs)) {
        if (tabs.filter((one) => one === entrance).length >= CROWD) faults.push(`window ${entrance} is crowded on day ${day}`);
      }
    }
    world.skip();
  }
  expect(faults).toEqual([]);
});
