import { mkdtempSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { ItemLO } from "@/config/item";
import { VipLO, VipUpgradeLO } from "@/config/player";
import { AgentConfig } from "@/core/agent/AgentConfig";
import { agentPorts } from "@/core/agent/AgentMgr";
import { TimerManager } from "@/core/manager/TimerManager";
import { UIMgr } from "@/core/manager/UIMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { ZoneType } from "@/core/utils/ZoneConfig";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import type { SdkCallback, SdkRecord } from "@/core/utils/sdks/BaseSDK";
import type { SentRequest } from "@/extension/socket/SentRequest";
import { ActivityModule } from "@/module/activity/ActivityModule";
import { BagModule } from "@/module/bag/BagModule";
import { askFirst, CommonTipsAnswer, type CommonTipsData } from "@/module/common/CommonTipsDialog";
import { ResourseBarItemComponent } from "@/module/common/ResourceBarComponent";
import { HangUpModule } from "@/module/hangup/HangUpModule";
import type { HangupBuyOfflineTimeView } from "@/module/hangup/offline/HangupBuyOfflineTimeView";
import { Main } from "@/module/login/Main";
import type { QQIOSRechargePanel } from "@/module/recharge/outsidePayment";
import { privilegesOf } from "@/module/recharge/privileges";
import { RechargeMgr } from "@/module/recharge/RechargeMgr";
import { type RechargeGoods, RechargeModule, RechargeModuleEventType } from "@/module/recharge/RechargeMoudle";
import { RechargeView } from "@/module/recharge/RechargeView";
import { vipLevel } from "@/module/recharge/vipLevels";
import { WalletModule } from "@/module/wallet/WalletModule";
import { host, type PlatformSdk } from "@/platform/host";
import { http } from "@/platform/http";
import { page } from "@/platform/page";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { PlayerInfoProxy } from "@/proxy/proxy/PlayerInfoProxy";
import { TestProxy } from "@/proxy/proxy/TestProxy";
import { type GameServer, startServer } from "../../server";
import { createOrder, deliver, newGoods, offerForSale } from "../../server/payment/orders";
import { payments } from "../../server/payment/payments";
import { World } from "../../server/World";
import { onScreen, until, useServer } from "../support/client";
import { closeReward, hasRedDot, holdAnswers, reconnected, trigger, triggerOn, waitAndTrigger } from "../support/game";
import { step } from "../support/scene";
import { enterGame, openScreen } from "../support/screens";

let server: GameServer;
/** Payments that the platform has been asked for. */
let asked: { order: SdkRecord; answer: SdkCallback }[];
beforeEach(async () => {
  server = await startServer();
  asked = [];
  const platform: Partial<PlatformSdk> = {
    init: (_options, done) => done({ code: 1 }),
    purchase: (order, answer) => void asked.push({ order, answer }),
    cmd() {},
    gameReport() {},
  };
  useServer(server);
  host.use({ ...host.now, platformSdk: platform as PlatformSdk });
  agentPorts.addAccountRecord("demo");
  Main.boot();
  await enterGame(until);
  await until(() => RechargeModule.Ins.goodList.length);
});
afterEach(() => server.close());

const buy = async (id: number): Promise<(typeof asked)[number]> => {
  const before = asked.length;
  server.world.skipTime(3);
  await until(() => {
    if (!RechargeModule.Ins.purchaseInfo) RechargeMgr.Ins.purchase(RechargeModule.Ins.getGoodInfo(id)!);
    return asked.length > before;
  });
  return asked.at(-1)!;
};

test("after a cancelled payment the next one works, and each order is delivered once", async () => {
  const diamonds = WalletModule.Ins.getCurrency(1);
  const first = await buy(7);
  first.answer({ result: "cancel" });
  expect(RechargeModule.Ins.purchaseInfo).toBeUndefined();

  const { order, answer } = await buy(7);
  // What comes late is about the order before.
  first.answer({ result: "cancel" });
  expect(RechargeModule.Ins.purchaseInfo?.orderID).toBe(order.orderID);
  expect([deliver(server.world, order.orderID), deliver(server.world, order.orderID)]).toEqual([true, false]);
  answer({ result: "success" });
  await until(() => RechargeModule.Ins.getGoodInfo("7")?.buy_num === 1);
  await closeReward();
  // The first of its kind counts double.
  expect(WalletModule.Ins.getCurrency(1)).toBe(diamonds + 2 * 3280);
  expect(RechargeModule.Ins.purchaseInfo).toBeUndefined();
});

test("a payment that the platform forgets holds up the next one for five minutes", async () => {
  await buy(7);
  const next = [290, 10].map((seconds) => {
    TimerManager.Ins.shift(seconds);
    RechargeMgr.Ins.purchase(RechargeModule.Ins.getGoodInfo(8)!);
    return RechargeModule.Ins.purchaseInfo?.itemId;
  });
  expect(next).toEqual([7, 8]);
});

/** Cuts the link until the client has another one. */
async function loseLink(meanwhile: () => void): Promise<void> {
  server.world.faults.cut = { after: 0, times: Infinity };
  for (const session of server.sessions) session.close();
  await until(() => !server.sessions.size);
  meanwhile();
  server.world.faults.cut = undefined;
  await reconnected();
}

test("what is delivered while the link is away is shown once it's back, and no first purchase is offered twice", async () => {
  const diamonds = WalletModule.Ins.getCurrency(1);
  const { order, answer } = await buy(7);
  await loseLink(() => {
    deliver(server.world, order.orderID);
    answer({ result: "success" });
  });
  await onScreen("CommonRewardView");
  await until(() => RechargeModule.Ins.getGoodInfo(7)?.buy_num === 1);
  expect(WalletModule.Ins.getCurrency(1)).toBe(diamonds + 2 * 3280);
});

/** Tries to buy other goods, and returns those of the current purchase. */
function buyNext(): number | string | undefined {
  TimerManager.Ins.shift(3);
  RechargeMgr.Ins.purchase(RechargeModule.Ins.getGoodInfo(8)!);
  return RechargeModule.Ins.purchaseInfo?.itemId;
}

test.each([
  ["a payment that is delivered while the link is away holds up no other", 1],
  ["a lost link alone doesn't end a payment", 0],
])("%s, though the platform never answers", async (_, times) => {
  const { order } = await buy(7);
  await loseLink(() => times && deliver(server.world, order.orderID));
  await until(() => RechargeModule.Ins.getGoodInfo(7)?.buy_num === times);
  expect(buyNext()).toBe(times ? 8 : 7);
});

test("a gift that is delivered while the link is away holds up other payments until its data have come", async () => {
  const { Ins } = ActivityModule;
  const gift = { activityType: Act.Newfirstrecharge, code: 1 };
  const goods = RechargeModule.Ins.getGoodInfo(1034501)!;
  await until(() => Ins.getData(gift.activityType));
  RechargeMgr.Ins.purchaseReal(goods, 2, "1", "", gift);
  await until(() => asked.length);
  const asking = vi.spyOn(Ins, "askData").mockReturnValue();
  await loseLink(() => deliver(server.world, asked[0]!.order.orderID));
  await until(() => RechargeModule.Ins.getGoodInfo(goods.id)!.buy_num);
  expect(buyNext()).toBe(goods.id);
  asking.mockRestore();
  Ins.askData();
  await until(() => Ins.getData(gift.activityType).lDt);
  expect(buyNext()).toBe(8);
});

test("where the platform takes no money, the game pays as soon as the player agrees", async () => {
  const { answer } = await buy(7);
  answer({ result: "success", isTest: true });
  expect(RechargeModule.Ins.purchaseInfo).toBeUndefined();
  await until(() => RechargeModule.Ins.getGoodInfo(7)?.buy_num === 1);
});

test("a payment names the price that the goods show, in whatever money they are listed", async () => {
  ZoneUtils.Ins.area = ZoneType.EN;
  RechargeMgr.Ins.purchaseReal({ id: 7, price: "4.99", price_currency_code: "USD" }, 0, "", "", {});
  await until(() => asked.length);
  asked[0]!.answer({ payUrl: "https://pay.example" });
  await onScreen("QQIOSRechargePanel");
  const { lb_desc } = UIMgr.Ins.getView<QQIOSRechargePanel>("QQIOSRechargePanel")!.ui;
  expect([asked[0]!.order.priceText, lb_desc.string]).toEqual(["4.99 USD", "您当前准备花费4.99 USD进行购买"]);
});

/** Buys goods in a region with a payment page of its own. */
function buyOnPage(address: string): void {
  const { get } = http;
  const text = JSON.stringify({ code: 0, content: { cut_payment_status: 1, payment_url: address } });
  vi.spyOn(http, "get").mockImplementation(async (url) => (url.includes("cutPaymentApi") ? { status: 200, text } : get(url)));
  AgentConfig.Ins.gameConfig.RUW2 = "RU";
  RechargeMgr.Ins.purchaseReal(RechargeModule.Ins.getGoodInfo(7)!, 0, "", "", {});
}

test.each([
  ["https://pay.example/order", 1, 0],
  ["http://pay.example/order", 0, 1],
])("a region's own payment page leaves the payment to the platform if it isn't safe: %s", async (address, pages, orders) => {
  const open = vi.spyOn(SDKMgr.Ins.sdk, "openURL").mockReturnValue(true);
  buyOnPage(address);
  await until(() => open.mock.calls.length || asked.length);
  expect([open.mock.calls.length, asked.length]).toEqual([pages, orders]);
});

test("a payment page that the browser refuses opens by another tap, and holds up no other purchase", async () => {
  const tried: string[] = [];
  page.use({ ...page.now, open: (address) => tried.push(address) > 1 });
  buyOnPage("https://pay.example/order");
  await waitAndTrigger("CommonTipsDialog", "btn_confirm");
  expect([tried, asked]).toEqual([["https://pay.example/order", "https://pay.example/order"], []]);
  expect(RechargeModule.Ins.purchaseInfo).toBeUndefined();
});

test("the question about a refused payment page waits until the player has answered another one", async () => {
  const events: string[] = [];
  page.use({ ...page.now, open: () => events.push("page") > 2 });
  askFirst("", () => void events.push("other"));
  await onScreen("CommonTipsDialog");
  buyOnPage("https://pay.example/order");
  await until(() => events.length);
  await waitAndTrigger("CommonTipsDialog", "btn_confirm");
  await waitAndTrigger("CommonTipsDialog", "btn_confirm");
  expect(events).toEqual(["page", "other", "page"]);
});

test.each([
  ["pay_goods_list", "<html>SECRET", "no list of goods"],
  ["pay_order", '{"status":"fail","msg":"closed","token":"SECRET"}', "no order for goods 7: fail closed"],
  ["cutPaymentApi", '{"code":500,"token":"SECRET"}', "no payment page, code 500"],
])("when %s fails for good, that's reported once, without what the answer holds besides", async (action, text, message) => {
  const reports: string[] = [];
  server.world.report = (_, error) => void reports.push(String(error));
  const { get } = http;
  let failures = 0;
  // Services may number their answers with letters.
  const answer = (): string => text.replace("SECRET", `SECRET${"x".repeat(failures++)}`);
  vi.spyOn(http, "get").mockImplementation(async (url) => (url.includes(action) ? { status: 200, text: answer() } : get(url)));
  if (action === "cutPaymentApi") AgentConfig.Ins.gameConfig.RUW2 = "RU";
  RechargeMgr.Ins.getGoodList();
  await until(() => {
    asked.pop()?.answer({ result: "cancel" });
    if (!RechargeModule.Ins.purchaseInfo) {
      TimerManager.Ins.shift(3);
      RechargeMgr.Ins.purchaseReal(RechargeModule.Ins.getGoodInfo(7)!, 0, "", "", {});
    }
    return failures > 4 && reports.length;
  });
  expect(reports.filter((report) => report.includes(message))).toHaveLength(1);
  expect(reports.join()).not.toContain("SECRET");
});

test("goods are sold as usual if their list names fields without a value", async () => {
  ZoneUtils.Ins.area = ZoneType.EN;
  const blanks = { price_show: null, price_name: "", action: "", diamond: null } as unknown as Partial<RechargeGoods>;
  RechargeModule.Ins.goodList = [{ id: "7", price: "30", price_currency_code: "CNY", ...blanks }];
  RechargeMgr.Ins.purchaseReal(RechargeModule.Ins.getGoodInfo(7)!, 0, "", "", {});
  await until(() => asked.length);
  expect(asked[0]!.order).toMatchObject({ method: "buy", priceText: "4.99 USD", gold: 0 });
});

test("what is paid raises the VIP level, whose gift can be had once", async () => {
  for (const id of [8, 8]) {
    const { order, answer } = await buy(id);
    deliver(server.world, order.orderID);
    answer({ result: "success" });
  }
  await until(() => vipLevel() === 7);
  const diamonds = WalletModule.Ins.getCurrency(1);
  const claim = (level: number): SentRequest => PlayerInfoProxy.Ins.GetVipLevelGiftRequest({ vipLevel: level });
  for (const level of [8, 7, 7]) await new Promise<void>((done) => claim(level).whenEnded(() => done()));
  await until(() => RechargeModule.Ins.getRechargeInfo().record.gifts?.includes(7));
  expect(diamonds - WalletModule.Ins.getCurrency(1)).toBe(800);
});

test("a VIP level's free gift has a dot until it's taken", async () => {
  const { world } = server;
  payments(world.demo, world.now).gifts.length = 0;
  vi.spyOn(VipUpgradeLO.get(0)!.costs, "triples", "get").mockReturnValue([[1, 1, 0]]);
  for (const [vipLevel, isLeft] of [[1, true], [0, false]] as const) {
    PlayerInfoProxy.Ins.GetVipLevelGiftRequest({ vipLevel });
    await until(() => hasRedDot(Act.VipPrivilege) === isLeft);
  }
  // A level may make all heroes stronger. That's shown if the row of level 999999 has a 1 in its place.
  const strength = (level: number): string => (level === 999999 ? "1" : "[[1,500],[2,300]]");
  vi.spyOn(VipLO, "get").mockImplementation((level) => new VipLO([level, 0, 0, 0, strength(level), 0, 0, 0]));
  expect(privilegesOf(1).map(({ desc }) => desc.replace(/<.*?>/g, ""))).toEqual(["全体狗将攻击+5，生命+3%"]);
});

test("what has been paid for changes all that a request would: its new levels pay, too", async () => {
  offerForSale([newGoods(202, 30, "经验", 0)], { reward: () => [[2, 1, 1e6]] });
  const { demo } = server.world;
  const { level } = demo.holdings;
  const diamonds = WalletModule.Ins.getCurrency(1);
  deliver(server.world, createOrder(server.world, demo, 202));
  const gained = 5 * (demo.holdings.level - level);
  expect(gained).toBeGreaterThan(0);
  await until(() => WalletModule.Ins.getCurrency(1) === diamonds + gained);
});

test("more time for idle earnings is sold once, for good", async () => {
  const before = HangUpModule.Ins.hangupInfo!.hangUpLimit!;
  await openScreen("HangupOfflineRewardView", until);
  triggerOn("HangupOfflineRewardView", "btn_buyTime");
  await onScreen("HangupBuyOfflineTimeView");
  RechargeModule.Ins.goodList = RechargeModule.Ins.goodList.map((goods) => ({ ...goods, price_name: "45元" }));
  expect(UIMgr.Ins.getView<HangupBuyOfflineTimeView>("HangupBuyOfflineTimeView")!.ui.btn_buyTime.string).toBe("45元");
  await waitAndTrigger("HangupBuyOfflineTimeView", "btn_buyTime");
  // The player's recharge gold suffices.
  await waitAndTrigger("CommonTipsDialog", "btn_confirm");
  await until(() => HangUpModule.Ins.hangupInfo!.hangUpLimit === before + 2 * 3600);
  await until(() => !UIMgr.Ins.isOpen("HangupBuyOfflineTimeView"));
  expect(UIMgr.Ins.getView("HangupOfflineRewardView")!.getElm("btn_buyTime")!.active).toBe(false);
  expect(() => createOrder(server.world, server.world.demo, 201)).toThrow("refused");
});

const GOLD = 30000401;
const CARD = 30000402;
const held = (code: number): number => BagModule.Ins.getItemNumByID(code);

/** Buys goods, answers the question that comes, and gives its price. */
async function offer(id: number, answer?: CommonTipsAnswer): Promise<CommonTipsData["cost"]> {
  let question: CommonTipsData | undefined;
  const { open } = UIMgr.Ins;
  UIMgr.Ins.open = ((_view: unknown, _layer: unknown, data: CommonTipsData) => void (question = data)) as never;
  server.world.skipTime(3);
  RechargeMgr.Ins.purchase(RechargeModule.Ins.getGoodInfo(id)!);
  UIMgr.Ins.open = open;
  if (answer !== undefined) question!.clickCB!({ type: answer });
  return question?.cost;
}

test("a card pays for its goods, then gold for whatever it suffices, and neither for gold", async () => {
  expect(await offer(1, CommonTipsAnswer.Cancel)).toEqual([[3, CARD, 1]]);
  expect(RechargeModule.Ins.purchaseInfo).toBeUndefined();
  await offer(1, CommonTipsAnswer.Confirm);
  await until(() => !held(CARD));
  expect(await offer(1, CommonTipsAnswer.Confirm)).toEqual([[3, GOLD, 6]]);
  await until(() => held(GOLD) === 74);
  for (const id of [4, 101]) {
    expect(await offer(id)).toBeUndefined();
    RechargeModule.Ins.purchaseInfo = undefined;
  }
});

test("a card whose goods can't be read keeps none from being sold, and is reported", async () => {
  const effect = vi.spyOn(ItemLO.get(CARD)!, "effect", "get");
  const report = vi.spyOn(RechargeModule.Ins, "logErrorOnce").mockReturnValue();
  for (const text of ["1", "[1"]) {
    effect.mockReturnValue(text);
    expect(await offer(1)).toEqual([[3, GOLD, 6]]);
  }
  expect(report).toHaveBeenCalledTimes(2);
});

test("gold and other goods that come in while the player is asked don't end the question", async () => {
  RechargeMgr.Ins.purchase(RechargeModule.Ins.getGoodInfo(2)!);
  await onScreen("CommonTipsDialog");
  TestProxy.Ins.addItemRequest({ code: GOLD, num: 10 });
  await closeReward();
  deliver(server.world, createOrder(server.world, server.world.demo, 1));
  await until(() => RechargeModule.Ins.getGoodInfo(1)!.buy_num);
  triggerOn("CommonTipsDialog", "btn_confirm");
  await until(() => held(GOLD) === 60);
});

test("the question about a second purchase stays as gold pays for the first one", async () => {
  TestProxy.Ins.addItemRequest({ code: GOLD, num: 20 });
  await closeReward();
  const letThrough = holdAnswers();
  await offer(2, CommonTipsAnswer.Confirm);
  RechargeMgr.Ins.purchase(RechargeModule.Ins.getGoodInfo(3)!);
  await onScreen("CommonTipsDialog");
  letThrough();
  await until(() => held(GOLD) === 70);
  step(1);
  triggerOn("CommonTipsDialog", "btn_confirm");
  await until(() => held(GOLD) === 2);
});

test.each([["soon", 0], ["late", 10.5]])("goods aren't paid for twice with gold if the first answer comes %s", async (_, seconds) => {
  TestProxy.Ins.addItemRequest({ code: GOLD, num: 20 });
  await closeReward();
  const letThrough = holdAnswers();
  await offer(2, CommonTipsAnswer.Confirm);
  step(seconds);
  RechargeMgr.Ins.purchase(RechargeModule.Ins.getGoodInfo(2)!);
  await onScreen("CommonTipsDialog");
  letThrough();
  await until(() => held(GOLD) === 70);
  await until(() => !UIMgr.Ins.isOpen("CommonTipsDialog"));
});

test("goods that gold has paid for count as bought, however late the answer comes", async () => {
  const timesBought = (): number => RechargeModule.Ins.getGoodInfo(2)!.buy_num!;
  const before = timesBought();
  const letThrough = holdAnswers();
  await offer(2, CommonTipsAnswer.Confirm);
  step(10.5);
  letThrough();
  await until(() => timesBought() > before);
});

test("goods that are paid for with money meanwhile aren't paid for with gold, too", async () => {
  RechargeMgr.Ins.purchase(RechargeModule.Ins.getGoodInfo(2)!);
  await onScreen("CommonTipsDialog");
  deliver(server.world, createOrder(server.world, server.world.demo, 2));
  await until(() => !UIMgr.Ins.isOpen("CommonTipsDialog"));
});

test("where vouchers are sold, only the named button goes on to pay with money", async () => {
  ZoneUtils.Ins.area = ZoneType.KR;
  expect(await offer(2)).toEqual([[3, GOLD, 30]]);
  expect(RechargeModule.Ins.purchaseInfo).toBeUndefined();
  expect(await offer(4, CommonTipsAnswer.Cancel)).toEqual([[3, GOLD, 80]]);
  expect(RechargeModule.Ins.purchaseInfo?.itemId).toBe(4);
});

test("the vouchers at home lead to where they are sold", async () => {
  ZoneUtils.Ins.area = ZoneType.KR;
  RechargeModule.Ins.dispatchEvent(RechargeModuleEventType.RechargeActivityChanged, Act.Vouchers2);
  triggerOn("HangUpView", "vouchers_btn");
  const bar = UIMgr.Ins.getView("HangUpView")!.root.find("vouchers_bar")!;
  trigger(bar.getComponentInChildren(ResourseBarItemComponent)!.ui.buttonAdd);
  await onScreen(RechargeView);
  expect(UIMgr.Ins.getView(RechargeView)!.ui.lb_title.string).toBe("金券");
});

test("an order can still be paid after the server has begun anew", () => {
  const file = join(mkdtempSync(join(tmpdir(), "orders-")), "world.json");
  const before = new World(file);
  const player = before.createPlayer(1);
  before.addAccount("someone", { password: "", players: { 1: player }, recent: [1] });
  const id = createOrder(before, player, 1)!;
  before.saveNow();
  const after = new World(file);
  expect(deliver(after, id)).toBe(true);
  expect(after.accounts.someone!.players[1]!.holdings.money[1]).toBe(120);
});
