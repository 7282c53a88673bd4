import { expect, test, vi } from "vitest";
import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { UIMgr } from "@/core/manager/UIMgr";
import { GameSpine } from "@/extension/game/GameSpine";
import { sweepTo } from "@/module/activity/draws/ActView413";
import { ActivityModule } from "@/module/activity/ActivityModule";
import type { BagItemProbabilityView, ChanceGroup } from "@/module/bag/BagItemProbabilityView";
import { BagModule } from "@/module/bag/BagModule";
import type { CommonRewardView } from "@/module/common/CommonRewardView";
import { EntityDataParser } from "@/module/common/entites/EntityDataParser";
import { DoCommonOperationR_Activity_S2C, EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import type { Win } from "@/rules/activity/eggs";
import { stockOf } from "@/rules/activity/luckyWheel";
import { settle } from "../../../server/settle";
import { onScreen, until } from "../../support/client";
import {
  closeReward, diamonds, holdAnswers, logInAgain, omitInfo, startGame, trigger, triggerOn, waitAndTap, waitAndTrigger,
} from "../../support/game";
import { tap } from "../../support/scene";
import { tryTap } from "../../support/walk";

const TICKET = 50004001;
const COIN = 50002801;
const { NewNormalDraw: HUNT, QiquBlindBox: BOXES, FlopGame: CARDS, LuckyGoldenEgg: EGGS, MoonCakeEating: CAKES } = Act;
const ready = (): boolean => [HUNT, BOXES, CARDS, EGGS, CAKES].every((code) => ActivityModule.Ins.getData(code));
const game = startGame("demo", ready, ({ world }) => void settle(world.demo, [[3, TICKET, 47]], [[3, COIN, 4]]));
const held = (item = TICKET): number => game.demo.holdings.items[item] ?? 0;
const data = (code: Act) => ActivityModule.Ins.getData(code);
const page = () => UIMgr.Ins.getView("ActEntranceView")!;
const rewards = (): number => UIMgr.Ins.getView<CommonRewardView>("CommonRewardView")!.ui.list.dataProvider.length;

async function open(code: Act): Promise<void> {
  ActivityModule.Ins.openViewByCode(code);
  await until(() => ActivityModule.Ins.isViewHasOpen(code) && page().getElm("img_ground"));
}

/** Brings something without a pop-up, as idle battles do. */
function bring(item: number, num: number): void {
  EntityDataParser.Ins.applyReward(settle(game.demo, [], [[3, item, num]]).clientReward as never);
}

test("who hunts on from the pop-up does so until the tickets are gone; then the way to more of them shows", async () => {
  await open(HUNT);
  tap(page().getElm("toggle_skip")!);
  await waitAndTap("寻宝十次");
  await onScreen("CommonRewardView");
  expect([held(), rewards()]).toEqual([3, 10]);
  // Tickets that come in meanwhile don't change what the button has said.
  await until(() => UIMgr.Ins.getView<CommonRewardView>("CommonRewardView")!.ui.open_crystal_btn.string === "寻宝3次");
  bring(TICKET, 5);
  await waitAndTap("寻宝3次");
  await until(() => held() < 8);
  expect(held()).toBe(5);
  await waitAndTap("寻宝5次");
  await until(() => !held());
  await until(() => UIMgr.Ins.isOpenAndShowed("CommonRewardView"));
  await waitAndTap("寻宝1次");
  await onScreen("ItemDetailView");
  UIMgr.Ins.close("ItemDetailView", true);
  expect(held()).toBe(0);
});

test("who leaves while the finds light up has them at once, and two taps hunt once; a lost answer counts once", async () => {
  await open(HUNT);
  const tickets = held();
  triggerOn("ActEntranceView", "use_one_btn");
  triggerOn("ActEntranceView", "use_one_btn");
  await until(() => page().getElm("spine0")!.active);
  UIMgr.Ins.close("ActEntranceView", true);
  await closeReward();
  expect(tickets - held()).toBe(1);
  await open(HUNT);
  game.server.world.faults.cut = { after: 0, times: 1, of: DoCommonOperationR_Activity_S2C };
  await waitAndTap("寻宝十次");
  await until(() => tickets - held() === 11);
  await until(() => diamonds() === game.demo.holdings.money[1]);
  expect(tickets - held()).toBe(11);
});

test.each([
  [HUNT, "寻宝一次"],
  [Act.NewNormalDraw2, "添加1次"],
])("while draw %i is shown, its window can't be left", async (code, button) => {
  settle(game.demo, [], [[3, TICKET, 1]]);
  ActivityModule.Ins.openViewByCode(code);
  await waitAndTap(button);
  await until(() => page().getElm("_blockNode")!.active);
  tap(page().getElm("btn_close")!);
  UIMgr.Ins.goBack(page());
  expect(UIMgr.Ins.isOpenAndShowed("ActEntranceView")).toBe(true);
  await closeReward();
  tap(page().getElm("btn_close")!);
  await until(() => !UIMgr.Ins.isOpen("ActEntranceView"));
});

test("boxes need a wish, then tickets; ten open in one pop-up, and pay steps of the ladder", async () => {
  const all = held();
  settle(game.demo, [[3, TICKET, all]]);
  // Not every server notes something before the first wish.
  ActivityModule.Ins.setData(BOXES, {});
  await open(BOXES);
  await waitAndTap("开10次");
  expect(game.notices.at(-1)).toBe("请选择超级大奖再进行抽取");
  triggerOn("ActEntranceView", "ButtonAdd");
  await waitAndTrigger("ActView414Choose", "btn_sure");
  expect(game.notices.at(-1)).toBe("请选择大奖");
  await waitAndTap("wish");
  triggerOn("ActView414Choose", "btn_sure");
  await until(() => data(BOXES).wishRewardId === 1);
  await waitAndTap("开10次");
  expect(game.notices.at(-1)).toBe("道具不足");
  settle(game.demo, [], [[3, TICKET, all]]);
  const tickets = held();
  await until(() => BagModule.Ins.getItemNumByID(TICKET) === tickets);
  await waitAndTap("开10次");
  const lid = () => UIMgr.Ins.getView("ActView414CLickItem")?.getElm("gift")?.getComponent(GameSpine)?.getCurrent(0);
  await until(() => (lid()?.trackTime ?? 0) > 0.5);
  await onScreen("CommonRewardView");
  expect([tickets - held(), rewards(), data(BOXES).accCnt]).toEqual([10, 10, 10]);
  await closeReward();
  trigger(page().getElm("ladder_step"));
  await until(() => data(BOXES).accCntItems === 2);
  await closeReward();
});

test("the blind boxes' odds begin with the best of the grand prizes", async () => {
  await open(BOXES);
  await waitAndTap("概率预览");
  await onScreen("BagItemProbabilityView");
  const [wishes] = UIMgr.Ins.getView<BagItemProbabilityView>("BagItemProbabilityView")!.ui.ScrollView.dataProvider as ChanceGroup[];
  expect(wishes!.items.map(({ item }) => item.name)).toEqual(["钻石", "狗将碎片自选盒", "高级代币", "高级招募券"]);
  UIMgr.Ins.close("BagItemProbabilityView", true);
});

test("all cards turn over until nothing pays for another one, in one pop-up; who comes back finds none turning", async () => {
  settle(game.demo, [[3, TICKET, held() - 5]]);
  await open(CARDS);
  omitInfo();
  await waitAndTap("花牌二", "花牌一", "一键翻牌", "确 定");
  await onScreen("CommonRewardView");
  const cards = data(CARDS).recordList as [number, number][];
  expect(cards.map(([key]) => key)).toEqual([101, 102, 103, 104, 105]);
  expect(held()).toBe(0);
  await closeReward();
  await until(() => diamonds() === game.demo.holdings.money[1]);
  await waitAndTap("重新发牌");
  const isTop = cards.some(([, code]) => code === 9);
  if (isTop) await until(() => !data(CARDS).recordList.length);
  else expect(game.notices.at(-1)).toBe("未获得最高级奖励，不可重置");
});

test("who leaves as all cards begin to turn, and is back before the answer, has turned one", async () => {
  const tickets = held();
  await open(CARDS);
  await waitAndTap("一键翻牌");
  const deliver = holdAnswers();
  await until(() => tryTap("确 定"));
  await until(() => held() < tickets);
  await open(HUNT);
  await open(CARDS);
  deliver();
  await closeReward();
  expect(tickets - held()).toBe(1);
});

test("all cards of a board turn over before another one shows or anything else is asked", async () => {
  const tickets = held();
  await open(CARDS);
  await waitAndTap("一键翻牌");
  const deliver = holdAnswers();
  await until(() => tryTap("确 定"));
  for (const other of ["花牌二", "一键翻牌"]) await until(() => tryTap(other));
  deliver();
  await closeReward();
  expect([tickets - held(), UIMgr.Ins.isOpen("CommonTipsDialog")]).toEqual([9, false]);
});

test("who has won is told by the name that the player knows them by", () => {
  const names = (data(EGGS).rewardRecode as Win[]).map(({ name }) => name);
  expect(names.filter((name) => name === game.demo.name || /\p{Script=Han}/u.test(name))).toEqual(names);
  expect(names).toHaveLength(4);
});

test("an egg is smashed once, then all golden ones; new eggs are asked for while golden ones are left", async () => {
  const whole = (kind: number): number => data(EGGS).eggList.filter(([one, state]: [number, number]) => one === kind && !state).length;
  const price = (): string => page().getElm("clickAllBtn")!.getComponent(ColorCostBtnComponent)!.costNum!.string;
  await open(EGGS);
  await until(() => page().getElm("eggItem"));
  tap(page().getElm("eggItem")!);
  await closeReward();
  expect([whole(1) + whole(2), data(EGGS).accCnt]).toEqual([8, 1]);
  const golden = whole(1);
  const tickets = held();
  await waitAndTap("全部砸开");
  await closeReward();
  expect([tickets - held(), whole(1), data(EGGS).accCnt]).toEqual([golden, 0, 1 + golden]);
  expect(price()).toBe("x0");
  triggerOn("ActEntranceView", "btn_refresh");
  await closeReward();
  expect(whole(1) + whole(2)).toBe(9);
  expect(price()).toBe(`x${whole(1)}`);
  triggerOn("ActEntranceView", "btn_refresh");
  await onScreen("CommonTipsDialog");
});

test("cakes bring their points to the bar as the stars arrive, and these pay a step", async () => {
  ActivityModule.Ins.openViewByCode(CAKES);
  await waitAndTap("吃10个");
  await onScreen("CommonRewardView");
  expect(data(CAKES).grade).toBe(100);
  const panel = UIMgr.Ins.getView("ActView18")!;
  await closeReward();
  await until(() => !panel.getElm("block_panel")!.active && !panel.getElm("gp_tips")!.active);
  triggerOn("ActView18", "btnNode");
  await until(() => data(CAKES).targeted.length === 1);
});

test("the pop-up eats as many cakes as it says, though more have come in", async () => {
  const CAKE = 50001801;
  const { clientCost } = settle(game.demo, [[3, CAKE, held(CAKE) - 13]]);
  EntityDataParser.Ins.handleClientRewardAndCost(undefined, clientCost as never, false);
  ActivityModule.Ins.openViewByCode(CAKES);
  await waitAndTap("吃10个");
  await onScreen("CommonRewardView");
  await until(() => UIMgr.Ins.getView<CommonRewardView>("CommonRewardView")!.ui.open_crystal_btn.string === "再开3次");
  bring(CAKE, 5);
  await waitAndTap("再开3次");
  await until(() => held(CAKE) < 8);
  expect(held(CAKE)).toBe(5);
});

test.each([
  [0, 0, 1800], [5, 0, 1620], [2, 1620, 1728], [9, 0, 1476],
])("to cell %i the wheel turns from %i as far as %i", (cell, from, sweep) => {
  expect(sweepTo(cell, from)).toBe(sweep);
  expect((sweep + 36 * cell) % 360).toBe(0);
});

test("a limited prize is gone where the server has no number for it", () => {
  const data = { limitinfo: [{ item: 1 }, { item: 2, limitcnt: 3 }] };
  expect([1, 2, 3].map((itemid) => stockOf(data, { itemid }))).toEqual([0, 3, undefined]);
});

test.each([
  [Act.HeroLuckyTurntable, "转1次", "{}"],
  [Act.Turntable, "发车1次", ""],
])("activity %i, a turntable, brings its reward also where a server leaves out details", async (code, button, info) => {
  settle(game.demo, [], [[3, TICKET, 1]]);
  ActivityModule.Ins.openViewByCode(code);
  const { onOperated } = ActivityModule.Ins;
  vi.spyOn(ActivityModule.Ins, "onOperated").mockImplementation((reply, args) => {
    onOperated.call(ActivityModule.Ins, Object.assign(reply, { info }), args);
  });
  await waitAndTap(button);
  await closeReward();
});

test("while the car drives, taps on the prizes do nothing", async () => {
  settle(game.demo, [], [[3, TICKET, 1]]);
  ActivityModule.Ins.openViewByCode(Act.Turntable);
  await waitAndTap("发车1次");
  const view = UIMgr.Ins.getView("LuckyTableView")!;
  const tapPrize = (): void => tap(view.getElm("_reward_parent")!.children[3]!);
  await until(() => view.getElm("_blockNode")!.active);
  tapPrize();
  await closeReward();
  expect(UIMgr.Ins.isOpen("ItemSimpleDetailView")).toBe(false);
  tapPrize();
  await onScreen("ItemSimpleDetailView");
});

test("without what pays, each page shows the way to more and sends nothing", async () => {
  settle(game.demo, [[3, TICKET, held()]]);
  await logInAgain(ready);
  const asked = vi.spyOn(ActivityModule.Ins, "doCommonOperation");
  for (const [code, button] of [
    [HUNT, "寻宝一次"], [Act.NewNormalDraw2, "添加1次"], [Act.HeroLuckyTurntable, "转10次"], [Act.OverseasRecruit, "招募1次"],
    [Act.FantasticAppreciate, "开始鉴定"], [EGGS, "全部砸开"], [Act.ChristmasTurntable, "摇1次"],
  ] as const) {
    await open(code);
    await until(() => UIMgr.Ins.isOpenAndShowed("ItemDetailView") || void tryTap(button));
    UIMgr.Ins.close("ItemDetailView", true);
  }
  expect(asked).not.toHaveBeenCalled();
});
