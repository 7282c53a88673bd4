import { expect, test, vi } from "vitest";
import { RefreshShopLO, ShopLO, ShopWorkLO } from "@/config/shop";
import { ShopType_Shop_Enum as Type, ShopWorkType_Shop_Enum as Work } from "@/proxy/proto/ShopProto";
import { TestProxy } from "@/proxy/proxy/TestProxy";
import { TimerManager } from "@/core/manager/TimerManager";
import { UIMgr } from "@/core/manager/UIMgr";
import { List } from "@/extension/basecore/List";
import { UILayerType } from "@/extension/view/ViewEnums";
import { BagModule } from "@/module/bag/BagModule";
import { HangUpModule } from "@/module/hangup/HangUpModule";
import { NoticeMgr } from "@/module/notice/NoticeMgr";
import { NoticeType } from "@/module/notice/NoticeType";
import { autoPurchases } from "@/module/shop/autoPurchases";
import { goodsOf, lockReason } from "@/module/shop/goodsOf";
import { type SBuyRecordVO, ShopModule, type SShopInfoVO } from "@/module/shop/ShopModule";
import type { ShopBuyNumView } from "@/module/shop/ShopBuyNumView";
import type { ShopRefreshView } from "@/module/shop/ShopRefreshView";
import { type ShopGoodsCellData, ShopUIItem } from "@/module/shop/ShopUIItem";
import { WalletModule } from "@/module/wallet/WalletModule";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import { HOUR } from "@/rules/serverZone";
import { onScreen, until } from "../support/client";
import { openScreen } from "../support/screens";
import { answered, diamonds, holdAnswers, outcome, startGame, triggerOn } from "../support/game";

const PAID_WITH = [Currency.EPropertyTypeDiamond, Currency.EPropertyTypeDiamond2, Currency.EPropertyTypeGold];
const SHOP = Type.ShopTypeRefresh;
const shop = (): SShopInfoVO => ShopModule.Ins.getLocalShopInfo(SHOP)!;

const game = startGame("demo", shop);

test("what is bought is paid once and counts against its limit", async () => {
  const [sausage] = goodsOf(shop());
  const { alterOptiId: id, grid, data } = sausage!;
  const [, code, num] = data.reward.triples[0]!;
  const before = BagModule.Ins.getItemNumByID(code);
  ShopModule.Ins.buyGoods(id, grid, ShopModule.Ins.getMaxNum(id) + 1);
  ShopModule.Ins.buyGoods(id, grid, 1);
  await until(() => ShopModule.Ins.getPurchasedNum(SHOP, id, grid));
  UIMgr.Ins.close("CommonRewardView", true);
  expect([ShopModule.Ins.getPurchasedNum(SHOP, id, grid), BagModule.Ins.getItemNumByID(code)]).toEqual([1, before + num]);
});

test("the first refresh is free, later ones cost more and more", async () => {
  const prices: number[] = [];
  for (let i = 0; i < 3; i++) {
    const before = diamonds();
    await new Promise<void>((done) => ShopModule.Ins.buyRefreshCount(SHOP, done));
    prices.push(before - diamonds());
  }
  expect(prices).toEqual([0, 20, 40]);
});

test("a free refresh that comes back before the goods change is offered at once", async () => {
  for (const hours of [2, 6]) {
    await new Promise<void>((done) => ShopModule.Ins.buyRefreshCount(SHOP, done));
    await game.passTime(hours * HOUR);
  }
  await openScreen("ShopRefreshView", until);
  await until(() => shop().count === 1);
});

test("who asks for new goods once more, before the last ones have come, pays no more than the question says", async () => {
  await new Promise<void>((done) => ShopModule.Ins.buyRefreshCount(SHOP, done));
  await openScreen("ShopRefreshView", until);
  const before = diamonds();
  triggerOn("ShopRefreshView", "btn_refresh");
  await onScreen("CommonTipsDialog");
  const letThrough = holdAnswers();
  triggerOn("CommonTipsDialog", "btn_confirm");
  triggerOn("ShopRefreshView", "btn_refresh");
  await onScreen("CommonTipsDialog");
  letThrough();
  await until(() => diamonds() < before);
  if (UIMgr.Ins.isOpenAndShowed("CommonTipsDialog")) triggerOn("CommonTipsDialog", "btn_confirm");
  await answered();
  expect([before - diamonds(), UIMgr.Ins.isOpenAndShowed("CommonTipsDialog")]).toEqual([20, false]);
});

