import { expect, test, vi } from "vitest";
import { AgentMgr } from "@/core/agent/AgentMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { isHomeBusy } from "@/module/common/homecoming";
import { HANDUP_BTN_GROUP_CONFIG } from "@/module/hangup/buttonGroups";
import { HangUpModule } from "@/module/hangup/HangUpModule";
import { BTN_ID, isUnlocked, MainBtnConfig, type MainBtnRow } from "@/module/main/MainBtnConfig";
import { page } from "@/platform/page";
import { skipGuides } from "../../server/families/loginGame";
import { logInAgain, settled, startGame } from "../support/game";

const game = startGame();

/** The buttons of the main screen. */
function shown(): [string, MainBtnRow][] {
  const ids = new Set(Object.values(HANDUP_BTN_GROUP_CONFIG.value).flat());
  return [...ids].flatMap((id) => {
    const row = MainBtnConfig.BTN_CONFIG[id];
    if (!row?.isOpenFunc()) return [];
    const isShown = row.isShowWhenModuleLock || !row.unlockModule || isUnlocked(row.unlockModule);
    return isShown ? [[BTN_ID[id] ?? `${id}`, row]] : [];
  });
}

test.each([[1, 12], [2, 13], [8, 30]])("day %i, stage %i: each button of the main screen opens something", async (day, stage) => {
  const player = Object.values(game.server.world.accounts[AgentMgr.Ins.account]!.players)[0]!;
  skipGuides(player);
  for (let i = 1; i < day; i++) game.server.world.skipTime();
  Object.assign(player.records.HangUpSystem!, { sectionId: stage, record: stage - 1, round: 1 });
  await logInAgain(() => HangUpModule.Ins.sectionId === stage);
  await settled();
  const home = UIMgr.Ins.shownNames;
  const open = vi.fn();
  page.use({ ...page.now, open });
  const dead: string[] = [];
  for (const [name, row] of shown()) {
    row.clickFunc();
    await settled();
    if (!isHomeBusy() && !open.mock.calls.length) dead.push(name);
    open.mockClear();
    for (const view of UIMgr.Ins.shownNames) if (!home.includes(view)) UIMgr.Ins.close(view, true);
  }
  expect([shown().length >= 4, dead]).toEqual([true, []]);
});
