import { expect, test, vi } from "vitest";
import { PropertyColorLO } from "@/config/item";
import { BaseItemType } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UpdateMgr } from "@/extension/update/UpdateMgr";
import type { Listener } from "@/extension/eventListener/Listener";
import { List } from "@/extension/basecore/List";
import { LogMgr } from "@/extension/log/LogMgr";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { BagModule, BagModuleEventType } from "@/module/bag/BagModule";
import { EntityDataLoader } from "@/module/common/entites/EntityDataLoader";
import { EntityDataParser } from "@/module/common/entites/EntityDataParser";
import { ServerRewardList } from "@/module/common/entites/ServerRewardList";
import "@/module/bag/ItemEntity";
import { PlayerFrameModule } from "@/module/player/PlayerFrameModule";
import "@/module/common/CommonModule";
import "@/module/common/itemDetails";
import { NoticeMgr } from "@/module/notice/NoticeMgr";
import { NoticeType } from "@/module/notice/NoticeType";
import "@/module/wallet/CurrencyEntity";
import { WalletModule } from "@/module/wallet/WalletModule";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import { fillTable } from "../support/tables";

const BONE = 30000001;
const TREAT = 30000002;
/** When items expire: long after the tests. */
const [SOON, LATER] = [4e9, 5e9];

function heard(on: Pick<Listener, "addListener">, ...events: number[]): number[] {
  const all: number[] = [];
  for (const event of events) on.addListener(event, () => all.push(event));
  return all;
}

test("the wallet takes the server's amounts by currency code and announces each", () => {
  const wallet = WalletModule.Ins;
  const events = heard(wallet, Currency.EPropertyTypeDiamond, Currency.EPropertyTypeGold, Currency.EPropertyTypeArena);
  wallet.updateForm({ money: new List(100, 2000) }, false);
  expect([1, 2, 3].map((code) => wallet.getCurrency(code))).toEqual([100, 2000, 0]);
  expect(events).toEqual([Currency.EPropertyTypeDiamond, Currency.EPropertyTypeGold]);
  const { updateDataDt } = wallet;
  wallet.updateForm({ money: new List() });
  expect([wallet.getCurrency(1), wallet.updateDataDt]).toEqual([100, updateDataDt]);
});

test("items of one code count together, and those that expire first are spent first", () => {
  const bag = BagModule.Ins;
  bag.updateItemInfo([
    { code: BONE, num: 5 },
    { code: BONE, num: 3, expiredDt: LATER },
    { code: BONE, num: 1, expiredDt: SOON },
    { code: TREAT },
  ]);
  expect([BONE, TREAT, 7].map((code) => bag.getItemNumByID(code))).toEqual([9, 0, 0]);
  bag.removeItem({ code: BONE, num: 2 });
  bag.addItem({ code: BONE, num: 10 });
  expect(bag.getItemNumByID(BONE)).toBe(17);
  expect(bag.allItems.getArray().map(({ uuid, num }) => [uuid, num])).toEqual([[`${BONE}_${LATER}`, 2], [`${BONE}_0`, 15]]);
});

test("a cost that comes before the reward it is paid from leaves the right count", () => {
  BagModule.Ins.removeItem({ code: BONE, num: 3 });
  BagModule.Ins.addItem({ code: BONE, num: 5 });
  expect(BagModule.Ins.getItemNumByID(BONE)).toBe(2);
});

test("who watches an item hears of its changes only", () => {
  const bag = BagModule.Ins;
  const calls: string[] = [];
  bag.addItemListen(BONE, () => calls.push("bone"));
  bag.addItemListen(TREAT, () => calls.push("treat"));
  const { Refresh, Update } = BagModuleEventType;
  const events = heard(bag, Refresh, Update);
  bag.updateItemInfo([{ code: BONE, num: 1 }]);
  bag.updateItemInfo([{ code: BONE, num: 1 }, { code: TREAT, num: 1 }]);
  bag.removeItem({ code: BONE, num: 1 });
  expect(calls).toEqual(["bone", "treat", "bone"]);
  expect(events).toEqual([Refresh, Update, Refresh, Update, Update]);
});

