import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterEach, expect, test } from "vitest";
import { EMapGridType_GuildFortress_Enum as Kind, EPlayerState_GuildFortress_Enum as Doing } from "@/proxy/proto/GuildFortressProto";
import { EGuildActionLogType_Guild_Enum as Log } from "@/proxy/proto/GuildProto";
import { EMailType_Mail_Enum as Letter } from "@/proxy/proto/MailProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { DAY } from "@/rules/serverZone";
import { type GameServer, startServer } from "../../server";
import { change } from "../../server/attempt";
import { buildingsOf } from "../../server/fortress/field";
import { advance } from "../../server/fortress/fighting";
import { fieldsNow } from "../../server/fortress/life";
import { attackBuild, enterField, march } from "../../server/fortress/orders";
import { fightsOf, pastOf, ranksOf } from "../../server/fortress/results";
import { gameOf } from "../../server/fortress/rounds";
import { fieldIdOf, isEnrolled, setGuildsAField, war } from "../../server/fortress/war";
import { admit, allGuilds, dismiss, guildOf, isLedByResident, membersOf } from "../../server/guild/guilds";
import { mailbox } from "../../server/mails";
import { hangUp } from "../../server/modes/hangUp";

const [WEDNESDAY, SUNDAY] = [3, 7];
/** A stage at which the war is open. */
const UNLOCKED = 50;
const folder = mkdtempSync(join(tmpdir(), "fortress-"));
let server: GameServer;
afterEach(async () => {
  await server.close();
  rmSync(folder, { recursive: true, force: true });
});

test("a march arrives while the server is off", async () => {
  const saved = join(folder, "world");
  server = await startServer({ folder: saved, weekday: WEDNESDAY, hours: 12 });
  const { playerId } = server.world.demo;
  const ownField = () => fieldsNow(server.world).find(({ record }) => record.members[playerId])!;
  const field = ownField();
  const me = field.record.members[playerId]!;
  const far = (id: number): number => field.findPath(me.gridId, id, me.guildId).length;
  const camps = buildingsOf(field.land).flatMap(([id, kind]) => (kind === Kind.SmlBase && far(id) ? id : []));
  const camp = camps.sort((a, b) => far(a) - far(b))[0]!;
  enterField(field, me);
  march(field, me, camp);
  const { end } = me;
  server.world.saveNow();
  await server.close();

  server = await startServer({ folder: saved });
  expect(ownField().record.members[playerId]).toMatchObject({ doing: Doing.Move, gridId: camp, end });
  server.world.skipTime(end - server.world.now);
  expect(ownField().record.members[playerId]).toMatchObject({ doing: Doing.Normal, gridId: camp });
});

test("who takes a guild's home gets all its land, and it is out", async () => {
  server = await startServer({ weekday: WEDNESDAY, hours: 12 });
  const { playerId } = server.world.demo;
  const field = fieldsNow(server.world).find(({ record }) => record.members[playerId])!;
  const { grids, guilds, members } = field.record;
  const me = members[playerId]!;
  const [beaten, other] = guilds.filter(({ id }) => id !== me.guildId);
  const [camp, foreign] = buildingsOf(field.land).flatMap(([id, kind]) => (kind === Kind.SmlBase ? [id] : []));
  grids[camp!]!.owner = beaten!.id;
  grids[foreign!]!.owner = other!.id;
  for (const member of field.members) if (member !== me) member.doing = Doing.Dead;
  Object.assign(me, { doing: Doing.Normal, gridId: beaten!.home, end: 0 });
  grids[beaten!.home]!.hp = 10;
  attackBuild(field, me);
  advance(field, me.end);
  expect([beaten!.home, camp!, foreign!].map((id) => grids[id]!.owner)).toEqual([me.guildId, me.guildId, other!.id]);
  expect(grids[beaten!.home]!.hp).toBe(field.worthOf(beaten!.home).hp);
  expect(guilds.filter(({ id }) => field.isGuildOut(id))).toEqual([beaten]);
});

