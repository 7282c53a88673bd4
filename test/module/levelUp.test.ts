import { expect, test } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import type { PlayerLevelUpPanel } from "@/module/player/PlayerLevelUpPanel";
import { PlayerModule } from "@/module/player/PlayerModule";
import { TestProxy } from "@/proxy/proxy/TestProxy";
import { until } from "../support/client";
import { bothHoldings } from "../support/holdings";
import { startGame } from "../support/game";

const game = startGame("demo");

test("new levels are celebrated once the player has seen what brought them, and their reward counts once", async () => {
  const { level } = PlayerModule.Ins.playerInfo!;
  TestProxy.Ins.addExpRequest({ code: 1, num: 10 ** 7 });
  await until(() => UIMgr.Ins.isOpenAndShowed("CommonRewardView"));
  await until(() => PlayerModule.Ins["levelUp"]);
  expect([PlayerModule.Ins.playerInfo!.level, UIMgr.Ins.isOpen("PlayerLevelUpPanel")]).toEqual([level, false]);
  UIMgr.Ins.close("CommonRewardView", true);
  await until(() => UIMgr.Ins.isOpenAndShowed("PlayerLevelUpPanel"));
  const { lb_oldLevel, lb_newLevel } = UIMgr.Ins.getView<PlayerLevelUpPanel>("PlayerLevelUpPanel")!.ui;
  expect([lb_oldLevel.string, lb_newLevel.string]).toEqual([String(level), String(PlayerModule.Ins.playerInfo!.level)]);
  const [client, held] = bothHoldings(game.demo);
  expect(client).toEqual(held);
});
