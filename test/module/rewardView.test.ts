import { beforeEach, expect, test, vi } from "vitest";
import { ItemLO, PropertyColorLO } from "@/config/item";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { registerGame } from "@/core/view/running";
import { NodeEvent } from "@/engine/Node";
import { TouchDispatcher } from "@/engine/Touch";
import { List } from "@/extension/basecore/List";
import { LogMgr } from "@/extension/log/LogMgr";
import { UpdateMgr } from "@/extension/update/UpdateMgr";
import { UIEventType, UILayerType } from "@/extension/view/ViewEnums";
import "@/module/bag/ItemEntity";
import { CommonModule, CommonModuleEventType } from "@/module/common/CommonModule";
import type { RewardCell } from "@/module/common/CommonRewardBaseItem";
import { CommonRewardView } from "@/module/common/CommonRewardView";
import { EntityDataLoader } from "@/module/common/entites/EntityDataLoader";
import { EntityDataParser, rewardPorts } from "@/module/common/entites/EntityDataParser";
import "@/module/common/itemDetails";
import type { ICommonRewardData, RepeatConfig } from "@/module/common/entites/ICommonRewardData";
import { addRewardPresenter } from "@/module/common/ShownRewards";
import { WalletModule } from "@/module/wallet/WalletModule";
import "@/module/wallet/CurrencyEntity";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { onScreen, until } from "../support/client";
import { settled } from "../support/game";
import { at, step, tap, tapAtTime } from "../support/scene";
import { fillTable } from "../support/tables";
import { startViews } from "../support/views";

const BONE = 30000001;
const [DIAMOND, GOLD] = [1, 2];
const { EEntityTypeItem: ITEM, EEntityTypeEquip: EQUIP } = Entity;
const money = (num: number, code = GOLD) => ({ money: List.of([{ type: 1, code, num }]) });
const reward = (num: number, code = GOLD): ICommonRewardData => {
  const serverReward = EntityDataParser.Ins.getRewardFromSClientReward(money(num, code));
  return { entityList: serverReward.rewardList, serverReward };
};
const held = (): number => WalletModule.Ins.getCurrency(GOLD);
const wait = (seconds: number): void => UpdateMgr.Ins.onUpdate(seconds);
/** The same frame by frame: one thing follows another. */
function pass(seconds: number): void {
  for (let left = seconds; left > 0; left -= 0.05) wait(0.05);
}

let closed: number;
beforeEach(() => {
  startViews();
  fillTable(PropertyColorLO, [{ type: 1, code: DIAMOND }, { type: 1, code: GOLD, name: "金币" }]);
  fillTable(ItemLO, [{ id: BONE, name: "骨头" }]);
  UserCacheMgr.Ins.login(1);
  closed = 0;
  CommonModule.Ins.addListener(CommonModuleEventType.CloseCommonRewardView, () => closed++);
});

const open = (record: ICommonRewardData): CommonRewardView => UIMgr.Ins.open(CommonRewardView, UILayerType.View, record);
async function show(record: ICommonRewardData): Promise<CommonRewardView> {
  const view = open(record);
  await onScreen(CommonRewardView);
  return view;
}

const shown = (view: CommonRewardView): number[] => (view.ui.list.dataProvider as RewardCell[]).map(({ entityLoader }) => entityLoader.num);

test("a reward counts once the pop-up has closed, with those that joined it; equal things are one", async () => {
  EntityDataParser.Ins.handleClientRewardAndCost(money(5));
  // The pop-up is still on its way.
  const view = await show(reward(3, DIAMOND));
  expect([shown(view), held()]).toEqual([[5, 3], 0]);
  await show(reward(1));
  expect([shown(view), held(), closed]).toEqual([[6, 3], 0, 0]);
  UIMgr.Ins.close(CommonRewardView, true);
  UIMgr.Ins.close(CommonRewardView, true);
  expect([held(), closed]).toEqual([6, 1]);
});

test("what a game has held back comes in one pop-up after its end", async () => {
  await show(reward(9));
  UIMgr.Ins.close(CommonRewardView, true);
  const end = registerGame();
  for (const num of [1, 2]) rewardPorts.show(reward(num));
  rewardPorts.show(reward(3, DIAMOND));
  end();
  await onScreen(CommonRewardView);
  expect(shown(UIMgr.Ins.getView(CommonRewardView)!)).toEqual([3, 3]);
});

