import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { expect, test } from "vitest";
import { GuildLevelUpgradeLO, GuildSkillLO, GuildTranscriptLO } from "@/config/guild";
import type { IServerData } from "@/core/agent/ServerData";
import {
  EGuildActionLogType_Guild_Enum as Log, EGuildOperationType_Guild_Enum as Deed, EGuildPositionType_Guild_Enum as Post,
} from "@/proxy/proto/GuildProto";
import { EMailType_Mail_Enum as Letter } from "@/proxy/proto/MailProto";
import { guildSkillCode } from "@/rules/guild";
import { DAY } from "@/rules/serverZone";
import { attempt } from "../../server/attempt";
import { ErrorCode, Refusal } from "../../server/errors";
import guildFamily from "../../server/families/guild";
import skills from "../../server/families/guildSkill";
import transcript from "../../server/families/guildTranscript";
import { bossInfo } from "../../server/guild/guildBoss";
import { guildRecord } from "../../server/guild/Guild";
import { allGuilds, guildOf, isFull, leaderOf, weekDevotes } from "../../server/guild/guilds";
import { powerOf } from "../../server/hero/heroes";
import { mailbox } from "../../server/mails";
import type { Player } from "../../server/Player";
import type { Session } from "../../server/Session";
import { settle } from "../../server/settle";
import { constant, row, rows } from "../../server/tables";
import { World } from "../../server/World";

const [DIAMOND, DEVOTE, BOSS_TICKET] = [1, 4, 30000184];
const { EGuildPositionTypePresident: President, EGuildPositionTypeVicePresident: Vice, EGuildPositionTypePresbyter: Elder } = Post;
const { EGuildPositionTypeOridinary: Member } = Post;

function open(file?: string): World {
  const world = new World(file);
  world.report = (_, error) => {
    throw error;
  };
  world.open([{ s_id: 1 }, { s_id: 2 }, { s_id: 3 }] as IServerData[]);
  return world;
}

/** Answers as a client gets it: the error's code, or the reply. */
function ask(family: typeof guildFamily, name: string, player: Player, world: World, message: object = {}): object | number {
  try {
    return attempt(() => family.handlers[name]!(message, { player, world, push() {} } as unknown as Session)) as object;
  } catch (error) {
    if (error instanceof Refusal) return error.code;
    throw error;
  }
}

const operate = (player: Player, world: World, operationType: Deed, id = 0): unknown => {
  const reply = ask(guildFamily, "GuildOperation", player, world, { operationType, id });
  return typeof reply === "number" ? reply : "done";
};

function newcomer(world: World, serverId = 1): Player {
  const player = world.createPlayer(serverId);
  world.accounts[player.name] = { password: "", players: { [serverId]: player }, recent: [] };
  return player;
}

test("a server's players find a large guild, a full one, one for the strong, one that is closed and one that takes all of them", () => {
  const world = open();
  for (const serverId of [1, 2, 3]) {
    const guilds = allGuilds(world).filter((guild) => guild.serverId === serverId);
    const player = newcomer(world, serverId);
    world.enter(player, { isSilent: false, push() {} } as unknown as Session);
    const abroad = allGuilds(world).find((guild) => guild.serverId !== serverId)!;
    expect(operate(player, world, Deed.Join, abroad.id)).toBe(ErrorCode.Missing);
    const asked = guilds.map(({ id }) => operate(player, world, Deed.Join, id));
    expect(asked.filter((answer) => answer === ErrorCode.Limit)).toHaveLength(1);
    expect(asked.filter((answer) => answer === ErrorCode.NotReached)).toHaveLength(1);
    expect(guilds.filter(isFull)).toHaveLength(1);
    world.skipTime(30);
    expect(guildOf(player, world)).toBeDefined();
    expect(guilds.some(({ applicants }) => player.playerId in applicants)).toBe(false);
  }
  expect(new Set(allGuilds(world).map(({ name }) => name)).size).toBe(15);
});

test("where the leader is away, elders take in who asks; residents wait for him", () => {
  const world = open();
  const guild = guildOf(world.demo, world)!;
  const waiting = Object.keys(guild.applicants);
  const player = newcomer(world);
  world.enter(player, { isSilent: false, push() {} } as unknown as Session);
  expect([operate(player, world, Deed.Join, guild.id), waiting.length > 0]).toEqual(["done", true]);
  world.skipTime(30);
  expect(guildOf(player, world)).toBe(guild);
  expect(Object.keys(guild.applicants)).toEqual(expect.arrayContaining(waiting));
});

