import { afterAll, beforeAll, expect, test } from "vitest";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { card } from "@/rules/activity/card";
import { pass } from "@/rules/activity/pass";
import { shown } from "@/rules/activity/shown";
import { taskPass } from "@/rules/activity/taskPass";
import { calendar, calledOn } from "../../data/activity/calendar";
import { featureOf, type Run, running } from "../../data/activity/running";
import { runs } from "../../data/activity/runs";
import { pools } from "../../data/gacha/pools";
import { passRewards, share, shares, STAGES } from "../../data/hangup/stages";
import { runsFor } from "../../server/activity/playerRuns";
import type { Player } from "../../server/Player";
import { World } from "../../server/World";

// Whatever tables pay for a day's play notes its share as they load.
import.meta.glob("/data/**/*.ts", { eager: true });

// What is still to come counts as a page that lasts a week.
const awaited = [...new Set(calendar.flat(2))].filter((code) => !runs.some((run) => run.code === code))
  .map((code) => running(shown)({ code, days: 7, title: "", look: ["bone", "red"], config: [] }));
beforeAll(() => void runs.push(...awaited));
afterAll(() => void runs.splice(-awaited.length, awaited.length));

test("runs of the calendar begin on each day that it names", () => {
  const days = (code: number): number[] => calendar.flat().flatMap((codes, day) => ([codes].flat().includes(code) ? [day] : []));
  // Whole runs lie between these days, also up to the first one of the next turn.
  const isWhole = ({ code, days: length = 0 }: Run): boolean =>
    [...days(code), calendar.flat().length + days(code)[0]!].every((day, _, [first]) => length > 0 && (day - first!) % length === 0);
  expect(runs.filter((run) => days(run.code).length && (run.day || !isWhole(run))).map(({ code }) => code)).toEqual([]);
});

test("what stands in a window at the same time has different signs", () => {
  const alike = calendar.flat().flatMap((_, day) => {
    const signs = [...calledOn(day).keys()].flatMap(({ entrance, look: [sign] }) => (entrance ? `${sign} in ${entrance}` : []));
    return signs.filter((sign, i) => signs.indexOf(sign) < i);
  });
  expect(alike).toEqual([]);
});

test("after the first two dogs, sign-ins and stages bring those that nobody else does", () => {
  const signIns = runs.filter(({ code }) => [Act.SevenLoginDay, Act.DailySignIn].includes(code));
  const dogsIn = (gifts: unknown): string[] => [...JSON.stringify(gifts).matchAll(/\b4,"?(?:code":)?(\d{6})\d\d,/g)].map(([, dog]) => dog!);
  const dogs = dogsIn([Array.from({ length: STAGES }, (_, i) => passRewards(i + 1)), signIns.map(({ config }) => config)]);
  const elsewhere = dogsIn([pools, runs.filter((run) => !signIns.includes(run)).map(({ config }) => config)]);
  expect(new Set(dogs).size).toBe(7);
  expect(dogs.slice(2).filter((dog, i, later) => elsewhere.includes(dog) || later.indexOf(dog) < i)).toEqual([]);
});

const FIRST_DAYS = 28;
const MOST = { icons: 25, passes: 2, tabs: 7, percent: 102 };

test("whenever players begin, each of their first 28 days brings something new, mostly for nothing, and never too much at once", () => {
  const world = new World();
  const players: { player: Player; first: number; seen: Set<number>; gifts: number }[] = [];
  const faults = new Set<string>();
  const isFree = ({ code, goods }: Run): boolean => !Object.keys(goods).length || shares.has(featureOf(code));
  const turn = calendar.flat().length;
  for (let today = 0; today < turn + FIRST_DAYS; today++) {
    const player = world.createPlayer(1);
    world.accounts[today] = { password: "", players: { 1: player }, recent: [1] };
    players.push({ player, first: today, seen: new Set(), gifts: 0 });
    const places = calledOn(today);
    // The first one grows old.
    for (const one of new Set([players[0]!, ...players.slice(-FIRST_DAYS)])) {
      // Whatever comes once is opened on its first day.
      const age = today - one.first + 1;
      const listed = runsFor(one.player, world).filter(({ isOwn, day = 0, days = 0 }) => !isOwn || age < day + days);
      const fresh = listed.filter(({ code }) => !one.seen.has(code));
      if (age <= FIRST_DAYS && !fresh.length) faults.add(`day ${age} is empty for who began on day ${one.first}`);
      if (fresh.some(isFree)) one.gifts++;
      if (age === FIRST_DAYS && one.gifts < 20) faults.add(`only ${one.gifts} days bring gifts to who began on day ${one.first}`);
      for (const { code } of fresh) one.seen.add(code);

      const absent = new Set(runs.filter((run) => !listed.includes(run)).map(({ code }) => featureOf(code)));
      const tabs = listed.flatMap(({ entrance = 0 }) => entrance || []);
      const now = {
        // All cards have one, and so has what shares a place.
        icons: new Set(listed.map((run) => (run.rule === card ? "cards" : places.has(run) ? `place ${places.get(run)!}` : run.code))).size,
        passes: listed.filter(({ rule }) => rule === pass || rule === taskPass).length,
        tabs: Math.max(0, ...tabs.map((tab) => tabs.filter((other) => other === tab).length)),
        percent: [...shares].reduce((sum, [lock, percent]) => sum + (absent.has(lock) ? 0 : percent), 0),
      };
      for (const [what, most] of Object.entries(MOST)) {
        const figure = now[what as keyof typeof MOST];
        if (figure > most + 1e-6) faults.add(`${what}: ${figure} on day ${today} for who began on day ${one.first}`);
      }
    }
    world.skipTime();
  }
  expect([...faults]).toEqual([]);
});

// Last, since it notes shares of its own.
test("a share of the day is split between its rewards, in diamonds and tickets or in coins by what they buy", () => {
  expect(share(1, 2, { times: 5 })).toEqual([[1, 1, 4]]);
  expect(share(1, 3, { times: 1 / 7 })).toEqual([[3, 30000102, 2], [1, 1, 30]]);
  expect(share(1, 4, { times: 5, goods: [1, 3, 2] })).toEqual([[1, 3, 4]]);
  expect(() => share(1, 1, { times: 50 })).toThrow("nothing");
});
