import { beforeEach, expect, test, vi } from "vitest";
import { PropertyColorLO, PublicBuyCostLO } from "@/config/item";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { GameLabel } from "@/extension/game/GameLabel";
import { UILayerType } from "@/extension/view/ViewEnums";
import { ActivityModule, ActivityModuleEventType } from "@/module/activity/ActivityModule";
import { Actview88UseView } from "@/module/activity/Actview88UseView";
import { CommonBuyTimesPanel } from "@/module/common/CommonBuyTimesPanel";
import type { CommonTipsDialog } from "@/module/common/CommonTipsDialog";
import { CostList } from "@/module/common/entites/CostList";
import { type ItemBuyData, ItemBuyView } from "@/module/common/ItemBuyView";
import { PlayerModule } from "@/module/player/PlayerModule";
import { PlayerModuleEventType } from "@/module/player/PlayerModuleEventType";
import { WalletModule } from "@/module/wallet/WalletModule";
import "@/module/wallet/CurrencyEntity";
import { onScreen } from "../support/client";
import { tap } from "../support/scene";
import { fillTable } from "../support/tables";
import { startViews } from "../support/views";

const [DIAMOND, GOLD] = [1, 2];
let told: unknown[];
let bought: number[];

beforeEach(() => {
  startViews();
  fillTable(PropertyColorLO, [DIAMOND, GOLD].map((code) => ({ type: 1, code, name: "币" })));
  [told, bought] = [[], []];
  vi.spyOn(PopMgr.Ins, "show").mockImplementation((text) => void told.push(text));
});

async function offer(record: Partial<ItemBuyData>, held: number): Promise<ItemBuyView> {
  for (const code of [DIAMOND, GOLD]) WalletModule.Ins.setCurrency(code, held);
  const cost = { type: 1, code: GOLD, num: 30 };
  const view = UIMgr.Ins.open(ItemBuyView, UILayerType.View, { cost, buyCB: (count: number) => bought.push(count), ...record });
  await onScreen(ItemBuyView);
  return view;
}

test.each<[Partial<ItemBuyData>, held: number, most: number, notices: string[]]>([
  [{ maxBuyNum: 5, hasBuyNum: 3 }, 100, 2, []],
  [{ maxBuyNum: 5, hasBuyNum: 0 }, 20, 1, ["货币不足"]],
  [{ maxBuyNum: 5, hasBuyNum: 5 }, 100, 1, ["次数已达上限"]],
  [{ maxBuyNum: 5, hasBuyNum: 5, fail_buy_tips: "没了" }, 100, 1, ["没了"]],
  [{}, 100, 1, ["次数已达上限"]],
  [{ maxBuyNum: 5, hasBuyNum: 1, cost: { type: 1, code: GOLD, num: 0 } }, 0, 4, []],
])("of %j with %i held, %i can be chosen", async (record, held, most, notices) => {
  const view = await offer(record, held);
  const { mult_opt_group, btn_buy } = view.ui;
  expect(mult_opt_group.max).toBe(most);
  tap(mult_opt_group.maxBtn!.node);
  tap(btn_buy.node);
  expect([told.filter(Boolean), bought]).toEqual([notices, notices.length ? [] : [most]]);
});

test("who wants more than can be bought is told what it lacks", async () => {
  for (const [maxBuyNum, held] of [[2, 100], [5, 70]] as const) {
    const { maxBtn, a1Btn } = (await offer({ maxBuyNum, hasBuyNum: 0 }, held)).ui.mult_opt_group;
    tap(maxBtn!.node);
    tap(a1Btn!.node);
  }
  expect(told).toEqual(["已达上限", "货币不足"]);
});

test("as many as are short are offered at first, as far as the player can pay", async () => {
  for (const held of [100, 70]) tap((await offer({ hasBuyNum: 0, buyNum: 3 }, held)).ui.btn_buy.node);
  expect(bought).toEqual([3, 2]);
});

