import { beforeEach, expect, test, vi } from "vitest";
import { ItemLO } from "@/config/item";
import type { ItemSelecter } from "@/component/ui/item/ItemSelecter";
import { UIMgr } from "@/core/manager/UIMgr";
import { TimerManager } from "@/core/manager/TimerManager";
import { NodeRecordEventType } from "@/core/nodeRecord/NodeRecordEventType";
import { NodeRecordMgr } from "@/core/nodeRecord/NodeRecordMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { List } from "@/extension/basecore/List";
import { SentRequest } from "@/extension/socket/SentRequest";
import { UILayerType } from "@/extension/view/ViewEnums";
import { BagItemProbabilityView } from "@/module/bag/BagItemProbabilityView";
import { BagItemUseView, BagNonselectableItemUsePanel, type ItemUseData } from "@/module/bag/BagItemUseView";
import { BagModule, BagModuleEventType } from "@/module/bag/BagModule";
import { BAG_ITEM_TYPE } from "@/module/bag/bagSelecters";
import { BagView } from "@/module/bag/BagView";
import type { ItemDataLoader } from "@/module/bag/ItemEntity";
import { EPropType_Prop_Enum as ItemType } from "@/proxy/proto/PropProto";
import { BagProxy } from "@/proxy/proxy/BagProxy";
import { onScreen, until } from "../support/client";
import { tap } from "../support/scene";
import { fillTable } from "../support/tables";
import { startViews } from "../support/views";

const [BONE, TREAT, CHOICE, FRAGMENT, BOX] = [1, 2, 3, 4, 5];
const NOTHING_CHOSEN = "请选择道具再使用";
let told: unknown[];
let sent: object[];

beforeEach(() => {
  startViews();
  fillTable(ItemLO, [
    { id: BONE, name: "骨头", color: 2, type: ItemType.EPropTypeGemeral },
    { id: TREAT, name: "狗粮", color: 3, type: ItemType.EPropTypeGemeral },
    { id: CHOICE, name: "自选盒", color: 5, type: ItemType.EPropTypeSelectBox, useType: 1, effect: "[[3,1,10],[3,2,20]]" },
    { id: FRAGMENT, name: "碎片", color: 4, type: ItemType.EPropTypeChip2, effect: '{"pool":[[3,2,1]],"compoundNum":10}' },
    {
      id: BOX, name: "礼盒", color: 5, type: ItemType.EPropTypeFixedBox, useType: 1, effect: "[[3,1,10]]", rewardsShow: "[[3,1,10,10000]]",
    },
  ]);
  BagModule.Ins.updateItemInfo([BONE, TREAT, CHOICE, FRAGMENT, BOX].map((code) => ({ code, num: 25 })));
  [told, sent] = [[], []];
  vi.spyOn(PopMgr.Ins, "show").mockImplementation((text) => void told.push(text));
  for (const request of ["UsePropRequest", "CompoundRequest"] as const) {
    vi.spyOn(BagProxy.Ins, request).mockImplementation((fields?: object) => {
      sent.push({ request, ...fields });
      return new SentRequest();
    });
  }
});

async function open<T extends typeof BagItemUseView>(panel: T, code: number, rest: Partial<ItemUseData> = {}): Promise<BagItemUseView> {
  const itemInfo = BagModule.Ins.allItems.getArray().find((item) => item.code === code)!;
  const view = UIMgr.Ins.open(panel, UILayerType.View, { itemInfo, ...rest });
  await onScreen(panel);
  return view;
}

test("a box of choice is opened for what is ticked, and the reply closes the panel", async () => {
  const view = await open(BagItemUseView, CHOICE);
  const { list, count, btn_use } = view.ui;
  tap(btn_use.node);
  expect([told, sent]).toEqual([[NOTHING_CHOSEN], []]);
  const choice = (index: number) => list.getItemCompByIndex<ItemSelecter>(index)!.ui;
  tap(choice(0).toggle.node);
  tap(choice(1).item.node);
  tap(count.maxBtn!.node);
  tap(btn_use.node);
  expect(sent).toEqual([{ request: "UsePropRequest", code: CHOICE, num: 25, id: TREAT }]);
  BagModule.Ins.dispatchEvent(BagModuleEventType.UseBagItem, {});
  expect(UIMgr.Ins.isOpenAndShowed(BagItemUseView)).toBe(false);
});

test("a box that was opened is reported once, by its code", () => {
  const boxes: unknown[] = [];
  NodeRecordMgr.Ins.addListener(NodeRecordEventType.box, (_event, [code]) => boxes.push(code));
  BagProxy.Ins.UsePropRResponse!({ clientCost: { items: List.of([{ code: BOX, num: 1 }]) } } as never, []);
  expect(boxes).toEqual([BOX]);
});