test("the next draw takes the place of the last, which counts at once, and shows what each try brought", async () => {
  const view = await show(reward(5));
  await show({ ...reward(3), mulConfig: {} });
  await show(reward(3));
  expect([shown(view), held(), closed]).toEqual([[3, 3], 5, 0]);
});

test("the next draw takes the place of the last also while that comes in", async () => {
  const view = open({ ...reward(5), mulConfig: {} });
  await show({ ...reward(3), mulConfig: {} });
  expect([shown(view), held()]).toEqual([[3], 5]);
});

test("a reward isn't lost with a pop-up that can't open", async () => {
  vi.spyOn(PopMgr.Ins, "show").mockReturnValue();
  LogMgr.sink = () => {};
  vi.spyOn(open(reward(5)), "initRunData").mockImplementation(() => {
    throw new Error("broken");
  });
  await until(() => !UIMgr.Ins.isOpen(CommonRewardView));
  expect([held(), closed]).toEqual([5, 1]);
});

test("what a reward is opens over it, wherever that stands", async () => {
  const entityList = EntityDataLoader.Ins.getRewardList([{ type: ITEM, code: BONE }]);
  const view = UIMgr.Ins.open(CommonRewardView, UILayerType.ExtGame, { entityList });
  await onScreen(CommonRewardView);
  pass(1);
  tap(view.ui.list.getItemNodeByIndex(0)!);
  await onScreen("ItemSimpleDetailView");
  expect(UIMgr.Ins.getTopView(UILayerType.ExtGame)!.name).toBe("ItemSimpleDetailView");
});

test("a tap hurries the rewards, and a later one beside them closes", async () => {
  const bones = Array.from({ length: 30 }, () => ({ type: ITEM, code: BONE }));
  const view = await show({ entityList: EntityDataLoader.Ins.getRewardList(bones), mulConfig: {} });
  const visible = (): number => view.ui.list.content.node.children.filter(({ opacity }) => opacity > 0).length;
  const beside = at(view.root, 0, 600);
  expect(visible()).toBeLessThan(30);
  tap(beside);
  expect(visible()).toBe(30);
  tap(beside);
  expect(UIMgr.Ins.isOpen(CommonRewardView)).toBe(true);
  wait(1);
  tap(beside);
  await until(() => !UIMgr.Ins.isOpen(CommonRewardView));
});

test("a tap between the rewards closes, too, though their list takes it", async () => {
  const { ui: { list } } = await show(reward(1));
  wait(3);
  wait(1);
  tap(at(list.node, -list.node.width / 2 + 5));
  await until(() => !UIMgr.Ins.isOpen(CommonRewardView));
});

test("the window stays in its place as the buttons and amounts for another draw appear", async () => {
  const bones = Array.from({ length: 9 }, () => ({ type: ITEM, code: BONE }));
  const mulConfig: RepeatConfig = { getTip1: () => "确定", getTip2: () => "再抽十次", getResourceBarData: () => [[1, GOLD]] };
  const { ui, root } = await show({ entityList: EntityDataLoader.Ins.getRewardList(bones), mulConfig });
  step();
  const { y } = ui.stage.worldRect;
  tap(at(root, 0, 600));
  step();
  expect([ui.bottom.opacity, ui.resource_bar.node.active, ui.stage.worldRect.y]).toEqual([255, true, y]);
});

test("the second one of two quick taps that hurry the rewards doesn't draw again", async () => {
  const bones = Array.from({ length: 30 }, () => ({ type: ITEM, code: BONE }));
  const confirmHandle = vi.fn();
  const mulConfig: RepeatConfig = { getTip2: () => "再抽十次", confirmHandle };
  const { ui } = await show({ entityList: EntityDataLoader.Ins.getRewardList(bones), mulConfig });
  const now = performance.now() + 1000;
  vi.spyOn(performance, "now").mockReturnValue(now + 60);
  for (const time of [now, now + 290]) tapAtTime(ui.open_crystal_btn.node, time);
  expect([ui.bottom.opacity, confirmHandle.mock.calls]).toEqual([255, []]);
  tapAtTime(ui.open_crystal_btn.node, now + 400);
  expect(confirmHandle).toHaveBeenCalledWith(10);
});

