import { expect, test, vi } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { Occasions } from "@/module/common/Occasions";
import { TournamentModule } from "@/module/Tournament/TournamentModule";
import { onScreen, until } from "../support/client";
import { startGame, touch } from "../support/game";

const TUESDAY = 2;
startGame("demo", undefined, undefined, TUESDAY);
const isOffered = (): boolean => UIMgr.Ins.isOpen("TournamentPopView");

test("who hasn't enrolled is invited to the race, but not on a day on which they have had enough", async () => {
  Occasions.Ins.offer = Occasions.prototype.offer;
  const unlock = UnlockMgr.Ins;
  vi.spyOn(unlock, "checkPass").mockReturnValue({ ...unlock.checkPass(0), allow: true });
  const race = TournamentModule.Ins;
  const offer = (): boolean => (race.OpenPopView(), isOffered());
  race.info = { hadEnrolled: true };
  expect(offer()).toBe(false);
  race.info = undefined;
  expect(offer()).toBe(true);
  await onScreen("TournamentPopView");
  await touch("今日不再提示", "前往参与");
  await until(() => !isOffered());
  expect(offer()).toBe(false);
});