test("of a box with a single choice the player sees what it holds, and needs no tick", async () => {
  fillTable(ItemLO, [
    { id: BONE, name: "骨头", color: 2, type: ItemType.EPropTypeGemeral },
    { id: CHOICE, name: "自选盒", color: 5, type: ItemType.EPropTypeSelectBox, useType: 1, effect: "[[3,1,10]]" },
  ]);
  const { ui } = await open(BagItemUseView, CHOICE);
  tap(ui.btn_use.node);
  expect([ui.lb_name.string, sent]).toEqual(["骨头", [{ request: "UsePropRequest", code: CHOICE, num: 1 }]]);
});

test.each([
  [{ compoundNum: 10 }, 2],
  [{}, 25],
])("fragments are put together as often as there are enough of them: %j", async (needed, num) => {
  const effect = JSON.stringify({ pool: [[3, BONE, 1]], ...needed });
  fillTable(ItemLO, [{ id: FRAGMENT, name: "碎片", type: ItemType.EPropTypeChip2, useType: 2, effect }, { id: BONE, name: "骨头" }]);
  const { ui } = await open(BagNonselectableItemUsePanel, FRAGMENT);
  tap(ui.count.maxBtn!.node);
  tap(ui.btn_use.node);
  expect(sent).toEqual([{ request: "CompoundRequest", code: FRAGMENT, num }]);
});

test("nothing is opened that there is no room for", async () => {
  const customUseFunc = vi.fn();
  const { ui } = await open(BagNonselectableItemUsePanel, BOX, { maxNum: 0, customUseFunc });
  tap(ui.btn_use.node);
  expect([told, sent, customUseFunc.mock.calls]).toEqual([["已达到神器背包上限"], [], []]);
});

test("what is chosen in the bag stays chosen while other things come and go", async () => {
  const view = UIMgr.Ins.open(BagView, UILayerType.View);
  await onScreen(BagView);
  const { list, lb_name, lb_num, filterBar } = view.ui;
  const codes = (): number[] => (list.dataProvider as ItemDataLoader[]).map(({ code }) => code);
  expect([codes(), lb_name.string]).toEqual([[FRAGMENT, TREAT, BONE], "碎片"]);
  tap(list.getItemByIndex(1)!);
  BagModule.Ins.removeItem({ code: FRAGMENT, num: 25 });
  BagModule.Ins.removeItem({ code: TREAT, num: 5 });
  expect([codes(), lb_name.string, lb_num.string]).toEqual([[TREAT, BONE], "狗粮", "x20"]);
  filterBar.setIndex(2);
  expect([codes(), lb_name.string]).toEqual([[BONE], "骨头"]);
});

test("the picture of a box leads to its odds, in the bag and where it's opened", async () => {
  const bag = UIMgr.Ins.open(BagView, UILayerType.View, { tab: BAG_ITEM_TYPE.GIFT });
  await onScreen(BagView);
  tap(bag.ui.list.getItemByIndex(1)!);
  tap(bag.ui.item.node);
  await onScreen(BagItemProbabilityView);
  UIMgr.Ins.close(BagItemProbabilityView);
  const { ui } = await open(BagNonselectableItemUsePanel, BOX);
  tap(ui.base_item.node);
  await onScreen(BagItemProbabilityView);
});

test("odds stand by quality, the best first", async () => {
  const view = UIMgr.Ins.open(BagItemProbabilityView, UILayerType.View, { dataString: "[[3,1,5,5000],[3,3,1,1234],[3,5,1,3766]]" });
  await onScreen(BagItemProbabilityView);
  const groups = view.ui.ScrollView.dataProvider as { color: number; items: { item: ItemDataLoader; probability: number }[] }[];
  expect(groups.map(({ color, items }) => [color, ...items.map(({ item }) => item.code)])).toEqual([[5, CHOICE, BOX], [2, BONE]]);
});

test("items leave the bag when they expire", async () => {
  const now = TimerManager.Ins.getServerTime();
  const onChange = vi.fn();
  BagModule.Ins.addItemListen(BONE, onChange);
  const ending = [{ code: BONE, num: 2, expiredDt: now + 60 }, { code: TREAT, num: 4, expiredDt: now - 1 }];
  BagModule.Ins.updateItemInfo([{ code: BONE, num: 3 }, ...ending]);
  expect([BONE, TREAT].map((code) => BagModule.Ins.getItemNumByID(code))).toEqual([5, 0]);
  onChange.mockClear();
  TimerManager.Ins.shift(60);
  await until(() => BagModule.Ins.getItemNumByID(BONE) === 3);
  expect(onChange).toHaveBeenCalledOnce();
});