test.each<[string, Partial<ICommonRewardData>, number, boolean]>([
  ["a few rewards close by themselves", {}, 9, true],
  ["many wait to be read", {}, 10, false],
  ["so does another try", { mulConfig: {} }, 1, false],
])("%s", async (_title, more, num, isClosed) => {
  const rewards = Array.from({ length: num }, (_, i) => ({ type: EQUIP, code: i }));
  await show({ entityList: EntityDataLoader.Ins.getRewardList(rewards), ...more });
  pass(2.5);
  expect(UIMgr.Ins.isOpen(CommonRewardView)).toBe(true);
  pass(2);
  expect(UIMgr.Ins.isOpenAndShowed(CommonRewardView)).toBe(!isClosed);
});

test("a tap that comes as the rewards close by themselves isn't for what lies beneath, but for its way out", async () => {
  const help = UIMgr.Ins.open("CommonRulerHelperView", UILayerType.View);
  await onScreen("CommonRulerHelperView");
  help.root.y += 400;
  await show(reward(1));
  pass(1);
  TouchDispatcher.Ins.touchedAt = 0;
  const tapped = vi.fn();
  help.root.on(NodeEvent.TouchEnd, tapped);
  UIMgr.Ins.close(CommonRewardView);
  tap(help.root);
  expect([UIMgr.Ins.isOpen(CommonRewardView), tapped.mock.calls.length]).toEqual([true, 0]);
  await until(() => !UIMgr.Ins.isOpen(CommonRewardView));
  tap({ x: 0, y: -600 });
  pass(0.5);
  expect(UIMgr.Ins.isOpenAndShowed("CommonRulerHelperView"), "nobody has seen yet that they're gone").toBe(true);
  tap(help.getElm("btn_close")!);
  await until(() => !UIMgr.Ins.isOpen("CommonRulerHelperView"));
});

test("a tap where the window beneath has its way out leaves that as well", async () => {
  const help = UIMgr.Ins.open("CommonRulerHelperView", UILayerType.View);
  await onScreen("CommonRulerHelperView");
  // As high as that of most windows.
  help.root.y += 400;
  await show(reward(1));
  const way = at(help.getElm("btn_close")!);
  tap(way);
  expect(UIMgr.Ins.isOpen("CommonRulerHelperView")).toBe(true);
  pass(1);
  tap(way);
  await until(() => !UIMgr.Ins.isOpen(CommonRewardView) && !UIMgr.Ins.isOpen("CommonRulerHelperView"));
});

test("what is new presents itself before it takes its place", async () => {
  const present = vi.fn(() => "HeroGetView");
  const undo = addRewardPresenter(ITEM, () => present);
  const view = await show({ entityList: EntityDataLoader.Ins.getRewardList([{ type: ITEM, code: BONE }]) });
  const cell = view.ui.list.getItemNodeByIndex(0)!;
  const close = (): void => UIMgr.Ins.dispatchEvent(UIEventType.Close, "HeroGetView");
  wait(5);
  // The back key sends away what is still on its way.
  close();
  expect([cell.opacity, present.mock.calls.length]).toEqual([0, 2]);
  UIMgr.Ins.dispatchEvent(UIEventType.Open, "HeroGetView");
  close();
  expect(cell.opacity).toBe(255);
  undo();
});

test("who taps hurries past the others, not past what is new", async () => {
  const present = vi.fn(() => "HeroGetView");
  const undo = addRewardPresenter(ITEM, () => present);
  const others = Array.from({ length: 9 }, (_, code) => ({ type: EQUIP, code }));
  await show({ entityList: EntityDataLoader.Ins.getRewardList([...others, { type: ITEM, code: BONE }]) });
  expect(present).not.toHaveBeenCalled();
  tap({ x: 0, y: 600 });
  expect(present).toHaveBeenCalledOnce();
  undo();
});

test("what comes by itself presents nobody while the player is busy", async () => {
  const present = vi.fn(() => "HeroGetView");
  const undo = addRewardPresenter(ITEM, () => present);
  const record = { entityList: EntityDataLoader.Ins.getRewardList([{ type: ITEM, code: BONE }]) };
  let isFree = false;
  UIMgr.Ins.openUnasked(CommonRewardView, () => open(record), () => isFree);
  await settled();
  expect(present).not.toHaveBeenCalled();
  isFree = true;
  await until(() => present.mock.calls.length);
  undo();
});

