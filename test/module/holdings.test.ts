import { expect, test } from "vitest";
import type { Listener } from "@/extension/eventListener/Listener";
import { List } from "@/extension/basecore/List";
import { BagModule, BagModuleEventType } from "@/module/bag/BagModule";
import { EntityDataLoader } from "@/module/common/entites/EntityDataLoader";
import "@/module/wallet/CurrencyEntity";
import { WalletModule } from "@/module/wallet/WalletModule";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";

const BONE = 30000001;
const TREAT = 30000002;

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
  expect(events).toEqual([1, 2]);
  const { updateDataDt } = wallet;
  wallet.updateForm({ money: new List() });
  expect([wallet.getCurrency(1), wallet.updateDataDt]).toEqual([100, updateDataDt]);
});

test("items of one code count together, and those that expire first are spent first", () => {
  const bag = BagModule.Ins;
  bag.updateItemInfo([
    { code: BONE, num: 5 },
    { code: BONE, num: 3, expiredDt: 2000 },
    { code: BONE, num: 1, expiredDt: 1000 },
    { code: TREAT },
  ]);
  expect([BONE, TREAT, 7].map((code) => bag.getItemNumByID(code))).toEqual([9, 0, 0]);
  bag.removeItem({ code: BONE, num: 2 });
  bag.addItem({ code: BONE, num: 10 });
  expect(bag.getItemNumByID(BONE)).toBe(17);
  expect(bag.allItems.getArray().map(({ uuid, num }) => [uuid, num])).toEqual([[`${BONE}_2000`, 2], [`${BONE}_0`, 15]]);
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
  const events = heard(bag, BagModuleEventType.Refresh, BagModuleEventType.Update);
  bag.updateItemInfo([{ code: BONE, num: 1 }]);
  bag.updateItemInfo([{ code: BONE, num: 1 }, { code: TREAT, num: 1 }]);
  bag.removeItem({ code: BONE, num: 1 });
  expect(calls).toEqual(["bone", "treat", "bone"]);
  expect(events).toEqual([3, 2, 3, 2, 2]);
});

test("a currency without a row still has its amount", () => {
  WalletModule.Ins.setCurrency(6, 40);
  const loader = EntityDataLoader.Ins.getDataLoaderByTypeCode(Entity.EEntityTypeMoney, 6)!;
  expect(loader.hasNum).toBe(40);
  expect(() => loader.name).toThrow("货币配置不存在 code: 6");
});
