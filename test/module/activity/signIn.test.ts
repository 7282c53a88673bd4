import { expect, test } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { ActivityModule } from "@/module/activity/ActivityModule";
import type { ActEntranceView } from "@/module/activity/ActEntranceView";
import { WalletModule } from "@/module/wallet/WalletModule";
import { EActivityType_Activity_Enum as Act, GetCommonRewardR_Activity_S2C } from "@/proxy/proto/ActivityProto";
import { onScreen, until } from "../../support/client";
import { closeReward, expectSameHoldings, hasRedDot, startGame, waitAndTap } from "../../support/game";
import { tryTap } from "../../support/walk";

const data = (): { days: number; targeted: number[] } | undefined => ActivityModule.Ins.getData(Act.DailySignIn);

const game = startGame("demo", data);

test("a day brings its reward once; the next one the next", async () => {
  const diamonds = WalletModule.Ins.getCurrency(1);
  expect([data()!.days, hasRedDot(Act.DailySignIn)]).toEqual([1, true]);
  ActivityModule.Ins.openViewByCode(Act.DailySignIn);
  await waitAndTap("第2天");
  expect(game.notices).toEqual(["未满足条件"]);
  await waitAndTap("第1天");
  await closeReward();
  await until(() => data()!.targeted.length);
  expect(hasRedDot(Act.DailySignIn)).toBe(false);
  expect(WalletModule.Ins.getCurrency(1) - diamonds).toBe(30);
  await waitAndTap("第1天");
  game.server.world.skipTime();
  await until(() => data()!.days === 2 && hasRedDot(Act.DailySignIn));
  expect(UIMgr.Ins.getView<ActEntranceView>("ActEntranceView")!.curActCode).toBe(Act.DailySignIn);
});

test("a reward whose answer is lost counts once", async () => {
  ActivityModule.Ins.openViewByCode(Act.DailySignIn);
  await waitAndTap("第2天");
  game.server.world.faults.cut = { after: 0, times: 1, of: GetCommonRewardR_Activity_S2C };
  await until(() => tryTap("第1天"));
  await until(() => data()!.targeted.length);
  await closeReward();
  await waitAndTap("第1天");
  expect(game.notices.at(-1)).toBe("已领取");
  await expectSameHoldings(game.demo);
});

test("a month's ladder opens at the day that is due", async () => {
  const { Ins } = ActivityModule;
  const info = Ins.getInfo(Act.DailySignIn)!;
  Ins.updateInfo({ ...info, config: JSON.stringify(Array.from({ length: 30 }, () => info.config[0])) });
  Ins.setData(Act.DailySignIn, { days: 20, targeted: Array.from({ length: 19 }, (_, i) => i + 1) });
  Ins.openViewByCode(Act.DailySignIn);
  await until(() => tryTap("第20天"));
});

test("activities that settings put together share a place, with a tab each", async () => {
  const info = ActivityModule.Ins.getInfo(Act.DailySignIn)!;
  const [[type, code, num], ...others] = info.config;
  const codes = [Act.DailySignIn, Act.WholeLifeCard];
  const together = [type, code, num, null, null, codes];
  const run = (endDt: number): void =>
    ActivityModule.Ins.updateInfo({ ...info, config: JSON.stringify([together, ...others]), endDt });
  run(0);
  ActivityModule.Ins.openViewByCode(Act.WholeLifeCard);
  const window = (): ActEntranceView => UIMgr.Ins.getView<ActEntranceView>("ActEntranceView")!;
  const row = (): number[] => window().ui._list_topItems.dataProvider.map((look) => (look as { id: number }).id);
  await onScreen("ActEntranceView");
  expect([window().curActCode, row().includes(Act.WholeLifeCard)]).toEqual([Act.WholeLifeCard, false]);
  const hasTabs = (endDt: number): boolean => {
    run(endDt);
    return window().ui.tabBar.node.active;
  };
  expect([hasTabs(1), hasTabs(0)]).toEqual([false, true]);
  window().tabBarTapFunc(0);
  await until(() => tryTap("第2天"));
  // Once the first one is over, another stands for them.
  run(1);
  expect([window().curActCode, row().includes(Act.WholeLifeCard)]).toEqual([Act.WholeLifeCard, true]);
  // The one that lists them needn't come first.
  codes.reverse();
  expect(hasTabs(0)).toBe(true);
});
