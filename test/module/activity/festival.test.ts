import { expect, test, vi } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { ACTIVITY_ENTRANCE as Entrance } from "@/core/constant/ClientEnum";
import type { ActEntranceView } from "@/module/activity/ActEntranceView";
import type { ActView28 } from "@/module/activity/exchange/ActView28";
import type { HeldReward } from "@/module/activity/HeldReward";
import { ActivityModule } from "@/module/activity/ActivityModule";
import { NoticeMgr } from "@/module/notice/NoticeMgr";
import { openScreen } from "@/module/common/openScreen";
import { BagModule } from "@/module/bag/BagModule";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import type { ExchangeData } from "@/rules/activity/exchange";
import type { TaskData } from "@/rules/activity/tasks";
import { countDeed } from "../../../server/deeds";
import { settle } from "../../../server/settle";
import { onScreen, until } from "../../support/client";
import { closeReward, diamonds, hasRedDot, startGame, waitAndTap } from "../../support/game";
import { tryTap } from "../../support/walk";

const [TASKS, SHOP] = [Act.DailyCommonTask2, Act.FestivalExchangeShop];
const [TICKET, COIN, SAUSAGE, BOX] = [50004001, 50002801, 30000201, 30000303];
/** The rows of the gift, and of the sausages, which cost seven coins. */
const [GIFT, SAUSAGES] = [1, 5];
const taken = (): number => (ActivityModule.Ins.getData(TASKS) as TaskData).tasks.filter(({ targeted }) => targeted).length;
const times = (): number[] => (ActivityModule.Ins.getData(SHOP) as ExchangeData).targeted.map((one) => one.times);
const held = (code: number): number => BagModule.Ins.getItemNumByID(code);

const game = startGame(
  "demo", () => ActivityModule.Ins.getData(SHOP), ({ world }) => void settle(world.demo, [], [[Entity.EEntityTypeItem, COIN, 10]]),
);

test("tasks pay tickets; the exchange takes coins until they run out", async () => {
  const tickets = held(TICKET);
  countDeed({ player: game.demo, world: game.server.world }, When.TouchGoldHand);
  await until(() => hasRedDot(TASKS));
  ActivityModule.Ins.openViewByCode(TASKS);
  await waitAndTap("领 取");
  await closeReward();
  await until(() => taken() === 1);
  expect([held(TICKET) - tickets, held(COIN), hasRedDot(TASKS)]).toEqual([6, 10, false]);

  await openShop();
  await waitAndTap("领 取");
  await closeReward();
  await until(() => times().length);
  // What can only be bought has been seen.
  expect(hasRedDot(SHOP)).toBe(false);
  ActivityModule.Ins.doCommonOperation({ code: SHOP, jsonArgs: JSON.stringify({ id: SAUSAGES, num: 1 }) });
  await closeReward();
  await until(() => times().length === 2);
  expect([held(COIN), hasRedDot(SHOP)]).toEqual([3, false]);
});

test("goods that are used up stay listed, and say so", async () => {
  const targeted = ActivityModule.Ins.contextOf(SHOP)!.rows.map(({ id }) => ({ code: id, times: 99 }));
  ActivityModule.Ins.setData(SHOP, { targeted });
  await openShop();
  await waitAndTap("已领取");
  expect(game.notices).toEqual(["该商品已无兑换次数"]);
});

test("who has taken all tasks of the week takes its prize, once, and sees how far that is", async () => {
  const boxes = held(BOX);
  ActivityModule.Ins.openViewByCode(TASKS);
  await waitAndTap("还差12项");
  for (const when of [When.ReceiveHangUpRewardTimes, When.HighGashaponTimes, When.ShopBuyTimes, When.TouchGoldHand]) {
    countDeed({ player: game.demo, world: game.server.world }, when, 20);
  }
  for (let all = 1; all <= 12; all++) {
    await waitAndTap("领 取");
    await closeReward();
    await until(() => taken() === all);
  }
  await waitAndTap("领 取");
  await closeReward();
  expect([held(BOX) - boxes, hasRedDot(TASKS)]).toEqual([6, false]);
});

async function openShop(): Promise<ActView28> {
  ActivityModule.Ins.openViewByCode(SHOP);
  await onScreen("ActView28");
  return UIMgr.Ins.getView<ActView28>("ActView28")!;
}

test("a page shows what it has asked for in its own time, and all of a course together", async () => {
  settle(game.demo, [], [[Entity.EEntityTypeItem, COIN, 20]]);
  const page = await openShop();
  const before = held(SAUSAGE);
  const known: number[] = [];
  let last: HeldReward | undefined;
  page.operate({ id: SAUSAGES }, (reward) => {
    known.push((reward.info as ExchangeData).targeted.length, page.data.targeted.length);
    reward.operate({ id: SAUSAGES }, (both) => (last = both));
  });
  await until(() => last);
  // The new data are there before the page gets them, and until it has shown the reward no tap pays.
  const ask = vi.spyOn(ActivityModule.Ins, "doCommonOperation");
  page.operate({ id: GIFT });
  expect([known, ask.mock.calls, held(SAUSAGE)]).toEqual([[1, 0], [], before]);
  let closed = 0;
  last!.show({ onClosed: () => closed++ });
  await closeReward();
  expect([closed, held(SAUSAGE)]).toEqual([1, before + 2]);
});

test.each<[how: string, end: (reward: HeldReward) => void]>([
  ["the player leaves the page", () => UIMgr.Ins.close("ActView28", true)],
  ["the course is refused", (reward) => reward.operate({ id: SAUSAGES, num: 9 }, () => {})],
])("what a page has kept to itself shows when %s", async (_how, end) => {
  const page = await openShop();
  const before = diamonds();
  page.operate({ id: GIFT }, end);
  await closeReward();
  expect(diamonds()).toBe(before + 15);
});

test("a window's row begins with the week's tasks, then with what waits; a panel that is left alone has the window to itself", async () => {
  const { Ins } = ActivityModule;
  openScreen("ActEntranceView", { entrance: Entrance.COMMON2 });
  await onScreen("ActEntranceView");
  let window = UIMgr.Ins.getView<ActEntranceView>("ActEntranceView")!;
  const shown = (): number[] => (window.ui._list_topItems.dataProvider as { id: number }[]).map(({ id }) => id);
  const row = shown();
  const [first, ...others] = row;
  expect(others.map(hasRedDot)).toEqual(others.map(hasRedDot).sort((a, b) => Number(b) - Number(a)));
  expect([first, hasRedDot(others[0]!), window.curActCode, window.ui.gp_list.active]).toEqual([TASKS, true, others[0], true]);
  // Once the player has seen it today, nothing changes places.
  UIMgr.Ins.close("ActEntranceView", true);
  const dots = vi.spyOn(NoticeMgr.Ins, "isNoticeShow").mockReturnValue(false);
  openScreen("ActEntranceView", { entrance: Entrance.COMMON2 });
  await onScreen("ActEntranceView");
  window = UIMgr.Ins.getView<ActEntranceView>("ActEntranceView")!;
  expect(shown()).toEqual(row);
  dots.mockRestore();
  for (const id of row) if (id !== SHOP) Ins.updateInfo({ ...Ins.getInfo(id), config: "", endDt: 1 });
  await until(() => window.curActCode === SHOP && tryTap("骨头集市"));
  expect([window.ui.gp_list.active, UIMgr.Ins.isOpen("ActView28")]).toEqual([false, false]);
});