test("all applicants are let in as far as there's room; then a president is told that there's none", () => {
  const world = open();
  const guild = guildOf(world.demo, world)!;
  const newcomers = Array.from({ length: 40 }, () => newcomer(world).playerId);
  guild.applicants = Object.fromEntries(newcomers.map((id) => [id, world.now]));
  const accept = (): unknown => operate(world.demo, world, Deed.AgreeAll);
  expect([accept(), isFull(guild)]).toEqual(["done", true]);
  const waiting = Object.keys(guild.applicants).length;
  expect([accept(), Object.keys(guild.applicants).length]).toEqual([ErrorCode.Limit, waiting]);
  guild.applicants = {};
  expect(accept()).toBe("done");
});

test("guilds outlast the server; the demo account's begins anew, and others stay in it as ordinary members", () => {
  const folder = mkdtempSync(join(tmpdir(), "guilds-"));
  const file = join(folder, "world.json");
  const before = open(file);
  const player = newcomer(before);
  const [joined, applicant] = [guildOf(before.demo, before)!, newcomer(before)];
  joined.posts[player.playerId] = Vice;
  settle(applicant, [], [[1, 1, 300]]);
  ask(guildFamily, "CreateGuild", applicant, before, { name: "Solo", notice: "Hi", icon: "guild/banner_red", avatar: "guild/sign_paw" });
  // A resident and the demo account have gone over.
  const solo = guildOf(applicant, before)!;
  for (const id of [100, before.demo.playerId]) solo.posts[id] = Member;
  delete joined.posts[before.demo.playerId];
  before.saveNow();
  const after = open(file);
  const [anew, kept] = [guildOf(after.demo, after)!, allGuilds(after).find(({ name }) => name === "Solo")!];
  expect([leaderOf(anew), anew.posts[player.playerId], anew.applicants[100]]).toEqual([after.demo.playerId, Member, undefined]);
  expect(kept.posts).toEqual({ [applicant.playerId]: President, 100: Member });
  rmSync(folder, { recursive: true });
});

test("posts decide who may do what to whom, as far as the guild's level has room", () => {
  const world = open();
  const { demo } = world;
  const guild = guildOf(demo, world)!;
  const ids = Object.keys(guild.posts).map(Number).filter((id) => id !== demo.playerId);
  const withPost = (post: Post): number[] => ids.filter((id) => guild.posts[id] === post);
  const [[vice], [elder], [member, other]] = [withPost(Vice), withPost(Elder), withPost(Member)];
  const by = (id: number): Player => world.findPlayer(id);
  expect(guild.posts[demo.playerId]).toBe(President);
  expect(operate(by(vice!), world, Deed.TickOut, demo.playerId)).toBe(ErrorCode.NoRight);
  expect(operate(by(member!), world, Deed.TickOut, other)).toBe(ErrorCode.NoRight);
  expect(operate(by(member!), world, Deed.AgreeAll)).toBe(ErrorCode.NoRight);
  expect(operate(by(elder!), world, Deed.AppointPresbyter, member)).toBe(ErrorCode.NoRight);
  expect(operate(demo, world, Deed.AppointVice, member)).toBe(ErrorCode.Limit);
  expect(operate(demo, world, Deed.RelieveVice, vice)).toBe("done");
  expect(operate(demo, world, Deed.AppointVice, member)).toBe("done");
  expect(operate(by(member!), world, Deed.TickOut, other)).toBe("done");
  expect(operate(demo, world, Deed.Quit)).toBe(ErrorCode.NoRight);
  expect(operate(demo, world, Deed.Transfer, member)).toBe("done");
  expect([leaderOf(guild), guild.posts[demo.playerId], guild.posts[other!]]).toEqual([member, Vice, undefined]);
  const edits = {
    ChangeName: { name: "Woofs" }, SetNotice: { notice: "Woof" }, ModifyRequire: { requireFightCap: 1 }, ChangeAvatar: guild,
  };
  for (const [name, message] of Object.entries(edits)) expect(ask(guildFamily, name, by(elder!), world, message)).toBe(ErrorCode.NoRight);
  expect(operate(demo, world, Deed.Quit)).toBe("done");
  expect(guildRecord(demo).lastQuitGuildDt).toBe(world.now);
});

