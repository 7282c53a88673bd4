import { expect, test } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { ActivityModule } from "@/module/activity/ActivityModule";
import { HangUpModule } from "@/module/hangup/HangUpModule";
import type { CardData } from "@/rules/activity/card";
import { deliver, order } from "../../../server/orders";
import { until } from "../../support/client";
import { startGame, touch } from "../../support/game";

const [MONTH, MONTH_GOODS] = [9, 1000901];
const data = (): CardData => ActivityModule.Ins.getData(MONTH);
const game = startGame("demo", data);

test("a month card pays each day, lengthens the idle chest and spares the ads; another one adds its days", async () => {
  const { demo, server: { world } } = game;
  const { Ins } = ActivityModule;
  const hours = (): number => HangUpModule.Ins.hangupInfo!.hangUpLimit! / 3600;
  const [before, orders] = [hours(), [order(world, demo, MONTH_GOODS), order(world, demo, MONTH_GOODS)]];
  expect(Ins.hasMonthCardAD()).toBe(false);
  deliver(world, orders[0]!);
  await until(() => Ins.hasMonthCardAD() && hours() === before + 2);
  expect(() => order(world, demo, MONTH_GOODS)).toThrow("refused");

  Ins.openViewByCode(92);
  await touch("30天");
  // The first gift is everybody's.
  for (const isTaken of [() => Ins.getData(1092).isGift, () => data().giftDt]) {
    await touch("领 取");
    await until(() => isTaken() && UIMgr.Ins.isOpenAndShowed("CommonRewardView"));
    UIMgr.Ins.close("CommonRewardView", true);
  }
  world.skip();
  await until(() => !data().giftDt);
  await touch("29天");
  // What was ordered before still counts once it's paid.
  deliver(world, orders[1]!);
  await touch("59天");
  world.skip(58 * 86400);
  await until(() => Ins.haveMonthCard);
  world.skip();
  await until(() => !Ins.haveMonthCard);
});
