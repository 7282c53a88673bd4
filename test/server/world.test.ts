import { afterEach, beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { AgentMgr } from "@/core/agent/AgentMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { EEliminationArenaStage_Common_Enum as Stage } from "@/proxy/proto/CommonProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import { AbyssMazeProxy } from "@/proxy/proxy/AbyssMazeProxy";
import { HeroProxy } from "@/proxy/proxy/HeroProxy";
import { TestProxy } from "@/proxy/proxy/TestProxy";
import { QualifyingStage, seasonAt } from "@/rules/qualifying";
import { DAY, serverWeekday, startOfServerWeek } from "@/rules/serverZone";
import { isClaimable, type Row } from "@/rules/activity";
import { runs } from "../../data/activity/runs";
import { type GameServer, startServer } from "../../server";
import { visit } from "../../server/activity/activities";
import { changeHero, heroRecord, powerOf } from "../../server/hero/heroes";
import { vehicleLevels } from "../../server/hero/vehicles";
import { standingOf } from "../../server/modes/ladder";
import type { Player } from "../../server/Player";
import { createOrder, deliver } from "../../server/payment/orders";
import { profile } from "../../server/profile";
import { resetWeekly } from "../../server/records";
import { rows } from "../../server/tables";
import { stageOf } from "../../server/tournament/season";
import { Caller } from "../support/Caller";
import { startClient, until } from "../support/client";
import { enterGame } from "../support/screens";

let server: GameServer;
beforeEach(async () => {
  server = await startServer();
});
afterEach(() => server.close());

test("things happen by the server's clock, which developers put forward", () => {
  const { world } = server;
  const done: string[] = [];
  world.later(7200, () => done.push("last"));
  world.later(3600, () => done.push("first"));
  world.skipTime(3599);
  expect(done).toEqual([]);
  world.skipTime(86400);
  expect(done).toEqual(["first", "last"]);
});

test("a fault with one player holds up midnight for nobody else", async () => {
  const { world } = server;
  world.report = vi.fn();
  const callers = await Promise.all(["rex", "wang"].map((name) => new Caller(server.url, name).logIn()));
  const [broken, other] = callers.map(({ playerId }) => world.findPlayer(playerId)) as [Player, Player];
  const residents = world.residentsOf(1);
  const [weakest, strongest] = [residents[0]!, residents.at(-1)!];
  const { level } = strongest.holdings;
  for (const { records } of [broken, weakest]) Object.defineProperty(records, "PlayerInfo", { get: () => { throw new Error("broken"); } });
  world.skipTime(20 * DAY);
  expect(world.report).toHaveBeenCalled();
  expect(profile(other).loginDays).toBe(2);
  expect(strongest.holdings.level).toBeGreaterThan(level);
});

test("a server starts so many hours after a weekday's midnight; what holds for a week ends with its Sunday", async () => {
  const monday = await startServer({ weekday: 5, hours: 72 });
  const { now } = monday.world;
  expect(now - startOfServerWeek(now)).toBeLessThan(3600);
  const record = { day: 0, done: 0 };
  const doneOn = (day: number): number => ++resetWeekly(record, now + day * DAY, { done: 0 }).done;
  expect([0, 3, 6.9, 7, 13].map(doneOn)).toEqual([1, 2, 3, 1, 2]);
  await monday.close();
});

// After the first of these dates, the tournament's next Friday lies in the ranked season's pause.
test.each(["2026-02-14", "2026-03-11"])("a Friday after %s lies in both the ranked season and the tournament", async (day) => {
  vi.spyOn(Date, "now").mockReturnValue(Date.parse(day));
  onTestFinished(() => void vi.restoreAllMocks());
  const friday = await startServer({ weekday: 5, inSeason: true });
  const { now } = friday.world;
  expect([serverWeekday(now), seasonAt(now, rows).stage, stageOf(now)]).toEqual([5, QualifyingStage.Open, Stage.Elimination32]);
  await friday.close();
});

test("also in a world of many weeks residents begin each ranked season lower", async () => {
  const old = await startServer({ weekday: 5, hours: 60 * 24 });
  const { world } = old;
  const highest = (): number => Math.max(...world.players.map((player) => standingOf(player, world).level));
  const before = highest();
  world.skipTime(35 * DAY);
  expect(highest()).toBeLessThan(before);
  await old.close();
});

test("the demo account has signed in today, and can again tomorrow", () => {
  const { world } = server;
  const signIn = runs.find(({ code }) => code === Number(Act.DailySignIn))!;
  const isDue = (): boolean => (visit(signIn, { player: world.demo, world }).rows as Row[]).some(isClaimable);
  expect(isDue()).toBe(false);
  world.skipTime();
  expect(isDue()).toBe(true);
});

test("each server has residents of its own, the stronger the further they have come", () => {
  const { servers, players } = server.world;
  const residents = players.filter((player) => server.world.isResident(player));
  expect(new Set(residents.map(({ name }) => name)).size).toBe(32 * servers.length);
  const some = residents.filter(({ serverId }) => serverId === 2);
  const powers = some.map(powerOf);
  expect(powers.every((power, i) => i < 3 || power > powers[i - 3]!)).toBe(true);
  expect([powers.length, new Set(some.map(({ holdings }) => holdings.heroes.length))]).toEqual([32, new Set([10])]);
});

test("who of them has come furthest goes on after some days, who is new stands where newcomers meet them", () => {
  const { world } = server;
  const ends = (): number[] => [0, -1].map((place) => powerOf(world.residentsOf(1).at(place)!));
  const [weak, strong] = ends() as [number, number];
  const [first] = world.residentsOf(1);
  world.skipTime(90 * DAY);
  const [later, strongest] = ends() as [number, number];
  expect([later, first]).toEqual([weak, world.residentsOf(1)[0]]);
  expect(strongest).toBeGreaterThan(3 * strong);
});

test("heroes are reckoned up anew only once something that makes them strong has changed", () => {
  const { demo } = server.world;
  const [hero] = demo.holdings.heroes;
  const record = heroRecord(demo, hero!);
  expect(heroRecord(demo, hero!)).toBe(record);
  vehicleLevels(demo).level += 10;
  const faster = heroRecord(demo, hero!).fightCap!;
  expect(faster).toBeGreaterThan(record.fightCap!);
  changeHero(demo, hero!.uuid, { level: hero!.level + 1 });
  expect(heroRecord(demo, demo.holdings.heroes[0]!).fightCap).toBeGreaterThan(faster);
});

test("whoever isn't a developer gives no orders", async () => {
  startClient(server);
  await enterGame(until);
  const told: unknown[] = [];
  PopMgr.Ins.show = (text) => void told.push(text);
  TestProxy.Ins.addMoneyRequest({ code: Currency.EPropertyTypeDiamond, num: 5 });
  await until(() => told.includes("没有权限"));
  const [player] = Object.values(server.world.accounts[AgentMgr.Ins.account]!.players);
  expect(player!.holdings.money[Currency.EPropertyTypeDiamond] ?? 0).toBe(0);
});

test("what a newcomer hasn't opened is refused, whole features and single requests", async () => {
  startClient(server);
  await enterGame(until);
  const told: unknown[] = [];
  PopMgr.Ins.show = (text) => void told.push(text);
  AbyssMazeProxy.Ins.StartGameRequest({ layer: 1 });
  HeroProxy.Ins.HeroUpStarRequest({ uuid: "" });
  await until(() => told.length === 2);
  expect(told).toEqual(["功能尚未解锁", "功能尚未解锁"]);
});

test("what a player pays for comes once", async () => {
  const { world } = server;
  const player = world.demo;
  const held = (): number => player.holdings.money[Currency.EPropertyTypeDiamond]!;
  const before = held();
  const id = createOrder(world, player, 2)!;
  expect([deliver(world, id), held() - before, deliver(world, id), held() - before]).toEqual([true, 300, false, 300]);
});