test.each([
  ["a guild hears where it fights", WEDNESDAY, false, Letter.EMailTypeGuildFortressMatched],
  ["in the monthly war, too", SUNDAY, false, Letter.EMailTypeGuildFortressMonthMatched],
  ["who is left alone has no war", WEDNESDAY, true, Letter.EMailTypeGuildFortressWarZoneUnopened],
])("%s", async (_name, weekday, isAlone, letter) => {
  server = await startServer({ weekday, hours: 9 });
  const { world } = server;
  const { demo } = world;
  const guild = guildOf(demo, world)!;
  if (isAlone) {
    guild.posts = { [demo.playerId]: guild.posts[demo.playerId]! };
    // The weakest guild is left over if the others fill whole fields.
    setGuildsAField(world, [5, 7, 2, 3, 11].find((size) => allGuilds(world).length % size === 1)!);
  }
  const letters = (): unknown[] => mailbox(demo).mails.map(({ key }) => key);
  world.skipTime(1800);
  expect(fieldIdOf(guild.id, fieldsNow(world)) > 0).toBe(!isAlone);
  // In the daily war nobody sees the rivals yet.
  if (weekday === WEDNESDAY) expect(letters()).not.toContain(letter);
  const rival = allGuilds(world).find(({ id }) => id !== guild.id)!;
  for (const member of membersOf(rival, world)) dismiss(rival, member, world, Log.Quit);
  world.skipTime(600);
  fieldsNow(world);
  expect(letters().filter((key) => key === letter)).toHaveLength(1);
});

test("a fault in one player's mailbox keeps neither letter nor war from the others", async () => {
  server = await startServer({ weekday: WEDNESDAY, hours: 9 });
  const { world } = server;
  const { demo } = world;
  world.report = () => {};
  const broken = world.createPlayer(1);
  change(world.accounts, { broken: { password: "", players: { 1: broken }, recent: [1] } });
  hangUp(broken).sectionId = UNLOCKED;
  admit(guildOf(demo, world)!, broken, world);
  Object.assign(mailbox(broken), { mails: undefined });
  world.skipTime(2400);
  expect(fieldsNow(world)).not.toHaveLength(0);
  expect(mailbox(demo).mails.map(({ key }) => key)).toContain(Letter.EMailTypeGuildFortressMatched);
});

const { EMailTypeGuildFortressMatched: Matched, EMailTypeGuildFortressRankReward: Reward } = Letter;

test.each([
  ["who never unlocks the war hears nothing of it", 1, 1, []],
  ["who unlocks it while it runs can fight at once, and hears of its end", 1, UNLOCKED, [Reward]],
  ["who has unlocked it hears of its start, too", UNLOCKED, UNLOCKED, [Matched, Reward]],
])("%s", async (_name, before, during, letters) => {
  server = await startServer({ weekday: WEDNESDAY, hours: 9 });
  const { world } = server;
  const member = world.createPlayer(1);
  change(world.accounts, { member: { password: "", players: { 1: member }, recent: [1] } });
  hangUp(member).sectionId = before;
  admit(guildOf(world.demo, world)!, member, world);
  world.skipTime(3 * 3600);
  expect(fieldsNow(world).some(({ record }) => member.playerId in record.members)).toBe(true);
  hangUp(member).sectionId = during;
  world.skipTime(10 * 3600);
  fieldsNow(world);
  expect(mailbox(member).mails.map(({ key }) => key).filter((key) => [Matched, Reward].includes(key))).toEqual(letters);
});

test("a player whose guild a resident leads fights as well", async () => {
  server = await startServer({ weekday: WEDNESDAY, hours: 9 });
  const { world } = server;
  const guild = allGuilds(world).find((one) => isLedByResident(one, world))!;
  admit(guild, world.demo, world);
  expect(isEnrolled(guild, world, gameOf(world.now))).toBe(true);
});

test("a guild that signs up by itself is left out while it lacks what a war asks for", async () => {
  server = await startServer({ weekday: WEDNESDAY, hours: 9 });
  const { world } = server;
  const guild = guildOf(world.demo, world)!;
  war(world).auto = [guild.id];
  const isIn = (): boolean => isEnrolled(guild, world, gameOf(world.now) + 1);
  expect(isIn()).toBe(true);
  guild.devotes = 0;
  expect(isIn()).toBe(false);
});