test("what is won in a game brings no pop-up over it that waits unseen", async () => {
  UIMgr.Ins.openUnasked(CommonRewardView, () => open(reward(5)), () => false);
  const end = registerGame();
  rewardPorts.show(reward(3, DIAMOND));
  await settled();
  expect(UIMgr.Ins.isOpenAndShowed(CommonRewardView)).toBe(false);
  end();
  await onScreen(CommonRewardView);
  expect(shown(UIMgr.Ins.getView(CommonRewardView)!)).toEqual([5, 3]);
});

test("what the player has bought shows at once, whatever joins it by itself while it's on its way", async () => {
  const view = open(reward(5));
  UIMgr.Ins.openUnasked(CommonRewardView, () => open(reward(3, DIAMOND)), () => false);
  await onScreen(CommonRewardView);
  expect(shown(view)).toEqual([5, 3]);
});

test("rewards that come meanwhile don't cover what presents itself", async () => {
  const undo = addRewardPresenter(ITEM, () => () => UIMgr.Ins.open("CommonTipsDialog", UILayerType.View, {}).name);
  const view = await show({ entityList: EntityDataLoader.Ins.getRewardList([{ type: ITEM, code: BONE }]) });
  await onScreen("CommonTipsDialog");
  rewardPorts.show(reward(5));
  expect(UIMgr.Ins.getTopView(UILayerType.View)!.name).toBe("CommonTipsDialog");
  UIMgr.Ins.close("CommonTipsDialog", true);
  wait(1);
  expect(view.ui.list.dataProvider).toHaveLength(2);
  expect(view.ui.list.getItemNodeByIndex(1)!.opacity).toBe(255);
  undo();
});

const price = (): never => EntityDataLoader.Ins.getDataLoaderByTypeCode(1, 2) as never;
const priceOf = (num: number) => (): never => EntityDataLoader.Ins.getDataLoader({ type: 1, code: 2, num }) as never;
test.each<[RepeatConfig, string[], string[]]>([
  [{ getTip1: () => "再开1次", getTip2: () => "再开10次", getCost1: price, getCost2: price }, ["再开1次", "x1"], ["再开10次", "x10"]],
  [{ getTip1: () => "1", getTip2: () => "10", getCost1: priceOf(100), getCost2: priceOf(900) }, ["1", "x100"], ["10", "x900"]],
  [{ getTip1: () => "确定", getTip2: () => "再开4次", getCost2: price }, ["确定", ""], ["再开4次", ""]],
  [{ getTip1: () => "确定", getTip2: () => null }, ["确定", ""], ["", ""]],
])("the buttons of a draw: %#", async (mulConfig, first, second) => {
  const counts: number[] = [];
  const view = await show({ ...reward(1), mulConfig: { ...mulConfig, confirmHandle: (count) => counts.push(count) } });
  wait(1);
  const buttons = [view.ui.sure_btn, view.ui.open_crystal_btn];
  const look = buttons.map(({ node, costNode, costNum, string }) => [node.active ? string : "", costNode!.active ? costNum!.string : ""]);
  expect(look).toEqual([first, second]);
  for (const { node } of buttons) if (node.active) tap(node);
  expect(counts).toEqual(second[0] ? [1, 10] : [1]);
});

test("an ad is offered while some are left, and played when the wait is over", async () => {
  const [told, played] = [vi.spyOn(PopMgr.Ins, "addMidMsg").mockReturnValue(), vi.spyOn(SDKMgr.Ins, "playAds").mockReturnValue()];
  let [watched, last] = [1, 1e10];
  const advConfig = {
    advWatchMaxTimes: 3,
    advWatchCd: 60,
    ad_position: "FriendCanReward" as const,
    advTipsTxt: "观看后本次收益双倍",
    getCurAdvWatchTimes: () => watched,
    getLastWatchAdvDt: () => last,
  };
  const { adv } = (await show({ ...reward(1), advConfig })).ui;
  wait(1);
  expect(adv.ui.btn_ad.string).toBe("(2/3)");
  tap(adv.ui.btn_ad.node);
  last = 0;
  CommonModule.Ins.dispatchEvent(CommonModuleEventType.CommonRewardViewRefreshAdvState);
  tap(adv.ui.btn_ad.node);
  expect([told.mock.calls, played.mock.calls]).toEqual([
    [["正在冷却中，请稍后"]],
    [[{ ad_position: "FriendCanReward", ad_key: "steak" }]],
  ]);
  watched = 3;
  CommonModule.Ins.dispatchEvent(CommonModuleEventType.CommonRewardViewRefreshAdvState);
  expect(adv.node.active).toBe(false);
});
