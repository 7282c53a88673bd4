import { afterEach, beforeEach, expect, test } from "vitest";
import { RankingRewardLO } from "@/config/arena";
import { DAY, startOfServerDay } from "@/rules/serverZone";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { type GameServer, startServer } from "../../server";
import { change } from "../../server/attempt";
import { board, guildBoard, payPlace, payPlaces, ranksFor } from "../../server/boards";
import { mailbox } from "../../server/mails";
import { hangUp } from "../../server/modes/hangUp";
import type { Player } from "../../server/Player";
import { records, resetDaily } from "../../server/records";
import { rows } from "../../server/tables";

const { RankingTypeArena: DAILY, RankingTypeTeamArena: CROSS_SERVER, RankingTypeGuildLevel: GUILDS } = RankType;
const own = records("Test", () => ({ day: 0, points: 0 }));

let server: GameServer;
let player: Player;
beforeEach(async () => {
  server = await startServer();
  player = server.world.demo;
});
afterEach(() => server.close());

const ranked = (type: RankType) => {
  const { selfRank, ranks = [] } = ranksFor(player, server.world, type, 0);
  const line = [...ranks].map(({ rank, key }) => [rank, key]);
  return { own: [selfRank?.rank, selfRank?.key], line, servers: new Set([...ranks].map(({ playerBaseInfo }) => playerBaseInfo?.serverId)) };
};

test("a board ranks who has a figure, residents by their stage, on one server or on all", () => {
  board(DAILY, (one) => own(one).points);
  expect(ranked(DAILY)).toEqual({ own: [0, 0], line: [], servers: new Set() });
  const furthest = Math.max(...server.world.players.map((one) => hangUp(one).record));
  const ofStage = (stage: number): number => (stage === furthest ? 7.5 : 0);
  board(DAILY, (one) => own(one).points, { ofStage });
  own(player).points = 5;
  expect(ranked(DAILY)).toEqual({ own: [2, 5], line: [[1, 7], [2, 5]], servers: new Set([1]) });
  board(CROSS_SERVER, (one) => own(one).points, { isCrossServer: true, ofStage });
  expect(ranked(CROSS_SERVER).servers).toEqual(new Set([1, 2, 3]));
});

test("residents stand on the board of stages where their cards say, and the best of them go on", () => {
  const { world } = server;
  const stages = () => [...(ranksFor(player, world, RankType.RankingTypeHangUpSection).ranks ?? [])]
    .filter(({ playerBaseInfo }) => world.isResident(world.findPlayer(playerBaseInfo?.playerId)));
  const [{ key: first = 0 } = {}] = stages();
  expect(stages().filter(({ key = 0, playerBaseInfo }) => playerBaseInfo?.riskLayer !== key + 1)).toEqual([]);
  world.skipTime(20 * DAY);
  expect(stages()[0]?.key).toBeGreaterThan(first + 50);
});

test("the places of a day are paid by letter after it, those of a guild to all its members", () => {
  const { world } = server;
  const table = rows(RankingRewardLO) as Map<unknown, unknown>;
  const rewards = [[1, 1, 9]];
  for (const [type, mailtype] of [[DAILY, 7], [GUILDS, 8]]) table.set(type, { type, rankUpper: 1, rankLower: 9999, rewards, mailtype });
  const points = (one: Player, now: number): number => (own(one).day === startOfServerDay(now) ? own(one).points : 0);
  board(DAILY, (one, { now }) => points(one, now));
  guildBoard(GUILDS, ({ level }) => level);
  const { now } = world;
  resetDaily(own(player), now, {}).points = 5;
  world.skipTime(DAY);
  payPlaces(world, DAILY, world.now);
  payPlaces(world, DAILY, now);
  payPlaces(world, GUILDS, now);
  for (const type of [DAILY, GUILDS]) table.delete(type);
  const letters = mailbox(player).mails.map(({ key, propertys, attachs }) => [key, propertys, attachs]);
  expect(letters.filter(([key]) => key === 7)).toEqual([[7, "[[1,1]]", "[[1,1,9]]"]]);
  expect(letters.filter(([key]) => key === 8)).toHaveLength(1);
});

test("who is away finds one letter a day for a place that is paid several times, and one for each other place", () => {
  const { world } = server;
  const table = rows(RankingRewardLO) as Map<unknown, unknown>;
  table.set(DAILY, { type: DAILY, rankUpper: 1, rankLower: 9999, rewards: [[1, 1, 9]], mailtype: 7 });
  for (const rank of [1, 3, 1]) payPlace(world, DAILY, rank, [player]);
  world.skipTime();
  payPlace(world, DAILY, 1, [player]);
  table.delete(DAILY);
  const letters = mailbox(player).mails.filter(({ key }) => key === 7).map(({ propertys, attachs }) => [propertys, attachs]);
  expect(letters).toEqual([["[[1,1]]", "[[1,1,18]]"], ["[[1,3]]", "[[1,1,9]]"], ["[[1,1]]", "[[1,1,9]]"]]);
});

test("a fault in one player's mailbox keeps nobody else from the reward for a place", () => {
  const { world } = server;
  world.report = () => {};
  const broken = world.createPlayer(1);
  change(world.accounts, { broken: { password: "", players: { 1: broken }, recent: [1] } });
  const table = rows(RankingRewardLO) as Map<unknown, unknown>;
  table.set(DAILY, { type: DAILY, rankUpper: 1, rankLower: 9999, rewards: [[1, 1, 9]], mailtype: 7 });
  Object.assign(mailbox(broken), { mails: undefined });
  payPlace(world, DAILY, 1, [broken, player]);
  table.delete(DAILY);
  expect(mailbox(player).mails.filter(({ key }) => key === 7)).toHaveLength(1);
});
