import { expect, test } from "vitest";
import { DailyFortressChapterLO } from "@/config/pve";
import { UIMgr } from "@/core/manager/UIMgr";
import { Outcome } from "@/extension/socket/SentRequest";
import { DailyFortressModule } from "@/module/daily_fortress/DailyFortressModule";
import { weekday } from "@/module/entrance/PveEntranceConfig";
import { DailyFortressProxy } from "@/proxy/proxy/DailyFortressProxy";
import { FORTRESS, isOpenOn, stagesOf } from "@/rules/fortress";
import { onScreen, until } from "../support/client";
import { closeReward, outcome, startGame, waitAndTap } from "../support/game";

const { Reply, Refused } = Outcome;
const fortress = () => DailyFortressModule.Ins;
const challenge = (code: number): Promise<Outcome> => outcome(DailyFortressProxy.Ins.ChallengeRequest({ code }));
const sweep = (code: number): Promise<Outcome> => outcome(DailyFortressProxy.Ins.SweepRequest({ code }));
const chapters = (isOpen: boolean) =>
  DailyFortressChapterLO.rows.filter((chapter) => isOpenOn(weekday(), chapter) === isOpen);

// 1 is Monday: on Sundays all of it is open.
startGame("demo", () => fortress().cTimes, undefined, 1);

test("a stage is won once in its turn, then swept while challenges last, and more can be bought", async () => {
  const stages = stagesOf(chapters(true)[0]!);
  const next = stages.findIndex((code) => !fortress().hasPassed(code));
  const [closed] = stagesOf(chapters(false)[0]!);
  expect([await challenge(stages[next + 1]!), await sweep(stages[next]!), await sweep(closed!)]).toEqual([Refused, Refused, Refused]);

  expect([await challenge(stages[next]!), fortress().hasPassed(stages[next]!)]).toEqual([Reply, true]);
  expect([await challenge(stages[next]!), fortress().cTimes]).toEqual([Refused, FORTRESS.free - 1]);
  while (fortress().cTimes) expect(await sweep(stages[next]!)).toBe(Reply);
  expect(await sweep(stages[next]!)).toBe(Refused);

  expect(await outcome(DailyFortressProxy.Ins.BuyTimesRequest({ num: FORTRESS.toBuy + 1 }))).toBe(Refused);
  expect(await outcome(DailyFortressProxy.Ins.BuyTimesRequest({ num: 1 }))).toBe(Reply);
  expect([fortress().cTimes, fortress().checkDailyFortress(), await sweep(stages[next]!)]).toEqual([1, false, Reply]);
});

test("a battle plays in the ruins; who has left them sees its reward alone", async () => {
  const stages = stagesOf(chapters(true)[0]!);
  const fight = async (): Promise<void> => void (await challenge(stages.find((code) => !fortress().hasPassed(code))!));
  await fight();
  await onScreen("CommonRewardView");
  expect(UIMgr.Ins.isOpen("BattleShellView")).toBe(false);
  await closeReward();
  fortress().jumpToDailyFortressView();
  await onScreen("DailyFortressMainView");
  await waitAndTap("布阵");
  await onScreen("HeroFormationView");
  UIMgr.Ins.close("HeroFormationView", true);
  await fight();
  await until(() => UIMgr.Ins.isOpen("BattleShellView"));
});
