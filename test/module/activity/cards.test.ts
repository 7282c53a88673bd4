import { expect, test, vi } from "vitest";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { ADV_FUNTION_NAME } from "@/core/constant/ClientEnum";
import { UIMgr } from "@/core/manager/UIMgr";
import { SDKMgr, SDKMgrEvents } from "@/core/utils/SDKMgr";
import { type SentRequest, Outcome } from "@/extension/socket/SentRequest";
import { GameLabel } from "@/extension/game/GameLabel";
import { ActivityModule, activityPorts } from "@/module/activity/ActivityModule";
import { ActView92NewListComp, type CardItem } from "@/module/activity/card/ActView92_new";
import { HangUpModule } from "@/module/hangup/HangUpModule";
import { RechargeMgr } from "@/module/recharge/RechargeMgr";
import { freeVipGift } from "@/module/recharge/vipLevels";
import { isClaimable } from "@/rules/activity";
import { card, type CardData, FISHERS_CARD, isCardActive, readCard } from "@/rules/activity/card";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { activityData } from "../../../server/activity/activities";
import { createOrder, deliver } from "../../../server/payment/orders";
import { payments } from "../../../server/payment/payments";
import { onScreen, until } from "../../support/client";
import { answered, closeReward, expectSameHoldings, settled, startGame, trigger, waitAndTap } from "../../support/game";
import { openScreen } from "../../support/screens";

const [MONTH, MONTH_GOODS] = [9, 1000901];
const data = (): CardData => ActivityModule.Ins.getData(MONTH);
const game = startGame("demo", data, ({ world }) => (payments(world.demo, world.now).gifts.length = 0));

test("a month card pays each day, lengthens the idle chest and spares the ads; another one adds its days", async () => {
  const { demo, server: { world } } = game;
  const { Ins } = ActivityModule;
  const hours = (): number => HangUpModule.Ins.hangupInfo!.hangUpLimit! / 3600;
  const before = hours();
  const orders = [createOrder(world, demo, MONTH_GOODS), createOrder(world, demo, MONTH_GOODS)];
  expect(Ins.hasMonthCardAD()).toBe(false);
  await openScreen("HangupOfflineRewardView", until);
  const line = UIMgr.Ins.getView("HangupOfflineRewardView")!.getElm("lb_cards")!.getComponent(GameLabel)!;
  const told = (): number => Number(/\d+/.exec(line.string));
  const toldBefore = told();
  deliver(world, orders[0]!);
  await until(() => Ins.hasMonthCardAD() && hours() === before + 2 && told() === toldBefore + 2);
  UIMgr.Ins.close("HangupOfflineRewardView", true);
  expect(() => createOrder(world, demo, MONTH_GOODS)).toThrow("refused");

  Ins.openViewByCode(92);
  await waitAndTap("30天");
  // The first gift is everybody's.
  for (const isTaken of [() => Ins.getData(1092).isGift, () => data().giftDt]) {
    await waitAndTap("领 取");
    await until(() => isTaken() && UIMgr.Ins.isOpenAndShowed("CommonRewardView"));
    UIMgr.Ins.close("CommonRewardView", true);
  }
  world.skipTime();
  await until(() => !data().giftDt);
  await waitAndTap("29天");
  // A server may give the days without ads apart from the card's.
  const { config, ...info } = Ins.getInfo(MONTH)!;
  Ins.updateInfo({ ...info, config: JSON.stringify(config), content: "[0,0]" });
  expect([Ins.haveMonthCard, Ins.hasMonthCardAD()]).toEqual([false, true]);
  // What was ordered before still counts once it's paid.
  deliver(world, orders[1]!);
  await waitAndTap("59天");
  world.skipTime(58 * 86400);
  await until(() => Ins.haveMonthCard);
  world.skipTime();
  await until(() => !Ins.haveMonthCard);
});

test("a card that opens meanwhile stands among the others the next time", async () => {
  const [CARDS, AD_FREE] = [92, 2092];
  const { Ins } = ActivityModule;
  const { config, endDt, ...info } = Ins.getInfo(AD_FREE)!;
  const end = (at: number | undefined): void => Ins.updateInfo({ ...info, config: JSON.stringify(config), endDt: at });
  const shown = async (): Promise<number[]> => {
    Ins.openViewByCode(CARDS);
    await onScreen("ActEntranceView");
    const lists = (): ScrollerListComponent[] => UIMgr.Ins.getView("ActEntranceView")!.root.getComponentsInChildren(ScrollerListComponent);
    const list = (): ScrollerListComponent | undefined => lists().find(({ node }) => node.name === "card_list");
    await until(() => list()?.dataProvider.length);
    end(endDt);
    Ins.refresh([CARDS]);
    return list()!.dataProvider.map((card) => (card as CardItem).context.code);
  };
  end(1);
  expect(await shown()).toEqual([92, 9, 1009]);
  UIMgr.Ins.close("ActEntranceView", true);
  expect(await shown()).toEqual([92, 9, 1009, AD_FREE]);
});