test.each([
  ["a round", WEDNESDAY, [Letter.EMailTypeGuildFortressRankReward, Letter.EMailTypeGuildFortressRankRewardPersonal]],
  ["the monthly war", SUNDAY, [Letter.EMailTypeGuildFortressMonthRankReward, Letter.EMailTypeGuildFortressMonthRankRewardPersonal]],
])("places of %s are paid by letter, once", async (_name, weekday, letters) => {
  server = await startServer({ weekday, hours: 12 });
  const { world } = server;
  const { demo } = world;
  fieldsNow(world).find(({ record }) => record.members[demo.playerId])!.record.members[demo.playerId]!.score = 1000;
  world.skipTime(10 * 3600);
  fieldsNow(world);
  fieldsNow(world);
  const paid = mailbox(demo).mails.filter(({ key }) => letters.includes(key));
  expect(paid.map(({ key }) => key).sort()).toEqual(letters.sort());
});

test("who comes last of many keeps a place and all fights, and is paid as well", async () => {
  server = await startServer({ weekday: WEDNESDAY, hours: 12 });
  const { world } = server;
  const { demo } = world;
  const field = fieldsNow(world).find(({ record }) => record.members[demo.playerId])!;
  const me = field.record.members[demo.playerId]!;
  for (const member of field.members) Object.assign(member, { doing: Doing.Dead, end: 0, score: 1000 });
  Object.assign(me, { doing: Doing.Normal, gridId: field.record.guilds.find(({ id }) => id !== me.guildId)!.home, score: 0 });
  attackBuild(field, me);
  const { end } = me;
  advance(field, end);
  const round = gameOf(world.now);
  world.skipTime(10 * 3600);
  const { ranks, myRanks } = ranksOf(demo, world, fieldsNow(world), RankType.RankingTypeGuildFortressPersonal, round);
  expect([[...ranks!].length, myRanks]).toEqual([50, expect.objectContaining({ rank: field.members.length })]);
  expect(fightsOf(world, demo.playerId, pastOf(world, round)!.fights)).toContainEqual(expect.objectContaining({ dt: end }));
  expect(mailbox(demo).mails.map(({ key }) => key)).toContain(Letter.EMailTypeGuildFortressRankRewardPersonal);
});

test("the boards of a round are those of the field where the player's guild fought, or the player for another guild", async () => {
  server = await startServer({ weekday: WEDNESDAY, hours: 9 });
  const { world } = server;
  const { demo } = world;
  // Alone it's the weakest one, as a newcomer's is.
  const guild = guildOf(demo, world)!;
  guild.posts = { [demo.playerId]: guild.posts[demo.playerId]! };
  world.skipTime(3 * 3600);
  const round = gameOf(world.now);
  const fields = fieldsNow(world);
  expect(fieldIdOf(guild.id, fields)).toBe(2);
  const board = (gameId: number) => ranksOf(demo, world, fields, RankType.RankingTypeGuildFortressGuild, gameId);
  expect(board(0)).toMatchObject({ warfieldId: 2, myRanks: { id: guild.id, rank: expect.any(Number) } });
  expect(board(round)).toEqual(board(0));
  world.skipTime(10 * 3600);
  const { warfieldId, myRanks } = board(round);
  expect([warfieldId, !!myRanks!.rank]).toEqual([2, true]);
  const [other] = allGuilds(world).filter(({ id }) => fieldIdOf(id, fields) === 1);
  dismiss(guild, demo, world, Log.Quit);
  admit(other!, demo, world);
  const own = (gameId: number) => ranksOf(demo, world, fieldsNow(world), RankType.RankingTypeGuildFortressPersonal, gameId).warfieldId;
  expect([own(0), own(round), board(round).warfieldId]).toEqual([2, 2, 1]);
});

test("rounds that nobody was there for are fought as well: the one entered, and the last", async () => {
  server = await startServer({ weekday: WEDNESDAY, hours: 8 });
  const { world } = server;
  const round = gameOf(world.now);
  world.skipTime(6 * DAY);
  expect(war(world).past.map(({ gameId }) => gameId - round)).toEqual([0, 5]);
  expect(mailbox(world.demo).mails.map(({ key }) => key)).toContain(Letter.EMailTypeGuildFortressRankReward);
});
