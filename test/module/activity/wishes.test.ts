import { expect, test } from "vitest";
import { TimerManager } from "@/core/manager/TimerManager";
import { UIMgr } from "@/core/manager/UIMgr";
import { GameLabel } from "@/extension/game/GameLabel";
import { Outcome } from "@/extension/socket/SentRequest";
import { ActivityModule } from "@/module/activity/ActivityModule";
import type { ItemBuyView } from "@/module/common/ItemBuyView";
import { DoCommonOperationR_Activity_S2C, EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { Operation, Payment, wishes, type WishesData } from "@/rules/activity/wishes";
import { settle } from "../../../server/settle";
import { onScreen, until } from "../../support/client";
import {
  closeReward, diamonds, expectSameHoldings, holdAnswers, outcome, startGame, trigger, triggerOn, waitAndTap, waitAndTrigger,
} from "../../support/game";

const TICKET = 50004001;
const CODE = Act.LiveRefreshShop;
const ready = (): boolean => !!ActivityModule.Ins.getData(CODE);
const game = startGame("demo", ready, ({ world }) => void settle(world.demo, [[3, TICKET, 59]]));
const data = (): WishesData => ActivityModule.Ins.getData(CODE) as WishesData;
const priceOf = (grid: number): number => {
  const row = ActivityModule.Ins.contextOf(CODE, wishes)!.rows.find(({ id }) => id === grid)!;
  return row.costs![0]![2];
};

async function openPage(): Promise<void> {
  ActivityModule.Ins.openViewByCode(CODE);
  await until(() => UIMgr.Ins.getView("ActEntranceView")?.getElm("bubble"));
}

/** Confirms a wish, and returns a function that delivers its answer. */
async function makeWish(): Promise<() => void> {
  await openPage();
  await waitAndTap("玩具");
  await onScreen("CommonTipsDialog");
  const letThrough = holdAnswers();
  triggerOn("CommonTipsDialog", "btn_confirm");
  return letThrough;
}

test("a bubble is bought once, also by who leaves as it bursts; a wish brings five others, for a ticket before diamonds", async () => {
  const page = () => UIMgr.Ins.getView("ActEntranceView")!;
  await openPage();
  const [before, price] = [diamonds(), priceOf(1)];
  trigger(page().getElm("bubble"));
  await waitAndTrigger("ItemBuyView", "btn_buy");
  await waitAndTap("确 定");
  await until(() => diamonds() === before - price);
  UIMgr.Ins.close("ActEntranceView", true);
  await expectSameHoldings(game.demo);
  expect(data().buyRecords.map(({ num }) => num)).toEqual([1, 0, 0, 0, 0]);
  expect(data().records.at(-1)!.name).toBe(game.demo.name);

  ActivityModule.Ins.openViewByCode(CODE);
  await until(() => page()?.getElm("price"));
  expect(page().getElm("price")!.getComponent(GameLabel)!.string).toBe("5");
  for (const [name, wish, cost] of [["玩具", 3, 0], ["宝藏", 4, 5]] as const) {
    const held = diamonds();
    await waitAndTap(name, "确 定");
    await until(() => game.notices.filter((notice) => notice === "祈愿成功").length === wish - 2);
    expect([data().refreshId, held - diamonds(), game.demo.holdings.items[TICKET] ?? 0]).toEqual([wish, cost, 0]);
    expect(data().buyRecords.map(({ grid, num }) => [grid, num])).toEqual([1, 2, 3, 4, 5].map((grid) => [grid, 0]));
  }
});

test("a bubble that is opened again before it has burst counts that it was bought", async () => {
  const bubble = () => UIMgr.Ins.getView("ActEntranceView")!.getElm("bubble");
  await openPage();
  trigger(bubble());
  await waitAndTrigger("ItemBuyView", "btn_buy");
  await onScreen("CommonTipsDialog");
  const letThrough = holdAnswers();
  triggerOn("CommonTipsDialog", "btn_confirm");
  trigger(bubble());
  await onScreen("ItemBuyView");
  const remaining = (): number => UIMgr.Ins.getView<ItemBuyView>("ItemBuyView")!["remaining"];
  const before = remaining();
  letThrough();
  await until(() => data().buyRecords[0]!.num === 1);
  expect(remaining()).toBe(before - 1);
});

test("another bubble can be bought before the last purchase is answered", async () => {
  await openPage();
  const letThrough = holdAnswers();
  for (const bubble of UIMgr.Ins.getView("ActEntranceView")!.root.find("goods")!.children.slice(0, 2)) {
    trigger(bubble);
    await waitAndTrigger("ItemBuyView", "btn_buy");
    await waitAndTrigger("CommonTipsDialog", "btn_confirm");
  }
  letThrough();
  await closeReward();
  await closeReward();
  expect(data().buyRecords.map(({ num }) => num)).toEqual([1, 1, 0, 0, 0]);
  await expectSameHoldings(game.demo);
});

test.each([["ItemBuyView"], ["CommonTipsDialog"]])("a wish ends the question whether to buy what it replaces: %s", async (question) => {
  const letThrough = await makeWish();
  triggerOn("ActEntranceView", "bubble");
  if (question === "CommonTipsDialog") await waitAndTrigger("ItemBuyView", "btn_buy");
  await onScreen(question);
  letThrough();
  await until(() => !UIMgr.Ins.isOpen(question));
});

test("who buys while a wish is under way gets nothing that it brings", async () => {
  const letThrough = await makeWish();
  triggerOn("ActEntranceView", "bubble");
  await waitAndTrigger("ItemBuyView", "btn_buy");
  await waitAndTrigger("CommonTipsDialog", "btn_confirm");
  letThrough();
  await until(() => game.notices.includes("祈愿成功"));
  expect(data().buyRecords.map(({ num }) => num)).toEqual([0, 0, 0, 0, 0]);
});

test("what asks for a purchase or a wish closes with the event, which is told once", async () => {
  const info = ActivityModule.Ins.getInfo(CODE)!;
  const asks = (): boolean => ["ItemBuyView", "CommonTipsDialog"].some((name) => UIMgr.Ins.isOpenAndShowed(name));
  const end = (endDt = info.endDt): void => ActivityModule.Ins.updateInfo({ ...info, config: JSON.stringify(info.config), endDt });
  for (const [i, open] of [() => triggerOn("ActEntranceView", "bubble"), () => waitAndTap("玩具")].entries()) {
    await openPage();
    await open();
    await until(asks);
    end(TimerManager.Ins.getServerTime());
    await until(() => !asks());
    await until(() => game.notices.length > i);
    expect(game.notices).toEqual(Array(i + 1).fill("活动已结束"));
    end();
  }
});

test("a purchase whose answer is lost counts once, and the page goes on", async () => {
  const { demo, server: { world } } = game;
  const bought = (): number => data().buyRecords.reduce((sum, { num = 0 }) => sum + num, 0);
  const isSame = (): boolean => diamonds() === demo.holdings.money[1];
  await openPage();
  const [before, price] = [diamonds(), priceOf(1)];
  triggerOn("ActEntranceView", "bubble");
  await waitAndTrigger("ItemBuyView", "btn_buy");
  world.faults.cut = { after: 0, times: 1, of: DoCommonOperationR_Activity_S2C };
  await waitAndTap("确 定");
  await until(() => (UIMgr.Ins.close("CommonRewardView", true), bought() === 1 && isSame()));
  expect(diamonds()).toBe(before - price);

  await waitAndTap("玩具", "确 定");
  await until(() => game.notices.includes("祈愿成功"));
  expect(bought()).toBe(0);
});

test.each([
  ["a wish that nobody offers", { oper: Operation.Wish, refreshId: 9, costType: Payment.Cost }],
  ["a ticket that isn't held", { oper: Operation.Wish, refreshId: 1, costType: Payment.Voucher }],
  ["more than the limit", { oper: Operation.Buy, grid: 1, num: 9 }],
  ["a grid that isn't there", { oper: Operation.Buy, grid: 6 }],
])("%s is refused, and changes nothing", async (_name, args) => {
  settle(game.demo, [[3, TICKET, game.demo.holdings.items[TICKET] ?? 0] as const].filter(([, , num]) => num));
  const before = structuredClone(data().buyRecords);
  expect(await outcome(ActivityModule.Ins.doCommonOperation({ code: CODE, jsonArgs: JSON.stringify(args) }))).toBe(Outcome.Refused);
  expect(data().buyRecords).toEqual(before);
});
