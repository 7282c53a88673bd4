import { mkdtempSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterAll, expect, onTestFinished, test, vi } from "vitest";
import type { IServerData } from "@/core/agent/ServerData";
import { DAY, HOUR, startOfServerWeek, WEEK } from "@/rules/serverZone";
import { attempt, change, onSuccess } from "../../server/attempt";
import { endings, every, repeatedTasks, whenOver } from "../../server/calendar";
import { Clock } from "../../server/Clock";
import { ErrorCode, refuse } from "../../server/errors";
import { changeHoldings, type Player } from "../../server/Player";
import { records, remembered } from "../../server/records";
import type { Session } from "../../server/Session";
import { shared } from "../../server/shared";
import { copyGame } from "../../server/store";
import { World } from "../../server/World";

const heard: unknown[] = [];
const score = records("Score", () => ({ points: 0, last: [] as number[] }));
const skins = remembered(({ holdings }) => holdings.heroSkins?.length ?? 0);
const cup = shared("Cup", () => ({ holders: ["nobody"], weeks: 0, demo: 0 }), (state, demo) => (state.demo = demo.playerId));
whenOver("Cup", startOfServerWeek, (world, last) => {
  cup(world).weeks++;
  heard.push(last);
  if (cup(world).weeks === 3) refuse(ErrorCode.ServerFault);
});
every(60, (_, serverId) => heard.push(`round on ${serverId}`));
// Other files' worlds know nothing of them.
afterAll(() => [endings, repeatedTasks].forEach((registered) => registered.pop()));

function open(file?: string): World {
  const world = new World(file);
  world.report = () => {};
  world.open([{ s_id: 1 }, { s_id: 2 }] as IServerData[]);
  heard.length = 0;
  return world;
}

test("what fails puts back everybody's state and tells nobody, and only what failed within it", () => {
  const world = open();
  const others = world.players.filter(({ serverId }) => serverId === 2) as [Player, Player];
  const held = score(others[0]);
  held.last.push(1);
  const change = (points: number): void => {
    for (const player of others) score(player).points += points;
    score(others[0]).last.push(points);
    cup(world).holders[0] = `${points}`;
    changeHoldings(others[1], { level: points });
    onSuccess(() => heard.push(points));
  };
  const failing = (points: number): void =>
    attempt(() => {
      change(points);
      refuse(ErrorCode.Limit);
    });
  attempt(() => {
    change(5);
    expect(() => failing(70)).toThrow();
    change(6);
    expect(heard).toEqual([]);
  });
  expect(() => failing(80)).toThrow();
  expect(heard).toEqual([5, 6]);
  expect(others.map((player) => score(player).points)).toEqual(others.map(() => 11));
  expect(held.last).toEqual([1, 5, 6]);
  expect([cup(world).holders, others[1].holdings.level]).toEqual([["6"], 6]);
});

test("what follows from a first skin is forgotten if the request for it fails", () => {
  const player = open().players.find(({ holdings }) => !holdings.heroSkins);
  const refused = (): void =>
    attempt(() => {
      changeHoldings(player!, { heroSkins: [{ uuid: "new", code: 1 }] });
      expect(skins(player!)).toBe(1);
      refuse(ErrorCode.Limit);
    });
  expect(refused).toThrow();
  expect(skins(player!)).toBe(0);
});

test("a week ends once, also over restarts and while the server is off; one whose end fails changes nothing", () => {
  const folder = mkdtempSync(join(tmpdir(), "shared-"));
  const file = join(folder, "world.json");
  const first = open(file);
  const began = first.now;
  first.skipTime(WEEK);
  expect(heard).toEqual([began]);
  cup(first).holders.push("Luna");
  first.saveNow();
  const second = open(file);
  second.checkTime();
  expect([heard, second.now >= began + WEEK, cup(second)]).toEqual([[], true, { holders: ["nobody", "Luna"], weeks: 1, demo: 100000 }]);
  second.skipTime(WEEK);
  second.skipTime(WEEK);
  second.skipTime(1);
  expect([heard.length, cup(second).weeks]).toEqual([2, 2]);
  rmSync(folder, { recursive: true });
});

test.each([HOUR, DAY, 365 * DAY])("a system's clock that is put back by %i s holds nothing up, also over restarts", (seconds) => {
  const folder = mkdtempSync(join(tmpdir(), "shared-"));
  const file = join(folder, "world.json");
  const began = Math.floor(Date.now() / 1000);
  const system = vi.spyOn(Date, "now");
  onTestFinished(() => {
    system.mockRestore();
    rmSync(folder, { recursive: true });
  });
  const at = (time: number): number => system.mockReturnValue((began + time) * 1000) && world.now - began;
  let world = open(file);
  const restart = (time: number): number => {
    cup(world).weeks++;
    world.saveNow();
    at(time);
    world = open(file);
    return at(time);
  };
  expect([at(10), at(10 - seconds), at(20 - seconds)]).toEqual([10, 10, 20]);
  // While the server is off, time passes as well.
  expect([restart(50 - seconds), restart(-seconds), at(10 - seconds)]).toEqual([50, 50, 60]);
  // It's put right again, at first not quite.
  expect([at(-40), at(-30), at(80), at(90), restart(100)]).toEqual([60, 70, 80, 90, 100]);
  // Whole days stay, hours are made up for while the server is off.
  expect([at(100 - 9 * DAY - 5 * HOUR), restart(100 - 9 * DAY + 3 * HOUR)]).toEqual([100, 100 + 3 * HOUR]);
});

