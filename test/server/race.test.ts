import { afterEach, beforeEach, expect, test } from "vitest";
import { HangUpCompetitionLO } from "@/config/hangup";
import { EBattleResult_Battle_Enum as Result } from "@/proxy/proto/BattleProto";
import { EMailType_Mail_Enum as Letter } from "@/proxy/proto/MailProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { MATCHING_FAILED } from "@/rules/race";
import { HOUR } from "@/rules/serverZone";
import { type GameServer, startServer } from "../../server";
import { ranksFor } from "../../server/boards";
import { ErrorCode } from "../../server/errors";
import family from "../../server/families/hangUpCompetition";
import { mailbox } from "../../server/mails";
import { hangUp } from "../../server/modes/hangUp";
import { addBuff, race, raceOf } from "../../server/modes/race";
import type { Player } from "../../server/Player";
import type { Session } from "../../server/Session";
import { rows } from "../../server/tables";

const CHEER = 34401001;
const { EMailTypeHangUpComeptition: PLACE, EMailTypeHangUpComeptitionAchievement: REWARDS } = Letter;

let server: GameServer;
let player: Player;
let pushed: object[];

/** What a request brings, or the code with which it's refused. */
function ask(name: string, message: object = {}): Record<string, never> {
  const session = { player, world: server.world, push: (_cls: unknown, fields: object) => void pushed.push(fields) } as unknown as Session;
  try {
    return (family.handlers[name]!(message, session) ?? {}) as never;
  } catch (error) {
    return { refused: (error as { code: number }).code } as never;
  }
}
const lastBattle = (): string => (pushed.at(-1) as { info: { uuid: string } }).info.uuid;
const winAtOnce = (more = {}) => ask("DealBattleResult", { result: Result.EBattleResultWin, battleUuid: lastBattle(), ...more });
/** Wins a round after two seconds, the shortest that counts. */
function win(more = {}): ReturnType<typeof ask> {
  server.world.skipTime(2);
  return winAtOnce(more);
}

/** On a Monday, at ten. */
beforeEach(async () => {
  server = await startServer({ weekday: 1, hours: 10 });
  const { world } = server;
  player = world.createPlayer(1);
  world.accounts.racer = { password: "", players: { 1: player }, recent: [1] };
  const { heroes } = world.demo.holdings;
  Object.assign(player, { holdings: { ...player.holdings, heroes, items: { [CHEER]: 100 } }, offlineDt: world.now });
  Object.assign(hangUp(player), { sectionId: 46, record: 45 });
  pushed = [];
});
afterEach(() => server.close());

test("one can enrol until the match's last hour; battles come while it lasts, and what is reported later pays nothing", () => {
  const { world } = server;
  expect(ask("Enrol")).toEqual({ competitionInfo: { hadEnrolled: true } });
  expect(ask("Enrol")).toHaveProperty("refused");
  ask("Challenge");
  expect(pushed).toEqual([]);
  world.skipTime(72 * HOUR);
  ask("Challenge");
  expect(winAtOnce()).toHaveProperty("refused");
  expect(win().challengeInfo).toMatchObject({ sectionId: 1, round: 2 });
  world.skipTime(84 * HOUR + 1);
  const coins = player.holdings.items[CHEER];
  expect(win()).toEqual({ challengeInfo: expect.anything() });
  expect(player.holdings.items[CHEER]).toBe(coins);

  world.skipTime(2 * HOUR);
  expect(ask("GetHangUpCompetitionInfo").competitionInfo).toEqual({ hadEnrolled: false });
  world.skipTime(72 * HOUR + 10 * HOUR + 83 * HOUR);
  expect(ask("Enrol")).toEqual({ refused: MATCHING_FAILED });
});

test("the last rounds of a section drop its coins, and its boss has a reward that can be claimed once", () => {
  const { world } = server;
  world.skipTime(73 * HOUR);
  ask("Enrol");
  const progress = raceOf(player, world);
  Object.assign(progress, { sectionId: 4, round: 6 });
  ask("Challenge");
  const coins = () => player.holdings.items[CHEER]! - 100;
  const gains = Array.from({ length: 5 }, () => (win(), coins()));
  expect(gains).toEqual([0, 5, 10, 15, 20]);
  expect(ask("GetAchievementRewards", { id: 5 })).toHaveProperty("refused");
  win();
  expect(progress).toMatchObject({ sectionId: 6, round: 1, record: 5 });
  expect(ask("GetAchievementRewards", { id: 5 })).toHaveProperty("clientReward");
  expect(ask("GetAchievementRewards", { id: 5 })).toHaveProperty("refused");
  // Some encounters bring more.
  for (const id of [3, 4]) addBuff(player, world.now, id);
  Object.assign(progress, { sectionId: 4, round: 7, record: 3, paid: 0 });
  const before = coins();
  win();
  expect(coins() - before).toBe(6);
  // The last section repeats, and has paid.
  const { id, round } = rows(HangUpCompetitionLO).all.at(-1)!;
  Object.assign(progress, { sectionId: id, round: round!.length, record: id, paid: 0 });
  win();
  expect([progress.sectionId, coins() - before]).toEqual([id, 6]);
});

