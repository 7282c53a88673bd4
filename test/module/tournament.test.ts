import { expect, test, vi } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { TimerManager } from "@/core/manager/TimerManager";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { Occasions } from "@/module/common/Occasions";
import { TournamentModule, TournamentModuleEventType } from "@/module/Tournament/TournamentModule";
import { DAY } from "@/rules/serverZone";
import { until } from "../support/client";
import { startGame, waitAndTap } from "../support/game";
import { openScreen } from "../support/screens";

const TUESDAY = 2;
const game = startGame("demo", undefined, undefined, TUESDAY);

test("who hasn't enrolled is invited to the race once a day, but not on one on which they have had enough", async () => {
  const unlock = UnlockMgr.Ins;
  vi.spyOn(unlock, "checkPass").mockReturnValue({ ...unlock.checkPass(0), allow: true });
  const race = TournamentModule.Ins;
  const isOffered = (): boolean => {
    let isIt = false;
    Occasions.Ins.offer = (_view, isDue) => void (isIt = isDue());
    race.OpenPopView();
    return isIt;
  };
  race.info = { hadEnrolled: true };
  expect(isOffered()).toBe(false);
  race.info = undefined;
  expect([isOffered(), isOffered()]).toEqual([true, false]);
  await game.passTime(DAY);
  await openScreen("TournamentPopView", until);
  await waitAndTap("今日不再提示", "前往参与");
  await until(() => !UIMgr.Ins.isOpen("TournamentPopView"));
  expect(isOffered()).toBe(false);
});

test("an encounter's buff is told of with the battle that brings it, not with a defeat before", () => {
  const race = TournamentModule.Ins;
  const told: number[] = [];
  race.addListener(TournamentModuleEventType.showBuffTip, () => void told.push(race.Buffpedid));
  const endDt = TimerManager.Ins.getServerTime() + 600;
  // One that brings none doesn't silence the next.
  race.updatebuffInfos([], { curId: 4 });
  for (const buffs of [[], [], [{ id: 2, endDt }], [{ id: 2, endDt }]]) race.updatebuffInfos(buffs, { curId: 2 });
  expect(told).toEqual([2]);
});