test("chosen goods buy themselves as soon as the market has them again, and only once", async () => {
  ShopModule.Ins.setAutoBuyGoods(SHOP, RefreshShopLO.rows.map(({ id }) => id));
  ShopModule.Ins.setAutoBuySwitch(SHOP, true);
  await openScreen("ShopRefreshView", until);
  await until(() => shop().autoBuyInfo.autoBuyDt);
  expect(shop().buyRecords.every(({ num }) => !num)).toBe(true);
  await new Promise<void>((done) => ShopModule.Ins.buyRefreshCount(SHOP, done));
  await until(() => shop().autoBuyInfo.autoBuyDt);
  expect(new Set(shop().buyRecords.map(({ num }) => num))).toEqual(new Set([1]));
  TestProxy.Ins.MakeTestOperRequest({ cmd: "serverCrossDay" });
  await until(() => shop().buyRecords.some(({ num }) => !num));
});

test("who still thinks about how many to buy as the market's goods change is told so", async () => {
  await openScreen("ShopRefreshView", until);
  const { data: shopConfig, alterOptiId: id, grid } = goodsOf(shop())[0]!;
  UIMgr.Ins.open("ShopBuyNumView", UILayerType.View, { shopConfig, type: SHOP, id, grid, costs: shopConfig.costs.entites, buyNum: 1 });
  await onScreen("ShopBuyNumView");
  const isSold = (): boolean => shop().buyRecords.some((one) => one.id === id && one.grid === grid);
  // Chance may bring the same ones again.
  while (isSold()) {
    expect(UIMgr.Ins.isOpen("ShopBuyNumView")).toBe(true);
    const { refreshDt } = shop();
    await game.passTime(refreshDt - TimerManager.Ins.getServerTime());
    await until(() => shop().refreshDt > refreshDt);
  }
  await until(() => !UIMgr.Ins.isOpen("ShopBuyNumView"));
  expect(game.notices).toContain("商品已更换");
});

test("for goods with two prices, both limit how many can be bought", async () => {
  const { data: shopConfig, alterOptiId: id, grid } = goodsOf(shop())[0]!;
  WalletModule.Ins.setCurrency(Currency.EPropertyTypeGold, 100);
  WalletModule.Ins.setCurrency(Currency.EPropertyTypeArena, 25);
  const costs = [Currency.EPropertyTypeGold, Currency.EPropertyTypeArena].map((code) => ({ type: 1, code, num: 10 }));
  vi.spyOn(ShopModule.Ins, "getMaxNum").mockReturnValue(9);
  const view = UIMgr.Ins.open<ShopBuyNumView>("ShopBuyNumView", UILayerType.View, { shopConfig, type: SHOP, id, grid, costs });
  await onScreen("ShopBuyNumView");
  expect(view.ui.mult_opt_group.max).toBe(2);
});

test("an order is sent before the answer to the last one, if it's for another number", async () => {
  const type = Type.ShopTypeMystery;
  await outcome(ShopModule.Ins.getShopInfo(type));
  const { id, grid } = ShopModule.Ins.getLocalShopInfo(type)!.buyRecords.find((goods) => ShopModule.Ins.getMaxNum(goods.id) > 2)!;
  const shopConfig = ShopLO.get(id)!;
  const letThrough = holdAnswers();
  for (const buyNum of [1, 2]) {
    UIMgr.Ins.open("ShopBuyNumView", UILayerType.View, { shopConfig, type, id, grid, costs: shopConfig.costs.entites, buyNum });
    await onScreen("ShopBuyNumView");
    triggerOn("ShopBuyNumView", "btn_buy");
  }
  letThrough();
  await until(() => ShopModule.Ins.getPurchasedNum(type, id, grid) === 3);
});

test("the market asks for new goods once their time has come, and never where they have none", async () => {
  await openScreen("ShopRefreshView", until);
  const ask = vi.spyOn(ShopModule.Ins, "getShopInfo").mockReturnValue(undefined as never);
  const asked = [0, 1].map((refreshDt) => {
    ask.mockClear();
    // The answer may still have the old time.
    for (const info of [{ refreshDt }, { refreshDt }]) ShopModule.Ins.updateShopInfo({ type: SHOP, info });
    return ask.mock.calls.length;
  });
  expect(asked).toEqual([0, 1]);
});

