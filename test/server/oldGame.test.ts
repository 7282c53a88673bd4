import { mkdtempSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { expect, onTestFinished, test } from "vitest";
import { MagicalLO, RuneLO } from "@/config/equip";
import { HeroArtifactLO } from "@/config/heroArtifact";
import { VehiclesLO } from "@/config/summoner";
import { Outcome } from "@/extension/socket/SentRequest";
import { ActivityModule } from "@/module/activity/ActivityModule";
import { pass } from "@/rules/activity/pass";
import { DAY } from "@/rules/serverZone";
import { startServer } from "../../server";
import { runsFor } from "../../server/activity/playerRuns";
import { rows } from "../../server/tables";
import { passwordHash } from "../../server/web/account";
import { startClient, until } from "../support/client";
import { outcome } from "../support/game";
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