test("who has left waits before joining, and may found a guild of their own, whose last member ends it", () => {
  const world = open();
  const player = newcomer(world, 3);
  const own = { name: "Solo", notice: "Hi", icon: "guild/banner_red", avatar: "guild/sign_paw" };
  const create = (more: object = {}): unknown => ask(guildFamily, "CreateGuild", player, world, { ...own, ...more });
  expect(create()).toBe(ErrorCode.LackMoney);
  settle(player, [], [[1, 1, 300]]);
  expect([create({ name: "Fresh Paws" }), create({ icon: "guild/banner_gold" }), create({ notice: "" })]).toEqual([
    ErrorCode.NameTaken, ErrorCode.Missing, ErrorCode.BadRequest,
  ]);
  expect(create()).toMatchObject({ playerGuild: { position: President }, memberList: [{ position: President }] });
  // Another guild may have taken the player in meanwhile, so `Outdated` isn't shown.
  expect([player.holdings.money[1], create()]).toEqual([100, ErrorCode.Outdated]);
  const { id } = guildOf(player, world)!;
  expect(operate(player, world, Deed.Quit)).toBe("done");
  expect(allGuilds(world).some((guild) => guild.id === id)).toBe(false);
  const [welcoming] = allGuilds(world).filter(({ name }) => name === "Fresh Paws");
  expect(operate(player, world, Deed.Join, welcoming!.id)).toBe(ErrorCode.NotReached);
  world.skipTime(590);
  expect(operate(player, world, Deed.Join, welcoming!.id)).toBe(ErrorCode.NotReached);
  world.skipTime(11);
  expect(operate(player, world, Deed.Join, welcoming!.id)).toBe("done");
});

test("a sign-in counts once a day and lets the guild grow", () => {
  const world = open();
  const { demo } = world;
  const guild = guildOf(demo, world)!;
  const { exp, devotes } = guild;
  expect(ask(guildFamily, "GuildDevote", demo, world)).toMatchObject({ clientReward: { money: [{ code: DEVOTE }] } });
  expect([guild.exp > exp, guild.devotes - devotes, ask(guildFamily, "GuildDevote", demo, world)]).toEqual([true, 1, ErrorCode.Limit]);
  world.skipTime();
  guild.exp = row(GuildLevelUpgradeLO, guild.level).exp - 1;
  const { level } = guild;
  expect(ask(guildFamily, "GuildDevote", demo, world)).not.toBe(ErrorCode.Limit);
  expect([guild.level, guild.exp]).toEqual([level + 1, constant<number>("GuildDevoteExp") - 1]);
  // The wars ask how many there were this week.
  world.skipTime(7 * DAY);
  expect(weekDevotes(guild, world)).toBe(0);
  ask(guildFamily, "GuildDevote", demo, world);
  expect(weekDevotes(guild, world)).toBe(1);
});

test("residents sign in once a day, also when the server starts anew", () => {
  const folder = mkdtempSync(join(tmpdir(), "guilds-"));
  const file = join(folder, "world.json");
  const spendHalfHour = (world: World): number[] => {
    world.enter(world.demo, { isSilent: false, push() {}, pushChanges() {} } as unknown as Session);
    for (let i = 0; i < 10; i++) world.skipTime(180);
    world.saveNow();
    return allGuilds(world).filter(({ serverId }) => serverId === 1).slice(1).map(({ devotes }) => devotes);
  };
  const before = open(file);
  before.skipTime();
  const signed = spendHalfHour(before);
  expect(signed.every((devotes) => devotes >= 4)).toBe(true);
  expect(spendHalfHour(open(file))).toEqual(signed);
  rmSync(folder, { recursive: true });
});

