import { expect, test, vi } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { ActivityModule } from "@/module/activity/ActivityModule";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { moneyBox } from "@/rules/activity/moneyBox";
import { daily } from "../../../data/task/tasks";
import { activityData } from "../../../server/activity/activities";
import { countDeed } from "../../../server/deeds";
import { createOrder, deliver } from "../../../server/payment/orders";
import { onScreen, until } from "../../support/client";
import { logInAgain, startGame } from "../../support/game";
import { tryTap } from "../../support/walk";

const [GOODS, TICKET] = [1041501, 30000102];
const data = (): { index: number; exp: number; canreceive: boolean } | undefined => ActivityModule.Ins.getData(Act.MoneyBox);
const game = startGame("demo", data);
const tickets = (): number => game.demo.holdings.items[TICKET]!;

test("the box fills up to its rim, and pays once however it's left; an order too many brings its content at once", async () => {
  const { demo, server: { world } } = game;
  expect(() => createOrder(world, demo, GOODS)).toThrow("refused");
  const play = (): void => {
    for (const { subType } of daily) if (subType !== When.LoginDay) countDeed({ player: demo, world }, subType, 99);
  };
  play();
  await logInAgain(() => data()?.exp === 100);
  const orders = [createOrder(world, demo, GOODS), createOrder(world, demo, GOODS)];
  const before = tickets();
  deliver(world, orders[0]!);
  await until(() => data()!.canreceive);
  expect(tickets()).toBe(before);

  ActivityModule.Ins.openViewByCode(Act.MoneyBox);
  const notify = vi.spyOn(PopMgr.Ins, "show");
  await until(() => tryTap("领取"));
  // A second tap, while the pig breaks.
  await until(() => data()!.index === 2 && tryTap("领取"));
  expect(notify).not.toHaveBeenCalled();
  UIMgr.Ins.close("ActView415", true);
  await onScreen("CommonRewardView");
  expect([tickets() - before, data()!.index, data()!.exp]).toEqual([3, 2, 0]);
  deliver(world, orders[1]!);
  expect([tickets() - before, data()!.canreceive]).toEqual([6, false]);

  // The next one fills by another day's tasks.
  play();
  expect(activityData(moneyBox, Act.MoneyBox, demo, world)!.exp).toBe(0);
  world.skipTime();
  play();
  expect(activityData(moneyBox, Act.MoneyBox, demo, world)!.exp).toBeGreaterThan(0);
});
