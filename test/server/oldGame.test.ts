import { mkdtempSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { expect, onTestFinished, test } from "vitest";
import { SkillBaseLO } from "@/config/battle";
import { MagicalLO, MagicalUpstarLO, RuneLO } from "@/config/equip";
import { FishHandbookLO, FishingAttrPoolLO, FishingGroundLO, FishLO } from "@/config/fishing";
import { GuildSkillLO } from "@/config/guild";
import { AvatarLO } from "@/config/hero";
import { HeroArtifactLO } from "@/config/heroArtifact";
import { AbyssMazeEventLO, CanyonLevelLO } from "@/config/pve";
import { ShopLO } from "@/config/shop";
import { SummonerDermaLO, SummonerDestinyLO, SummonerTitleLO, VehiclesLO } from "@/config/summoner";
import type { AnyTable } from "@/config/table";
import { SecondAchievementTaskLO, TaskLO } from "@/config/task";
import { Outcome } from "@/extension/socket/SentRequest";
import { ActivityModule } from "@/module/activity/ActivityModule";
import type { Row } from "@/rules/activity";
import { pass } from "@/rules/activity/pass";
import { DAY } from "@/rules/serverZone";
import { runs } from "../../data/activity/runs";
import { startServer } from "../../server";
import { activityOf } from "../../server/activity/activities";
import { runsFor } from "../../server/activity/playerRuns";
import { rows } from "../../server/tables";
import { passwordHash } from "../../server/web/account";
import { World } from "../../server/World";
import { startClient, until } from "../support/client";
import { outcome } from "../support/game";
import { expectKept } from "../support/kept";
import { enterGame } from "../support/screens";

/** The tower's, the canyon's and the stages' pass, that of experience, and a chain of offers. */
const BOUGHT = [26, 426, 5, 123, 416];

test("who paid for passes before an update keeps them with their levels, though they open later now", async () => {
  const folder = mkdtempSync(join(tmpdir(), "old-"));
  const saved = JSON.parse(readFileSync("test/server/oldGame.json", "utf8"));
  // A week after its server's opening.
  saved.ahead = saved.openDt + 7 * DAY - Math.floor(Date.now() / 1000);
  saved.accounts.old.password = passwordHash("old", "old");
  // No version can read any more what a lost answer has brought them.
  saved.accounts.old.players[1].records.ToldRewards = { lost: [{ number: Date.now(), reward: "//8=" }] };
  writeFileSync(join(folder, "game.json"), JSON.stringify(saved));
  const server = await startServer({ folder: join(folder, "game") });
  onTestFinished(async () => {
    await server.close();
    rmSync(folder, { recursive: true });
  });
  startClient(server, "old");
  await enterGame(until);
  const { Ins } = ActivityModule;
  await until(() => BOUGHT.every((code) => Ins.isOpen(code)));
  const levels = (code: number): number[] => Ins.contextOf(code, pass)!.rows.flatMap(({ id, kind }) => (kind === "paid" ? id : []));
  expect([levels(26), levels(5).at(-1)]).toEqual([Array.from({ length: 30 }, (_, i) => i + 1), 60]);
  expect(await outcome(Ins.doCommonOperation({ code: 5, jsonArgs: JSON.stringify({ code: 0 }) }))).toBe(Outcome.Reply);
  const newcomer = server.world.createPlayer(1);
  expect(runsFor(newcomer, server.world).filter(({ code }) => BOUGHT.includes(code)).map(({ code }) => code)).toEqual([]);
});

// Ids follow from places in lists, so new ones can only come last.
test.each([
  ["toys", HeroArtifactLO, "泰迪熊 网球 小黄鸭 悠悠球 足球 套娃"],
  ["treasures", MagicalLO, "神灯 水晶球 蓝眼护符 时光沙漏 召唤铃 寻宝罗盘 冠军奖杯 菩提珠串"],
  ["vehicles", VehiclesLO, "红色小赛车 棉花云 骨头火箭 泡泡浴缸 腊肠巴士 神秘飞碟"],
  ["runes", RuneLO, "利齿符文 烈焰符文 四叶草符文 坚盾符文 水滴符文 雷电符文"],
])("after an update, %s are still those that players have had", (_, table, known) => {
  const names = new Set(rows(table).all.toSorted((a, b) => a.code - b.code).map(({ name }) => name));
  expect([...names].slice(0, known.split(" ").length).join(" ")).toBe(known);
});

type Tell<T> = (one: T) => readonly [id?: number | string, meaning?: unknown];

/** Lists ids, each with what tells it apart. Those without any such thing are left out. */
const idsOf = <T>(name: string, all: readonly T[], tell: Tell<T>): string[] =>
  all.flatMap((one) => {
    const [id, meaning] = tell(one);
    return meaning ? `${name}.${id} ${meaning};` : [];
  });

const inTable = <T extends AnyTable>(table: T, tell: Tell<InstanceType<T>>): string[] => idsOf(table.name, rows(table).all, tell);
const skillName = (id: number): string => rows(SkillBaseLO).get(id)!.name;

test("after an update, all other ids in saved games still mean what they have meant", async () => {
  const world = new World();
  const player = world.createPlayer(1);
  await expectKept("test/server/ids.txt", [
    ...[FishLO, FishHandbookLO].flatMap((table) => inTable(table, ({ code, name }) => [code, name])),
    ...[FishingGroundLO, AbyssMazeEventLO].flatMap((table) => inTable(table, ({ id, name }) => [id, name])),
    ...inTable(FishingAttrPoolLO, ({ code, type, color }) => [code, [type, color]]),
    ...inTable(TaskLO, ({ code, subType, target }) => [code, [subType, target]]),
    ...inTable(SecondAchievementTaskLO, ({ code, subType, target }) => [code, [subType, target]]),
    ...inTable(ShopLO, ({ id, reward }) => [id, reward.triples]),
    ...inTable(SummonerTitleLO, ({ code, Name }) => [code, Name]),
    ...inTable(SummonerDermaLO, ({ code }) => [code, rows(AvatarLO).get(code)!.name]),
    ...inTable(SummonerDestinyLO, ({ desSkill }) => (desSkill ? [desSkill[0], skillName(desSkill[0]!)] : [])),
    ...inTable(GuildSkillLO, ({ id, level, name }) => [id, level === 1 && name]),
    ...inTable(CanyonLevelLO, ({ subType, level, skill }) => [subType, level === 1 && skillName(skill)]),
    ...inTable(MagicalUpstarLO, ({ code, level, attr, skill }) => [code, level ? "" : skill ? skillName(skill) : attr[0]![0]]),
    // Open orders name them, with their price in yuan.
    ...idsOf("goods", runs.flatMap(({ goods }) => Object.entries(goods)), (entry) => entry),
    // The others begin anew, without what was claimed.
    ...runs.filter(({ days, isOwn }) => !days || isOwn).flatMap((run) => {
      const activityRows = activityOf(run, player, world).rows as Row[];
      return idsOf(`activity.${run.code}`, activityRows, ({ kind = "", id, title, max }) => [kind + id, title ?? max]);
    }),
  ], "players with saved games have other things than before");
});