test("skills are learned in their order, strengthen their profession, and give back their price", () => {
  const world = open();
  const { demo } = world;
  demo.records.GuildSkill = {};
  settle(demo, [], [[1, DEVOTE, 100000]]);
  const [power, held] = [powerOf(demo), demo.holdings.money[DEVOTE]!];
  const learn = (type: number, num: number): unknown => {
    const reply = ask(skills, "LearnGuildSkill", demo, world, { professionType: 1, type, num });
    return typeof reply === "number" ? reply : "done";
  };
  expect([learn(4, 1), learn(1, 11), learn(9, 1)]).toEqual([ErrorCode.NotReached, ErrorCode.Missing, ErrorCode.NotReached]);
  expect([learn(1, 3), learn(4, 5), learn(9, 1)]).toEqual(["done", "done", "done"]);
  expect(powerOf(demo)).toBeGreaterThan(power);
  ask(skills, "ResetGuildSkill", demo, world, { professionType: 1 });
  expect([powerOf(demo), demo.holdings.money[DEVOTE]]).toEqual([power, held]);
  const skill = (type: number, level: number): GuildSkillLO => row(GuildSkillLO, guildSkillCode(1, type) + level);
  const price = ({ costs }: GuildSkillLO): number => costs.triples[0]![2];
  for (const { attrAdd, type, level, condition } of rows(GuildSkillLO).all) {
    expect(attrAdd.length).toBeGreaterThan(0);
    // Whoever can pay for a junior skill (types 1 to 8) sees a red dot, so it costs no less than those it needs.
    const before = type > 8 ? [] : (condition ?? []);
    for (const needed of before) expect(price(skill(type, level))).toBeGreaterThanOrEqual(price(skill(...needed)));
  }
});

test("the boss keeps what it has lost; when it falls, its hunters are paid by letter, and the next one comes", () => {
  const world = open();
  const { demo } = world;
  const guild = guildOf(demo, world)!;
  const id = guild.killed + 1;
  const challenge = (message: object = {}): unknown => {
    const reply = ask(transcript, "ChallengeGuildTranscript", demo, world, { id, ...message });
    return typeof reply === "number" ? reply : "done";
  };
  expect(challenge({ id: id + 1 })).toBe(ErrorCode.NotReached);
  expect(challenge()).toBe("done");
  const damage = guild.hurt[id]![demo.playerId]!;
  expect(damage).toBeGreaterThan(0);
  expect(challenge({ watchAd: true })).toBe("done");
  expect(guild.hurt[id]![demo.playerId]).toBeGreaterThan(damage);
  expect(challenge({ id: guild.killed + 1, watchAd: true })).toBe(ErrorCode.BadRequest);
  for (let i = 0; guild.killed < id && i < 60; i++) {
    settle(demo, [], [[3, BOSS_TICKET, 1]]);
    challenge();
  }
  expect(guild.killed).toBe(id);
  expect(mailbox(demo).mails.map(({ key }) => key)).toEqual([Letter.EMailTypeGuildKillReward, Letter.EMailTypeGuildBossHurt]);
  const hurts = Array.from(bossInfo(guild, id, world).killInfo!, ({ hurt }) => hurt!);
  expect([hurts.length, hurts]).toEqual([6, [...hurts].sort((a, b) => b - a)]);
  expect(challenge()).toBe(ErrorCode.NotReached);
  expect(rows(GuildTranscriptLO).get(id)!.nextId).toBe(id + 1);
});

test("two challenges of the boss are free each day; others take a ticket, or ever more diamonds as often as a day allows", () => {
  const world = open();
  const { demo } = world;
  const guild = guildOf(demo, world)!;
  settle(demo, [], [[1, DIAMOND, 1000]]);
  const price = (paysMoney = 0): unknown => {
    const reply = ask(transcript, "ChallengeGuildTranscript", demo, world, { id: guild.killed + 1, num: paysMoney });
    if (typeof reply === "number") return reply;
    const { clientCost } = reply as { clientCost: Record<string, { num: number }[]> };
    return Object.values(clientCost).flatMap((costs) => costs.map((cost) => cost.num));
  };
  const paid = [price(), price(), price(), ...Array.from({ length: 6 }, () => price(1))];
  expect(paid).toEqual([[], [], [1], [50], [80], [120], [160], [200], ErrorCode.Limit]);
  world.skipTime();
  expect([price(1), price(), price(1)]).toEqual([[], [], [50]]);
});

test("now and then a resident leaves a guild that residents lead, and joins another", () => {
  const world = open();
  world.enter(world.demo, { isSilent: false, push() {}, pushChanges() {} } as unknown as Session);
  const logged = new Set<number>();
  for (let i = 0; i < 30; i++) {
    world.skipTime(3600);
    for (const { log } of allGuilds(world)) for (const { logType } of log) logged.add(logType!);
  }
  expect(logged).toEqual(new Set([Log.Join, Log.Quit, Log.Devote]));
  const posts = allGuilds(world).flatMap((guild) => Object.keys(guild.posts));
  expect(new Set(posts).size).toBe(posts.length);
});
