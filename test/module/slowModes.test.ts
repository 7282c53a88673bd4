import { expect, test } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { BattleModule, BattleModuleEventType, IDLE_BATTLES } from "@/module/battle/BattleModule";
import { BattleMgr } from "@/module/battle/BattleMgr";
import type { CommonBuyTimesPanel } from "@/module/common/CommonBuyTimesPanel";
import { ChampionModule } from "@/module/champion/ChampionModule";
import { ChampionProxy } from "@/proxy/proxy/ChampionProxy";
import { onScreen, until } from "../support/client";
import { answered, diamonds, outcome, press, pressOn, startGame } from "../support/game";
import { openScreen } from "../support/screens";

const game = startGame("demo", () => ChampionModule.Ins.championInfo, undefined, 1);

/** What the panel says before the tap that buys. */
async function buyMore(): Promise<number> {
  let price = 0;
  await until(() => {
    price = UIMgr.Ins.getView<CommonBuyTimesPanel>("CommonBuyTimesPanel")!.ui.btn_buy.cost!.num!;
    press("CommonBuyTimesPanel", "btn_buy");
    return !UIMgr.Ins.isOpenAndShowed("CommonBuyTimesPanel");
  });
  return price;
}

test("more attempts cost what their panel says, though it was opened before the last ones had come", async () => {
  await openScreen("DailyFortressMainView", until);
  const before = diamonds();
  await pressOn("DailyFortressMainView", "btn_add");
  await onScreen("CommonBuyTimesPanel");
  game.server.world.faults.delay = 100;
  const first = await buyMore();
  press("DailyFortressMainView", "btn_add");
  await onScreen("CommonBuyTimesPanel");
  await answered();
  const second = await buyMore();
  await answered();
  expect(second).toBeGreaterThan(first);
  expect(before - diamonds()).toBe(first + second);
});