test("whatever shop's goods change can be refreshed, not only the market's", async () => {
  await openScreen("ShopRefreshView", until);
  const { tabbar, gp_btn, gp_autoBuy } = UIMgr.Ins.getView<ShopRefreshView>("ShopRefreshView")!.ui;
  tabbar.setIndex(1);
  await until(() => ShopModule.Ins.getLocalShopInfo(Type.ShopTypeMystery));
  const workType = vi.spyOn(ShopWorkLO.get(Type.ShopTypeMystery)!, "workType", "get");
  const offers = [Work.Fixed, Work.FreeAndBuyRefresh].map((type) => {
    workType.mockReturnValue(type);
    ShopModule.Ins.updateShopInfo({ type: Type.ShopTypeMystery, info: {} });
    return [gp_btn.active, gp_autoBuy.active];
  });
  expect(offers).toEqual([[false, false], [true, false]]);
});

test("prices warn only as long as the player can't pay them", async () => {
  await openScreen("ShopRefreshView", until);
  const cells = UIMgr.Ins.getView<ShopRefreshView>("ShopRefreshView")!.root.getComponentsInChildren(ShopUIItem);
  const warn = ({ ui: { node_purchase: { costNum, notEnoughColor } } }: ShopUIItem): boolean => costNum!.node.color === notEnoughColor;
  const hold = (held: number): void => PAID_WITH.forEach((code) => WalletModule.Ins.setCurrency(code, held));
  hold(0);
  await until(() => cells.every(warn));
  hold(1e8);
  await until(() => !cells.some(warn));
});

test("special goods shine as their row says", async () => {
  await openScreen("ShopRefreshView", until);
  const { id, isSpecial } = ShopLO.rows.find((row) => row.isSpecial)!;
  ShopModule.Ins.updateShopInfo({ type: SHOP, info: { buyRecords: List.of([{ id, grid: 1 }]) } });
  const { special } = UIMgr.Ins.getView<ShopRefreshView>("ShopRefreshView")!.root.getComponentInChildren(ShopUIItem)!.ui;
  await until(() => special.isLoaded);
  expect(isSpecial.endsWith(`/${special.action}`)).toBe(true);
});

test("goods stand in their places in whatever order they come, also the same ones for another price", () => {
  const buyRecords = [2030, 2010, 2004].map((id, i) => ({ id, grid: 3 - i, num: 0 }));
  const cells = goodsOf({ type: Type.ShopTypeMystery, buyRecords } as unknown as SShopInfoVO);
  expect(cells.map(({ alterOptiId }) => alterOptiId)).toEqual([2004, 2010, 2030]);
});

test("what comes first is paid first, and each currency on its own", () => {
  const goods = (alterOptiId: number, code: number, num: number, hasNum: number): ShopGoodsCellData =>
    ({ alterOptiId, grid: alterOptiId, buyNum: 0, data: { costs: { entites: { get: () => ({ code, num, hasNum }) } } } }) as never;
  const list = [goods(1, 1, 40, 100), goods(2, 1, 40, 100), goods(3, 1, 40, 100), goods(4, 2, 5, 4), goods(5, 3, 5, 5)];
  expect(autoPurchases([1, 2, 3, 4, 5], list).map(({ id }) => id)).toEqual([1, 2, 5]);
  const [{ id }] = shop().buyRecords as [SBuyRecordVO];
  const one = goods(id, 1, 40, 100);
  const cases = [one, { ...one, buyNum: ShopModule.Ins.getMaxNum(id) }, { ...one, data: { ...one.data, unlock: [1, 999] } }];
  const bought = cases.map((cell) => autoPurchases([id], [cell as ShopGoodsCellData]).length);
  expect(bought, "neither what is sold out nor what is locked").toEqual([1, 0, 0]);
});

test("goods can ask for a level or a stage that is passed, and are closed with the feature that they belong to", () => {
  const stage = HangUpModule.Ins.sectionId;
  const locks: Parameters<typeof lockReason>[0]["unlock"][] = [null, [0], [1, 1], [1, 999], [2, 99], [3, 1], [5, stage - 1], [5, stage]];
  const reasons = locks.map((unlock) => lockReason({ unlock } as never));
  expect(reasons).toEqual(["", "", "", "人物等级不足", "VIP等级不足", "竞技场排名不足", "", "未通关指定关卡"]);
});

test("the festival's store has a dot as long as something there can still be bought", () => {
  const [{ alterOptiId: id }] = goodsOf(shop()).filter(({ data }) => data.costs.checkEnough()) as [ShopGoodsCellData];
  const isLit = (num: number): boolean => {
    ShopModule.Ins.updateShopInfo({ type: Type.ShopTypeFestivalActivity, info: { buyRecords: List.of([{ id, num }]) } });
    return NoticeMgr.Ins.isNoticeShow(NoticeType.MIDAUTUMN_STORE);
  };
  expect([0, ShopModule.Ins.getMaxNum(id)].map(isLit)).toEqual([true, false]);
});
