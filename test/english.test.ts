import { expect, test } from "vitest";
import { HeroLO } from "@/config/hero";
import { NameLO } from "@/config/player";
import { UIMgr } from "@/core/manager/UIMgr";
import { Stage } from "@/engine/Stage";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { recordText } from "@/module/friendPet/dishRecords";
import { randomName } from "@/module/player/ChangeRoleNamePanel";
import { PlayerModule } from "@/module/player/PlayerModule";
import { EBattleResult_Battle_Enum as Result } from "@/proxy/proto/BattleProto";
import { startServer } from "../server";
import { startClient, until } from "./support/client";
import { enterGame } from "./support/screens";

test("an English player reads English, from the login screen that stands while the server is away", async () => {
  const server = await startServer();
  const shown = new Set<string>();
  const reads = (text: string): Promise<void> =>
    until(() => {
      const labels = (UIMgr.Ins.getView("SplashScreenView")?.root ?? Stage.Ins.scene)?.getComponentsInChildren(GameLabel) ?? [];
      for (const { string, node } of labels) if (node.activeInHierarchy) shown.add(string);
      return shown.has(text);
    });
  try {
    server.agent.zone = "SEA";
    server.world.faults.cut = { after: 0, times: Infinity };
    startClient(server);
    await reads("Can't reach the server; still trying");
    await reads("Play in moderation");
    expect([...shown].filter((text) => /\p{Script=Han}/u.test(text))).toEqual([]);
    server.world.faults.cut = undefined;
    await enterGame(until);
    expect([HeroLO.get(41000001)!.name, i18n("正在登录账号")]).toEqual(["Shiba Ninja", "Logging in"]);
    expect(randomName()).toMatch(/^[A-Z][a-z]+[A-Z][A-Za-z]+$/);
    const longest = (column: "adjective" | "noun"): number => Math.max(...NameLO.rows.map((row) => i18n(row[column]).length));
    expect(longest("adjective") + longest("noun")).toBeLessThanOrEqual(14);
    const [own, other] = [{ playerId: PlayerModule.Ins.playerId }, { playerId: 1, name: "Bob" }];
    const fights = [Result.EBattleResultWin, Result.EBattleResultLose].flatMap((result) => [
      recordText({ cBaseInfo: own, bBaseInfo: other, level: 1, result }, { isRich: false }),
      recordText({ cBaseInfo: other, bBaseInfo: own, level: 1, result }, { isRich: false }),
    ]);
    expect(fights.filter((text) => /^you\b|\byou (has|is)\b/.test(text))).toEqual([]);
    expect(server.world.residents.filter(({ name }) => /\p{Script=Han}/u.test(name))).toEqual([]);
  } finally {
    await server.close();
  }
});
