import { expect, test, vi } from "vitest";
import { ItemLO, PropertyColorLO, WayLO } from "@/config/item";
import { SummonerFrameLO, SummonerTitleLO } from "@/config/summoner";
import { UnlockLO } from "@/config/system";
import { SecondAchievementTaskLO, TaskLO } from "@/config/task";
import { type ACTIVITY_ENTRANCE as Entrance, ACTIVITY_ENTRANCE_MODULE } from "@/core/constant/ClientEnum";
import { JumpMgr } from "@/core/manager/JumpMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { newUnlockResult, UnlockMgr } from "@/core/manager/UnlockMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import { ActivityModule } from "@/module/activity/ActivityModule";
import { WAYS } from "@/module/battle/view/BattleStrongWayItem";
import { CommonModule } from "@/module/common/CommonModule";
import { PveEntranceConfig } from "@/module/entrance/PveEntranceConfig";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { runs } from "../../data/activity/runs";
import { until } from "../support/client";
import { settled, startGame, waitAndTap } from "../support/game";
import { openScreen } from "../support/screens";

startGame("demo", () => runs.every(({ code }) => ActivityModule.Ins.getData(code)));

test("whatever a table or an activity names as the way somewhere leads there", () => {
  const faults: string[] = [];
  const check = (who: string, id: number): void => {
    const isToCome = !!UnlockLO.get(id)?.desc;
    const leads = JumpMgr.Ins.getModuleJumpConfig(id) ?? runs.some(({ code }) => id === 100000 + code);
    if (id && !leads && !isToCome) faults.push(`${who} leads to ${id}`);
  };
  const checkWays = (who: string, ways: readonly number[] | null): void => {
    for (const way of ways ?? []) if (way && !WayLO.get(way)) faults.push(`${who}: no way ${way}`);
  };
  for (const { code, moduleId } of WayLO.rows) check(`way ${code}`, moduleId);
  for (const { code, jumpModule } of [...TaskLO.rows, ...SecondAchievementTaskLO.rows]) check(`task ${code}`, jumpModule);
  for (const { id, moduleId, ways } of ItemLO.rows) {
    check(`item ${id}`, moduleId);
    checkWays(`item ${id}`, ways);
  }
  for (const { type, code, modules } of PropertyColorLO.rows) checkWays(`entity ${type} ${code}`, modules);
  for (const { code, jumpModule } of [...SummonerTitleLO.rows, ...SummonerFrameLO.rows]) checkWays(`title or frame ${code}`, [jumpModule]);
  for (const { moduleId, text } of WAYS) check(text, moduleId);
  for (const { code } of runs) {
    const { rows = [] } = ActivityModule.Ins.contextOf(code) ?? {};
    for (const { id, status, jumpId = status === Status.GO_RECHARGE ? Feature.Recharge : 0 } of rows) {
      check(`row ${id} of ${code}`, jumpId);
    }
  }
  expect(faults).toEqual([]);
});

test("no activity is listed before the button of its window", () => {
  const early = runs.filter(({ code, entrance }) => {
    const feature = ACTIVITY_ENTRANCE_MODULE[entrance as Entrance];
    return feature && UnlockMgr.Ins.stageOf(100000 + code) < UnlockMgr.Ins.stageOf(feature);
  });
  expect(early.map(({ code }) => code)).toEqual([]);
});

test("the way to a game mode leads out of what lies over its screen", async () => {
  const hidden: number[] = [];
  for (const mode of Object.keys(PveEntranceConfig.ENTRANCE_CONFIG).map(Number)) {
    CommonModule.Ins.jumpToMenu(Feature.Risk);
    await openScreen("ShopRefreshView", until);
    JumpMgr.Ins.jumpTo(mode);
    await settled();
    // A mode that is closed today says so, and leaves the player where he is.
    const hasOpened = UIMgr.Ins.getTopView(UILayerType.FullScreen)!.name !== "HangUpView";
    if (hasOpened && UIMgr.Ins.isOpen("ShopRefreshView")) hidden.push(mode);
  }
  expect(hidden).toEqual([]);
});

test("who closes the bag is back home, and can open it again", async () => {
  const screen = () => UIMgr.Ins.getTopView(UILayerType.FullScreen)!.name;
  await waitAndTap("背包", "btn_close");
  await until(() => screen() === "HangUpView");
  await waitAndTap("背包");
  expect(screen()).toBe("BagView");
});

test("a way that is still locked leaves everything as it is", async () => {
  await openScreen("ShopRefreshView", until);
  vi.spyOn(UnlockMgr.Ins, "checkPass").mockReturnValue({ ...newUnlockResult(), allow: false });
  const left = [Feature.Equip, Feature.Champion].filter((id) => JumpMgr.Ins.jumpTo(id) && !UIMgr.Ins.isOpenAndShowed("ShopRefreshView"));
  expect(left).toEqual([]);
});