test("a tap takes one level of the stages' pass, and leaves the others and what else waits in the window", async () => {
  const levels = (): number => new Set(ActivityModule.Ins.contextOf(5)!.rows.filter(isClaimable).map(({ id }) => id)).size;
  await until(() => ActivityModule.Ins.contextOf(5));
  const before = levels();
  expect([before > 1, !!freeVipGift()]).toEqual([true, true]);
  ActivityModule.Ins.openViewByCode(5);
  // A tap while the list scrolls to the level only stops it.
  await settled();
  await waitAndTap("领 取");
  await closeReward();
  await answered();
  expect([levels(), !!freeVipGift()]).toEqual([before - 1, true]);
});

test("what is refused keeps nothing else from being taken", async () => {
  const { demo, server: { world } } = game;
  const { Ins } = ActivityModule;
  deliver(world, createOrder(world, demo, MONTH_GOODS));
  await until(() => Ins.haveMonthCard);
  Ins.openViewByCode(92);
  await waitAndTap("30天");
  // Taken on another device.
  activityData(card, 1092, demo, world)!.isGift = true;
  world.report = () => {};
  const page = UIMgr.Ins.getView("ActEntranceView")!;
  trigger(page.getElm("free_get_btn"));
  await answered();
  trigger(page.root.getComponentsInChildren(ActView92NewListComp).find(({ data }) => data.context.code === MONTH)!.ui.get_btn);
  await until(() => data().giftDt);
  await closeReward();
  await expectSameHoldings(demo);
});

test("a week card also pays for the days before it was bought; a gift for an ad waits for the next one", async () => {
  const { demo, server: { world } } = game;
  const { Ins } = ActivityModule;
  const days = (): unknown[] => Ins.contextOf(31)!.rows.filter(({ status }) => status === Status.AVAILABLE).map(({ id }) => id);
  await until(() => Ins.getData(31));
  world.skipTime();
  const today = Math.floor((world.now - Ins.getInfo(31)!.startDt!) / 86400) + 1;
  deliver(world, createOrder(world, demo, 1003101));
  await until(() => Ins.getData(31).isBuy && days().length === today);
  await until(() => Ins.isOpen(31));
  Ins.openViewByCode(31);
  await waitAndTap("已购买");
  expect(game.notices).toContain("已购买");

  const watch = (jsonArgs?: string): SentRequest => Ins.doCommonOperation({ code: 411, jsonArgs });
  const asked = [watch(), watch("{}")];
  await until(() => asked.every(({ outcome }) => outcome !== undefined));
  expect(asked.map(({ outcome }) => outcome)).toEqual([Outcome.Reply, Outcome.Refused]);
  await until(() => Ins.getData(411).num === 2 && Ins.getData(411).cd > world.now);

  // The panel closes while the next one plays. A server that offers no other ads may run it, too.
  const hasAds = vi.spyOn(SDKMgr.Ins, "hasAds", "get").mockReturnValue(false);
  world.skipTime(600);
  SDKMgr.Ins.dispatchEvent(SDKMgrEvents.AdWatchDone, { ad_position: ADV_FUNTION_NAME.DailyFloat });
  await until(() => Ins.getData(411).num === 1 && UIMgr.Ins.isOpenAndShowed("CommonRewardView"));
  expect(UIMgr.Ins.getView("HangUpView")!.getElm("dailyFloatAd")!.active).toBe(true);
  hasAds.mockRestore();
});

test("an order goes by the activity's name, and by the pack's id or the card's code", () => {
  const RUINS = 2009;
  const purchase = vi.spyOn(RechargeMgr.Ins, "purchase").mockReturnValue();
  const ordered = (code: number): unknown[] => {
    const row = ActivityModule.Ins.contextOf(code)!.rows.find(({ goods }) => goods)!;
    activityPorts.purchase(row, ActivityModule.Ins.getInfo(code)!);
    const [, , id, , record] = purchase.mock.lastCall!;
    return [id, record!.activityType, record!.code, record!.productName];
  };
  const [{ id }] = ActivityModule.Ins.contextOf(6)!.rows.filter(({ goods }) => goods) as [{ id: number }];
  expect([MONTH, 31, 6, 427].map(ordered)).toEqual([
    ["9", "9", 9, "尊享月卡"], ["31", "31", 31, "七日周卡"], [String(id), 6, id, "特惠礼包"], ["2", 427, 2, "自选礼包"],
  ]);
  // That for the ruins also says what it brings at once; its record needs no name.
  const { content, ...info } = ActivityModule.Ins.getInfo(RUINS)!;
  const [goods, days, , ...rest] = JSON.parse(content!) as unknown[];
  ActivityModule.Ins.updateInfo({ ...info, config: "", content: JSON.stringify([goods, days, [[1, 1, 300]], ...rest]), productName: "" });
  expect(ordered(RUINS)).toEqual(["2009", "2009", RUINS, "遗迹特权卡"]);
  expect(purchase.mock.lastCall![4]!.reward).toEqual([[1, 1, 300]]);
});

test("the fishers' card that was paid for runs also where the settings don't say how long", () => {
  const { now } = game.server.world;
  const config = readCard([1], FISHERS_CARD);
  const isOn = (daysAgo: number): boolean =>
    isCardActive({ code: FISHERS_CARD, config, data: { ...card.initialData, buyDt: now - daysAgo * 86400 }, now });
  expect([0, 29, 30].map(isOn)).toEqual([true, true, false]);
});
