import { expect, test } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { ActivityModule } from "@/module/activity/ActivityModule";
import { BagModule } from "@/module/bag/BagModule";
import type { Row } from "@/rules/activity";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { type Mail, mailbox } from "../../../server/mails";
import { createOrder, deliver } from "../../../server/payment/orders";
import { onScreen, until } from "../../support/client";
import { closeReward, holdAnswers, startGame, triggerOn, waitAndTap } from "../../support/game";
import { tryTap } from "../../support/walk";

const [SPECIALS, TRADES] = [366, 89];
const rows = (code: number): Row[] => ActivityModule.Ins.contextOf(code)!.rows;
const statusOf = (id: number): Status => rows(SPECIALS).find((row) => row.id === id)!.status;
const [TICKET, SAUSAGE, FINE_TICKET] = [30000101, 30000201, 30000102];
const ready = (): boolean => [SPECIALS, TRADES].every((code) => ActivityModule.Ins.getData(code));
const game = startGame("demo", ready, ({ world }) => {
  Object.assign(world.demo.holdings.items, { [TICKET]: 67, [SAUSAGE]: 100 });
});

test("one of the day's deals brings the others along, by letter if need be; what was ordered before comes all the same", async () => {
  const { demo, server: { world } } = game;
  const [all, single] = [1036601, 1036602].map((goods) => createOrder(world, demo, goods));
  expect([101, 102, 103, 104].map(statusOf)).toEqual(Array(4).fill(Status.CANBUY));
  ActivityModule.Ins.openViewByCode(SPECIALS);
  await waitAndTap("12元");
  await onScreen("CommonTipsDialog");
  deliver(world, all!);
  // Nobody is asked any more whether to pay for what has become free.
  await until(() => statusOf(101) === Status.RECEIVED && !UIMgr.Ins.isOpen("CommonTipsDialog"));
  await closeReward();
  expect([102, 103, 104].map(statusOf)).toEqual(Array(3).fill(Status.AVAILABLE));
  await waitAndTap("领 取");
  await closeReward();
  await until(() => statusOf(102) === Status.RECEIVED);
  expect(deliver(world, single!)).toBe(true);
  const letters = (): Mail[] => mailbox(demo).mails.filter(({ theme }) => theme === "每日特惠");
  const left = rows(SPECIALS).slice(-2).flatMap(({ rewards }) => rewards);
  for (let day = 0; day < 2; day++) world.skipTime();
  expect(letters().map(({ attachs }) => JSON.parse(attachs) as unknown)).toEqual([left]);
});

test("as many are exchanged at once as all prices allow, and no more", async () => {
  const held = (code: number): number => BagModule.Ins.getItemNumByID(code);
  const before = held(FINE_TICKET);
  ActivityModule.Ins.openViewByCode(TRADES);
  await waitAndTap("兑 换");
  await onScreen("Actview88UseView");
  await waitAndTap("maxBtn", "兑换3次");
  await closeReward();
  expect([held(FINE_TICKET) - before, held(TICKET), held(SAUSAGE)]).toEqual([3, 7, 76]);
});

test("no more is offered while an exchange is on its way, which leaves less", async () => {
  ActivityModule.Ins.openViewByCode(TRADES);
  await waitAndTap("兑 换");
  await onScreen("Actview88UseView");
  const letThrough = holdAnswers();
  triggerOn("Actview88UseView", "btn_buy");
  await until(() => !UIMgr.Ins.isOpen("Actview88UseView"));
  await until(() => tryTap("兑 换"));
  expect(UIMgr.Ins.isOpen("Actview88UseView")).toBe(false);
  letThrough();
  await closeReward();
  await waitAndTap("兑 换");
  await onScreen("Actview88UseView");
});

test("a toy is looked at, then exchanged", async () => {
  const [TOYS, YOYO] = [122, 60000401];
  await until(() => ActivityModule.Ins.getData(TOYS));
  ActivityModule.Ins.openViewByCode(TOYS);
  await waitAndTap("兑 换");
  await onScreen("ToyDetailView");
  await waitAndTap("btn_buy", "兑换1次");
  await closeReward();
  expect(game.demo.holdings.toys!.some(({ code }) => code === YOYO)).toBe(true);
  expect(ActivityModule.Ins.getData(TOYS).targeted).toEqual([{ code: 2, times: 1 }]);
});

test("a fresh pack is bought with one tap", async () => {
  const FRESH = 369;
  await until(() => ActivityModule.Ins.getData(FRESH));
  ActivityModule.Ins.openViewByCode(FRESH);
  await waitAndTap("x70");
  await closeReward();
  expect(ActivityModule.Ins.getData(FRESH).giftMap).toEqual([{ id: 3, num: 1 }]);
});