test("who confirms an offer just as it ends buys nothing", async () => {
  let isOn = true;
  const view = await offer({ hasBuyNum: 0, isDue: () => isOn, endText: "已结束" }, 100);
  isOn = false;
  tap(view.ui.btn_buy.node);
  expect([told, bought]).toEqual([["已结束"], []]);
});

test("diamonds are asked for once more", async () => {
  const view = await offer({ cost: { type: 1, code: DIAMOND, num: 30 }, hasBuyNum: 0, source: "" }, 100);
  tap(view.ui.btn_buy.node);
  expect(UIMgr.Ins.isOpenAndShowed(ItemBuyView)).toBe(false);
  await onScreen("CommonTipsDialog");
  const { toggle, btn_confirm } = UIMgr.Ins.getView<CommonTipsDialog>("CommonTipsDialog")!.ui;
  expect([toggle.node.active, bought]).toEqual([false, []]);
  tap(btn_confirm.node);
  expect(bought).toEqual([1]);
});

test("every further attempt has its price, which begins anew at midnight", async () => {
  const costs = [[1, DIAMOND, 20], [1, DIAMOND, 40], [1, DIAMOND, 60, 1, GOLD, 5]];
  fillTable(PublicBuyCostLO, costs.map((cost, i) => ({ type: 7, num: i + 1, costs: new CostList(cost) })));
  WalletModule.Ins.setCurrency(DIAMOND, 170);
  WalletModule.Ins.setCurrency(GOLD, 90);
  const itemCfg = { type: 1, code: GOLD, num: 1 };
  const record = { itemCfg, moduleId: 7, hasBuyNum: 1, maxBuyNum: 9, buyCB: (count: number) => void bought.push(count) };
  const view = UIMgr.Ins.open(CommonBuyTimesPanel, UILayerType.View, record);
  await onScreen(CommonBuyTimesPanel);
  tap(view.ui.mult_opt_group.maxBtn!.node);
  const amounts = view.ui.btn_buy.costNode!.getComponentsInChildren(GameLabel).map(({ string }) => string);
  expect([amounts, view.ui.btn_buy.string, view.ui.base_item.num?.string]).toEqual([["160", "10"], "兑换3次", "1"]);
  tap(view.ui.btn_buy.node);
  expect(bought).toEqual([3]);
  UIMgr.Ins.open(CommonBuyTimesPanel, UILayerType.View, record);
  await onScreen(CommonBuyTimesPanel);
  PlayerModule.Ins.dispatchEvent(PlayerModuleEventType.OnNewDayPush);
  expect([UIMgr.Ins.isOpenAndShowed(CommonBuyTimesPanel), told]).toEqual([false, ["价格已更新"]]);
});

test("an activity's goods are taken within its limit, and the dialog waits for the answer where it's told to", async () => {
  WalletModule.Ins.setCurrency(GOLD, 100);
  const goods = { activityCode: 88, rewards: [[1, DIAMOND, 5]], ext: [[1, GOLD, 30]], max: 5, key: 3 };
  vi.spyOn(ActivityModule.Ins, "isOpen").mockReturnValue(true);
  const record = { ...goods, showview: true, buyFun_Actview88UseView: (count: number) => bought.push(count) };
  const view = UIMgr.Ins.open(Actview88UseView, UILayerType.View, record);
  await onScreen(Actview88UseView);
  tap(view.ui.mult_opt_group.maxBtn!.node);
  expect([view.ui.btn_buy.cost?.num, view.ui.base_item.num?.string]).toEqual([60, "10"]);
  tap(view.ui.btn_buy.node);
  expect([bought, UIMgr.Ins.isOpenAndShowed(Actview88UseView)]).toEqual([[2], true]);
  ActivityModule.Ins.dispatchEvent(ActivityModuleEventType.ON_OPE_CB, [{ code: 1 }], {});
  expect(UIMgr.Ins.isOpenAndShowed(Actview88UseView)).toBe(false);
});
