import { expect, test, vi } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { Occasions } from "@/module/common/Occasions";
import { TournamentModule } from "@/module/Tournament/TournamentModule";
import { until } from "../support/client";
import { startGame, touch } from "../support/game";
import { openScreen } from "../support/screens";

const TUESDAY = 2;
startGame("demo", undefined, undefined, TUESDAY);

test("who hasn't enrolled is invited to the race, but not on a day on which they have had enough", async () => {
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
  expect(isOffered()).toBe(true);
  await openScreen("TournamentPopView", until);
  await touch("今日不再提示", "前往参与");
  await until(() => !UIMgr.Ins.isOpen("TournamentPopView"));
  expect(isOffered()).toBe(false);
});
