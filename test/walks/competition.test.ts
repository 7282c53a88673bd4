import { expect, test } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { ChampionModule } from "@/module/champion/ChampionModule";
import { SeasonArenaModule } from "@/module/season_arena/SeasonArenaModule";
import { startGame, waitAndTap } from "../support/game";
import { step } from "../support/scene";

const [tower, arena] = [() => ChampionModule.Ins, () => SeasonArenaModule.Ins];
const game = startGame("demo", () => tower().championInfo && arena().chalList.length);

test("a Wednesday of duels: a rival and his team, the fight seen again, and up the tower of glory", async () => {
  game.server.world.skipToWeekday(3);
  await waitAndTap("副本", "竞技赛");
  const { points } = arena();
  await waitAndTap("挑 战", "btn_challenge", "btn_skip", "点击空白区域关闭");
  expect(arena().points).not.toBe(points);
  await waitAndTap("对战记录", "回 放", "btn_skip", "点击空白区域关闭", "btn_close", "btn_close");

  await waitAndTap("荣耀之塔", "rewardBox", "点击空白区域关闭");
  step(5);
  await waitAndTap("挑 战", "btn_challenge", "btn_skip");
  for (let floor = 12; floor < 15; floor++) {
    expect(tower().floor).toBe(floor);
    await waitAndTap("nextBattleBtn", "btn_skip");
  }
  await waitAndTap("点击空白区域关闭");
  expect([tower().floor, UIMgr.Ins.isOpen("BattleShellView")]).toEqual([15, false]);
});