test.each<[string, [number, number, number][], boolean]>([
  ["nothing", [], true],
  ["none of what isn't held", [[Entity.EEntityTypeItem, TREAT, 0]], true],
  ["one item in two entries, together too much", [[Entity.EEntityTypeItem, BONE, 3], [Entity.EEntityTypeItem, BONE, 3]], false],
  ["two entries that are just there", [[Entity.EEntityTypeItem, BONE, 3], [Entity.EEntityTypeItem, BONE, 2]], true],
  ["a currency for which another stands in", [[Entity.EEntityTypeMoney, 1, 13]], true],
  ["both, though one can't pay twice", [[Entity.EEntityTypeMoney, 1, 12], [Entity.EEntityTypeMoney, 23, 2]], false],
  ["a kind that nobody holds", [[Entity.EEntityTypeCan, 1, 1]], false],
])("a cost of %s", (_, cost, enough) => {
  fillTable(PropertyColorLO, [{ type: 1, code: 1, name: "钻石", re_code: 23 }, { type: 1, code: 23 }]);
  WalletModule.Ins.updateForm({ money: List.of([10]) });
  WalletModule.Ins.setCurrency(23, 3);
  BagModule.Ins.addItem({ code: BONE, num: 5 });
  const told = vi.spyOn(PopMgr.Ins, "show").mockReturnValue();
  expect([EntityDataLoader.Ins.checkEnough(cost), told.mock.calls.length]).toEqual([enough, 0]);
  expect([EntityDataLoader.Ins.checkEnough(cost, true), told.mock.calls.length]).toEqual([enough, enough ? 0 : 1]);
});

test("a reward stands in the order of its kinds, and counts once in however many lists it is", () => {
  const read = (reward: object): ServerRewardList => EntityDataParser.Ins.getRewardFromSClientReward(reward);
  const frame = { frameId: 7 };
  const first = read({ frames: [frame], items: [{ code: BONE, num: 2 }], money: [{ code: 2, num: 5 }] });
  const both = new ServerRewardList([...first.parsers, ...read({ items: [{ code: BONE, num: 1 }] }).parsers]);
  expect(both.rewardList.cloneJsList().map(({ type, code, num }) => [type, code, num])).toEqual([
    [Entity.EEntityTypeMoney, 2, 5], [Entity.EEntityTypeItem, BONE, 2], [Entity.EEntityTypeFrame, 7, 1], [Entity.EEntityTypeItem, BONE, 1],
  ]);
  both.handleClientReward();
  first.handleClientReward();
  expect([BagModule.Ins.getItemNumByID(BONE), WalletModule.Ins.getCurrency(2), PlayerFrameModule.Ins.getFrame(7)]).toEqual([3, 5, frame]);
});

test("what a reply changes is news once, and its red dots are asked once after it", () => {
  const events = heard(BagModule.Ins, BagModuleEventType.Update);
  const ask = vi.fn(() => BagModule.Ins.getItemNumByID(TREAT) > 1);
  NoticeMgr.Ins.registerCB(NoticeType.bagEntryRedpoint, ask);
  const items = List.of([BONE, TREAT, BONE, TREAT].map((code) => ({ code, num: 1 })));
  EntityDataParser.Ins.handleClientRewardAndCost({ items }, { items: List.of([{ code: BONE, num: 1 }]) }, false);
  expect([events.length, ask.mock.calls.length]).toEqual([1, 0]);
  NoticeMgr.Ins.checkSoon();
  UpdateMgr.Ins.onUpdate(1);
  expect([ask.mock.calls.length, NoticeMgr.Ins.isNoticeShow(NoticeType.bagEntryRedpoint)]).toEqual([1, true]);
});

test("a currency without a row still has its amount, and screens that show it report it", () => {
  const reported = vi.spyOn(LogMgr, "logError").mockReturnValue();
  WalletModule.Ins.setCurrency(6, 40);
  const loader = EntityDataLoader.Ins.getDataLoaderByTypeCode(Entity.EEntityTypeMoney, 6)!;
  expect(loader.hasNum).toBe(40);
  expect(loader.getItemRenderData(BaseItemType.Normal)).toMatchObject({ name: "", icon: "" });
  const error = new Error("货币配置不存在 code: 6");
  expect(reported).toHaveBeenCalledWith(error);
  expect(() => loader.config).toThrow(error);
});

test("a reward that is still shown when the player's data come anew counts no second time", () => {
  const reward = EntityDataParser.Ins.getRewardFromSClientReward({ items: List.of([{ code: BONE, num: 8 }]) });
  SocketMgr.Ins.markHeldAsApplied();
  BagModule.Ins.updateItemInfo([{ code: BONE, num: 8 }]);
  reward.handleClientReward();
  expect(BagModule.Ins.getItemNumByID(BONE)).toBe(8);
});