test("a server that never pauses is right again hours after its system's clock was put back by one, and never runs backwards", () => {
  const system = vi.spyOn(Date, "now");
  onTestFinished(() => system.mockRestore());
  const clock = new Clock({ ahead: 0, clock: { last: 0, late: 0 } });
  const at = (time: number): number => system.mockReturnValue(time * 1000) && clock.advance();
  const began = 1.8e9;
  const times = [at(began + HOUR)];
  for (let time = began; time <= began + 5 * HOUR; time++) times.push(at(time));
  expect(times).toEqual(times.toSorted((a, b) => a - b));
  expect(times.at(-1)).toBe(began + 5 * HOUR);
});

test("another day is played beside the saved game, which stays as it was, and begins anew from it once somebody has played on", () => {
  const folder = mkdtempSync(join(tmpdir(), "shared-"));
  const file = join(folder, "world.json");
  const run = (path: string, name: string, days = 0): World => {
    const world = open(path);
    world.skipTime(days * DAY);
    cup(world).holders.push(name);
    world.saveNow();
    return world;
  };
  const friday = (name: string): string[] => {
    const world = run(copyGame(file, "friday"), name, 7);
    return [...cup(world).holders, `week ${cup(world).weeks}`];
  };
  run(file, "Luna");
  expect(friday("Rex")).toEqual(["nobody", "Luna", "Rex", "week 1"]);
  expect(open(file).now - Date.now() / 1000).toBeLessThan(1);
  const world = run(file, "Bella");
  const play = (player: Player): void => {
    world.enter(player, { isSilent: false, push() {}, pushChanges() {} } as unknown as Session);
    world.markChanged(player);
    world.saveNow();
  };
  play(world.demo);
  expect(friday("Max")).toEqual(["nobody", "Luna", "Rex", "Max", "week 2"]);
  world.addAccount("luna", { password: "", players: {}, recent: [] });
  play(world.addPlayer("luna", 1));
  expect(friday("Rex")).toEqual(["nobody", "Luna", "Bella", "Rex", "week 1"]);
  rmSync(folder, { recursive: true });
});

test.each(["luna", "__proto__"])("a restart finds all that %s has done from the first moment", (name) => {
  const folder = mkdtempSync(join(tmpdir(), "shared-"));
  const first = open(folder);
  first.addAccount(name, { password: "bone", players: {}, recent: [] });
  first.saveNow();
  const player = first.addPlayer(name, 1);
  first.saveNow();
  score(player).points = 5;
  change(first.accounts[name]!, { recent: [1] });
  first.saveNow();
  const players = { 1: { records: { Score: { points: 5 } } } };
  expect(open(folder).accounts[name]).toMatchObject({ password: "bone", recent: [1], players });
  rmSync(folder, { recursive: true });
});

test("the demo account begins anew with each start, but for its players on other servers: others may know them", () => {
  const folder = mkdtempSync(join(tmpdir(), "shared-"));
  const first = open(folder);
  const elsewhere = first.addPlayer("demo", 2);
  change(first.accounts.demo!, { recent: [2, 1] });
  for (const player of [first.demo, elsewhere]) score(player).points = 5;
  first.saveNow();
  const second = open(folder);
  expect(second.accounts.demo!.recent).toEqual([1]);
  expect([second.demo, second.findPlayer(elsewhere.playerId)].map((player) => score(player).points)).toEqual([0, 5]);
  rmSync(folder, { recursive: true });
});

test("an older game's players get what has been added to players since, and keep it", () => {
  const folder = mkdtempSync(join(tmpdir(), "shared-"));
  const first = open(folder);
  first.addAccount("luna", { password: "bone", players: {}, recent: [] });
  first.addPlayer("luna", 1);
  first.saveNow();
  const log = join(folder, "0.log");
  writeFileSync(log, readFileSync(log, "utf8").replaceAll('"frames":[]', '"other":[]'));
  const second = open(folder);
  second.saveNow();
  const frames = [{ frameId: 1, expiredDt: 0 }];
  changeHoldings(second.accounts.luna!.players[1]!, { frames });
  second.saveNow();
  expect(open(folder).accounts.luna!.players[1]!.holdings.frames).toEqual(frames);
  rmSync(folder, { recursive: true });
});

test("rounds are made only where somebody plays", () => {
  const world = open();
  world.skipTime(60);
  world.enter(world.demo, { isSilent: false, push() {} } as unknown as Session);
  world.skipTime(59);
  expect(heard).toEqual([]);
  world.skipTime(1);
  expect(heard).toEqual(["round on 1"]);
});
