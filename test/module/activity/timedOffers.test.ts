import { expect, test, vi } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { TimerManager } from "@/core/manager/TimerManager";
import { ActivityModule } from "@/module/activity/ActivityModule";
import type { TimedOffer } from "@/module/activity/timed/TimedOffer";
import { ActView334 } from "@/module/activity/timed/timedOffers";
import { RechargeMgr } from "@/module/recharge/RechargeMgr";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { CODES_PER_TYPE, GiftType, type PassGiftData, taskGift } from "@/rules/activity/timedOffers";
import { DAY } from "@/rules/serverZone";
import { goodsOf } from "../../../data/activity/running";
import { activityData } from "../../../server/activity/activities";
import { createOrder, deliver } from "../../../server/payment/orders";
import { onScreen, until } from "../../support/client";
import { startGame, trigger, waitAndTap } from "../../support/game";

const GIFT = Act.PassGift;
const [GOODS, TICKET] = [1033401, 30000102];
const data = (): PassGiftData | undefined => ActivityModule.Ins.getData(GIFT);
const game = startGame("demo", data);
const codeOf = (type: GiftType, step: number): number => CODES_PER_TYPE * type + step;
const tickets = (): number => game.demo.holdings.items[TICKET]!;
const view = (): TimedOffer => UIMgr.Ins.getView("ActView334")!;

test("every tenth stage sets off a gift, to be bought once; what was ordered in time comes even if it's paid late", async () => {
  const { demo, server: { world } } = game;
  const stage = codeOf(GiftType.PassGift, 40);
  expect(data()!.timeLimit[stage]!.endDt).toBeGreaterThan(world.now);
  const before = tickets();
  const late = createOrder(world, demo, GOODS, JSON.stringify({ code: stage }));
  ActivityModule.Ins.openViewByCode(GIFT, { giftCode: stage });
  await waitAndTap("30元", "确 定");
  await until(() => data()!.targeted.includes(stage));
  expect(tickets()).toBe(before + 5);
  expect(() => createOrder(world, demo, GOODS)).toThrow("refused");
  world.skipTime(DAY);
  deliver(world, late);
  expect(tickets()).toBe(before + 10);
});

test("a gift that has been bought makes way for the next one, and the last one closes the panel", async () => {
  const endDt = TimerManager.Ins.getServerTime() + 99;
  const [first, second] = [codeOf(GiftType.PassGift, 40), codeOf(GiftType.AbyssLabyrinthGift, 10)];
  const bring = (codes: number[], targeted: number[]): void => {
    const timeLimit = Object.fromEntries(codes.map((code) => [code, { endDt, giftType: Math.floor(code / CODES_PER_TYPE) }]));
    ActivityModule.Ins.setData(GIFT, { targeted, timeLimit });
  };
  bring([first], []);
  ActivityModule.Ins.openViewByCode(GIFT);
  await onScreen("ActView334");
  expect(view().ui.lb_tip.string).toBe("恭喜通过冒险第40关");
  bring([first, second], [first]);
  expect(view().ui.lb_tip.string).toBe("恭喜通过深渊迷宫第10层");
  // Elsewhere codes may tell nothing of the mode.
  ActivityModule.Ins.setData(GIFT, { targeted: [], timeLimit: { 7: { endDt, giftType: GiftType.AbyssLabyrinthGift } } });
  expect(view().ui.lb_name.string).toBe("深渊迷宫贺礼");
  bring([first, second], [first, second]);
  await until(() => !UIMgr.Ins.isOpen("ActView334"));
});

test("an offer that ends while it's looked at closes the panel", async () => {
  const stage = codeOf(GiftType.PassGift, 40);
  const drawOffer = vi.spyOn(ActView334.prototype as unknown as { drawOffer(): void }, "drawOffer");
  ActivityModule.Ins.setData(GIFT, {
    targeted: [], timeLimit: { [stage]: { giftType: GiftType.PassGift, endDt: TimerManager.Ins.getServerTime() + 600 } },
  });
  ActivityModule.Ins.openViewByCode(GIFT);
  await until(() => drawOffer.mock.calls.length);
  await game.passTime(600);
  await until(() => !UIMgr.Ins.isOpen("ActView334"));
  expect(drawOffer.mock.calls.length).toBeLessThan(9);
});

test("a tap just after an offer's end doesn't buy the next one", async () => {
  const now = TimerManager.Ins.getServerTime();
  const [first, second] = [codeOf(GiftType.PassGift, 40), codeOf(GiftType.AbyssLabyrinthGift, 10)];
  ActivityModule.Ins.setData(GIFT, {
    targeted: [],
    timeLimit: {
      [first]: { giftType: GiftType.PassGift, endDt: now + 60 },
      [second]: { giftType: GiftType.AbyssLabyrinthGift, endDt: now + 600 },
    },
  });
  const purchase = vi.spyOn(RechargeMgr.Ins, "purchase").mockReturnValue();
  ActivityModule.Ins.openViewByCode(GIFT, { giftCode: first });
  await onScreen("ActView334");
  await game.passTime(61);
  trigger(view().ui.buyBtn);
  expect(purchase).not.toHaveBeenCalled();
  await until(() => view().ui.lb_tip.string === "恭喜通过深渊迷宫第10层");
  trigger(view().ui.buyBtn);
  expect(purchase).toHaveBeenCalledOnce();
});

test("a tab shows its own gift, though the one before it has just ended", async () => {
  const now = TimerManager.Ins.getServerTime();
  const stages = [40, 50, 60].map((stage) => codeOf(GiftType.PassGift, stage));
  const timeLimit = Object.fromEntries(stages.map((code, i) => [code, { giftType: GiftType.PassGift, endDt: now + 60 + 600 * i }]));
  ActivityModule.Ins.setData(GIFT, { targeted: [], timeLimit });
  ActivityModule.Ins.openViewByCode(GIFT, { giftCode: stages[0] });
  await onScreen("ActView334");
  await game.passTime(61);
  trigger(view().ui.tabbar.node.children[1]);
  expect(view().ui.lb_tip.string).toBe("恭喜通过冒险第50关");
});

test("a task's gift that is paid for when its week is over is delivered", () => {
  const { demo, server: { world } } = game;
  activityData(taskGift, Act.CommonTaskGift, demo, world)!.giftL = [{ code: 1, st: world.now, dua: 99 }];
  const late = createOrder(world, demo, goodsOf(Act.CommonTaskGift, 1));
  const before = tickets();
  world.skipTime(7 * DAY);
  deliver(world, late);
  expect(tickets()).toBeGreaterThan(before);
});
