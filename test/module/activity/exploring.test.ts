import { expect, test } from "vitest";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { UIMgr } from "@/core/manager/UIMgr";
import type { Node } from "@/engine/Node";
import { GameLabel } from "@/extension/game/GameLabel";
import { Outcome } from "@/extension/socket/SentRequest";
import type { ActEntranceView } from "@/module/activity/ActEntranceView";
import { ActivityModule } from "@/module/activity/ActivityModule";
import { ActView348ItemComp } from "@/module/activity/map/ActView348ItemComp";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { cellBeside, exploring, type ExploringData, type MapCell, rowAt } from "@/rules/activity/exploring";
import { CHAPTERS, LAYERS } from "../../../data/activity/chapters";
import type { GameServer } from "../../../server";
import { activityData } from "../../../server/activity/activities";
import { changeHoldings } from "../../../server/Player";
import { settle } from "../../../server/settle";
import { until } from "../../support/client";
import { closeReward, expectSameHoldings, logInAgain, omitInfo, outcome, settled, startGame, waitAndTap } from "../../support/game";
import { tap } from "../../support/scene";

const [CODE, TICKET, COIN, SAUSAGE] = [Act.NewMagpie, 50004001, 50002801, 30000201];
const [BOX, COINS, SHOP, LUCK] = [1, 2, 10, 5];
const bringCoins = ({ world }: GameServer): void => void settle(world.demo, [], [[3, COIN, 50]]);
const game = startGame("demo", () => ActivityModule.Ins.getData(CODE), bringCoins);
const own = (): ExploringData => activityData(exploring, CODE, game.demo, game.server.world)!;
const data = (): ExploringData => ActivityModule.Ins.getData(CODE);
const held = (item: number): number => game.demo.holdings.items[item] ?? 0;
const ask = (args: object): Promise<Outcome> =>
  outcome(ActivityModule.Ins.doCommonOperation({ code: CODE, jsonArgs: JSON.stringify(args) }));
const part = (name: string): Node => UIMgr.Ins.getView("ActEntranceView")!.getElm(name)!;
const ahead = (event: number): MapCell[] => [1, 2, 3, 4, 5].map((id) => [id, event]);

/** Taps the place so many columns to the right in the next row, until the player has gone there. */
async function go(column: number): Promise<void> {
  const { steps } = data();
  await until(() => {
    const cells = part("cells")?.getComponentsInChildren(ActView348ItemComp) ?? [];
    const there = cells.find(({ data: place }) => place.row === 1 && place.column === column);
    if (there && data().steps === steps) tap(there.node);
    return data().steps! > steps!;
  });
}

test("a layer's ends meet, and the rows behind are told from those of the last end", () => {
  const cells = ahead(BOX);
  expect([cellBeside(cells, 5, 1), cellBeside(cells, 1, -1), cellBeside(cells, 3, 4), cellBeside([], 1, 0)]).toEqual([
    cells[0], cells[4], cells[0], undefined,
  ]);
  const [here, below, far] = [[[1, 1]], [[2, 1]], [[3, 1]]] as const;
  const on = { ...exploring.initialData, chapter: 1, layer: 2, grid: 1, curLayer: here, preLayer1: below, preLayer2: far };
  expect([0, -1, -2, 1, 2].map((row) => rowAt(on, row, false))).toEqual([here, below, far, [], []]);
  const over = { ...exploring.initialData, chapter: 3, layer: 10, grid: 1, preLayer4: here, preLayer3: below, preLayer1: far };
  expect([0, -1, -3].map((row) => rowAt(over, row, true))).toEqual([here, below, far]);
});

test("one walks to a shop, buys there, and finishes the chapter", async () => {
  Object.assign(own(), { layer: 7, curLayer: ahead(BOX), grid: 1, nextLayer: ahead(SHOP), discount: 20 });
  ActivityModule.Ins.setData(CODE, own());
  ActivityModule.Ins.openViewByCode(CODE);
  omitInfo();
  const [tickets, coins, sausages] = [TICKET, COIN, SAUSAGE].map(held);
  await go(-1);
  expect([data().grid, tickets! - held(TICKET)]).toEqual([5, 1]);
  await until(() => UIMgr.Ins.isOpenAndShowed("ActView348ShopView"));
  const labels = ["lb_title", "lb_cost_num", "discount_tip_lb"].map((name) => UIMgr.Ins.getView("ActView348ShopView")!.getElm(name)!);
  expect(labels.map((label) => label.getComponent(GameLabel)!.string)).toEqual(["迎 春 商 店", String(coins), "8折"]);
  await waitAndTap("兑 换", "兑换1次");
  await until(() => held(SAUSAGE) > sausages!);
  expect(coins! - held(COIN)).toBe(4);
  await closeReward();
  UIMgr.Ins.close("Actview88UseView", true);
  Object.assign(own(), { nextLayer: ahead(BOX), shop: {} });
  ActivityModule.Ins.setData(CODE, own());
  await until(() => !UIMgr.Ins.isOpen("ActView348ShopView"));
  await go(0);
  expect(await ask({ id: 1 })).toBe(Outcome.Refused);
  await go(0);
  await until(() => UIMgr.Ins.isOpenAndShowed("ActView337EndView"));
  expect([data().chapter, data().layer]).toEqual([2, 0]);
});