test("taps, inspiration, dishes, encounters and advertisements strengthen the team", () => {
  const { world } = server;
  world.skipTime(73 * HOUR);
  ask("Enrol");
  const life = (): number => [...[...race.battleOf(player, world).teams!][0]!.entities!][0]!.lifeMax!;
  const plain = life();
  const share = (): number => Math.round((100 * life()) / plain) - 100;
  ask("Challenge");
  win({ clickNum: 100_000 });
  expect(share()).toBeLessThanOrEqual(10);
  ask("Challenge");
  win();
  expect(share()).toBe(0);
  expect(ask("Inspire", { count: 2 })).toMatchObject({ inspireInfo: { level: 2 } });
  expect([share(), player.holdings.items[CHEER]]).toEqual([20, 10]);
  expect(ask("Inspire", { count: 1 })).toHaveProperty("refused");
  expect(ask("WatchAd", { rewardType: 1 })).toMatchObject({ adInfo: { watchAdTimes: 1 }, buffInfos: [{ id: 1 }] });
  expect(ask("WatchAd", { rewardType: 1 })).toHaveProperty("refused");
  expect(share()).toBe(35);
  world.skipTime(HOUR);
  expect(share()).toBe(20);
  // An hour later another one counts, yet a race has only so many of a kind.
  const watch = () => (world.skipTime(HOUR), ask("WatchAd", { rewardType: 1 }));
  expect([watch(), watch()]).toEqual([expect.not.objectContaining({ refused: expect.anything() }), { refused: ErrorCode.Limit }]);
});

test("residents race as well; as the match ends, places and rewards that nobody has claimed come by letter, once", () => {
  const { world } = server;
  ask("Enrol");
  world.skipTime(72 * HOUR + 600);
  const ranks = () => [...ranksFor(player, world, RankType.RankingTypeHangUpCompetition).ranks!];
  const first = ranks()[0]!.key!;
  expect(ranks().length).toBeGreaterThan(10);
  world.skipTime(10 * HOUR);
  expect(ranks()[0]!.key).toBeGreaterThan(first);
  // Away, the team has gone on.
  ask("GetHangUpCompetitionInfo");
  const { record } = raceOf(player, world);
  expect(pushed).toEqual([expect.objectContaining({ sectionId: record })]);
  expect(record).toBeGreaterThan(10);
  expect(player.holdings.items[CHEER]).toBeGreaterThan(100);
  player.offlineDt = world.now;
  world.skipTime(75 * HOUR);
  expect(ask("GetAchievementRewards", { id: 5 })).toHaveProperty("refused");
  world.skipTime(45 * HOUR);
  world.skipTime(7 * 24 * HOUR);
  const letters = mailbox(player).mails.map(({ key }) => key).filter((key) => key === PLACE || key === REWARDS);
  expect(letters).toEqual([PLACE, REWARDS]);
});

test("the team has gone on in each absence from the match, though nobody asked in between, and only there", () => {
  const { world } = server;
  const visit = (seconds: number): Session => {
    const session = { isSilent: false, push() {} } as unknown as Session;
    world.enter(player, session);
    world.skipTime(seconds);
    world.noteActivity(player);
    return session;
  };
  ask("Enrol");
  world.skipTime(72 * HOUR + 600);
  // The link broke at once.
  world.leave(player, visit(10));
  world.skipTime(900);
  visit(100);
  ask("GetHangUpCompetitionInfo");
  expect(pushed).toEqual([expect.objectContaining({ interval: 1500 })]);
  ask("GetHangUpCompetitionInfo");
  expect(pushed).toHaveLength(1);
});

test("a fault in what one player has costs the others nothing as the match ends", () => {
  const { world } = server;
  const faults: unknown[] = [];
  world.report = (_from, error) => faults.push(error);
  ask("Enrol");
  const other = world.createPlayer(1);
  world.accounts.other = { password: "", players: { 1: other }, recent: [1] };
  Object.assign(raceOf(other, world), { hadEnrolled: true, record: 9, targeted: undefined });
  world.skipTime(7 * 24 * HOUR);
  expect(faults).not.toEqual([]);
  expect([player, other].map((one) => mailbox(one).mails.some(({ key }) => key === REWARDS))).toEqual([true, false]);
});