test("what the server tells while one walks stays", async () => {
  ActivityModule.Ins.openViewByCode(CODE);
  await go(0);
  const isWalking = (): boolean => part("_block_page").active;
  await until(isWalking);
  ActivityModule.Ins.setData(CODE, { ...data(), steps: 99 });
  await until(() => !isWalking());
  expect(data().steps).toBe(99);
});

test("who closes the window on the way has what lies there, and no other page opens behind it", async () => {
  Object.assign(own(), { nextLayer: ahead(COINS), grid: 3 });
  ActivityModule.Ins.setData(CODE, own());
  ActivityModule.Ins.openViewByCode(CODE);
  await settled();
  const [firstIcon] = part("_list_topItems").getComponent(ScrollerListComponent)!.dataProvider as { id: number }[];
  // Pages that have been open before open at once.
  for (const code of [firstIcon!.id, CODE]) {
    ActivityModule.Ins.openViewByCode(code);
    await settled();
  }
  await go(0);
  UIMgr.Ins.close("ActEntranceView", true);
  await expectSameHoldings(game.demo);
  expect(ActivityModule.Ins.isViewHasOpen(firstIcon!.id)).toBe(false);
});

test("luck doubles the next boxes; nobody leaps, or walks without a ticket", async () => {
  Object.assign(own(), { nextLayer: ahead(LUCK), grid: 3 });
  expect(await ask({ id: 0, num: 5 })).toBe(Outcome.Refused);
  expect(await ask({ id: 0, num: 4 })).toBe(Outcome.Reply);
  own().nextLayer = ahead(BOX);
  const before = game.demo.holdings.money[1]!;
  expect(await ask({ id: 0, num: 4 })).toBe(Outcome.Reply);
  expect([game.demo.holdings.money[1]! - before, data().double]).toEqual([6, 2]);
  changeHoldings(game.demo, { items: { ...game.demo.holdings.items, [TICKET]: 0 } });
  const { nextLayer, grid } = own();
  expect(await ask({ id: 0, num: cellBeside(nextLayer, grid, 0)![0] })).toBe(Outcome.Refused);
});

test("who has no ticket left is led to the tasks that bring some", async () => {
  if (held(TICKET)) settle(game.demo, [[3, TICKET, held(TICKET)]]);
  await logInAgain(() => ActivityModule.Ins.getData(CODE));
  ActivityModule.Ins.openViewByCode(CODE);
  await until(() => {
    const cells = UIMgr.Ins.getView("ActEntranceView")?.getElm("cells")?.getComponentsInChildren(ActView348ItemComp) ?? [];
    const next = cells.find(({ data: place }) => place.row === 1 && !place.column);
    if (next && !UIMgr.Ins.isOpen("ItemDetailView")) tap(next.node);
    return UIMgr.Ins.isOpenAndShowed("ItemDetailView");
  });
  await waitAndTap("前 往");
  await until(() => UIMgr.Ins.getView<ActEntranceView>("ActEntranceView")?.curActCode === Act.DailyCommonTask2);
});

test("who stood at the end finds the chapters that came later; the last one's end is the end", async () => {
  Object.assign(own(), { chapter: CHAPTERS - 1, layer: LAYERS, nextLayer: {} });
  expect(own()).toMatchObject({ chapter: CHAPTERS, layer: 0 });
  Object.assign(own(), { layer: 9, curLayer: ahead(BOX), nextLayer: [[1, 100 + CHAPTERS]], grid: 2 });
  expect(await ask({ id: 0, num: 1 })).toBe(Outcome.Reply);
  expect(await ask({ id: 0, num: 1 })).toBe(Outcome.Refused);
  await until(() => data().layer === 10);
  ActivityModule.Ins.openViewByCode(CODE);
  await waitAndTap("集市");
  await until(() => UIMgr.Ins.isOpenAndShowed("ActView28"));
});
