import { beforeEach, expect, test, vi } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { Node } from "@/engine/Node";
import { List } from "@/extension/basecore/List";
import { UIEventType, UILayerType } from "@/extension/view/ViewEnums";
import { BattleMgr } from "@/module/battle/BattleMgr";
import { BattleModule, BattleModuleEventType } from "@/module/battle/BattleModule";
import { BattleModuleConfig } from "@/module/battle/vos/BattleModuleConfig";
import type { BattleVo } from "@/module/battle/vos/BattleVo";
import "@/module/wallet/CurrencyEntity";
import { WalletModule } from "@/module/wallet/WalletModule";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import { until } from "../../support/client";
import { startViews } from "../../support/views";

const TYPE = BattleType.EBattleTypeChampion;
let left: string[];
let config: BattleModuleConfig;

const receive = (uuid: string, groupId = "", battleType = TYPE): void =>
  BattleModule.Ins.receiveBattle({
    info: { uuid }, groupId, battleType, isValid: true,
    clientReward: { money: List.of([{ type: 1, code: 1, num: 100 }]) },
  });
const queue = (): string[] => {
  const runtime = BattleMgr.Ins.getRuntime(TYPE);
  return [runtime.firstBattle(), runtime.nextBattle()].filter(Boolean);
};

beforeEach(() => {
  left = [];
  BattleMgr.Ins.init(new Node("battles"));
  config = new BattleModuleConfig();
  config.openView = vi.fn();
  BattleModule.Ins.setConfig(TYPE, config);
  BattleModule.Ins.addListener(BattleModuleEventType.BattleDataRemoved, (_event, [battle]: BattleVo[]) => left.push(battle!.uuid));
});

test("of two battles that wait, the newer one is shown", () => {
  receive("a");
  receive("b");
  BattleMgr.Ins.startBattle(TYPE);
  expect([queue(), left]).toEqual([["b"], ["a"]]);
  expect(config.openView).toHaveBeenCalledOnce();
});

test("battles of older groups go, and their result with them", () => {
  config.keepOnlyOne = false;
  const closed = vi.fn();
  BattleModule.Ins.addListener(BattleModuleEventType.ForceCloseBattleResultView, closed);
  receive("a", "1");
  receive("b", "1");
  receive("c");
  const runtime = BattleMgr.Ins.getRuntime(TYPE);
  expect(BattleMgr.Ins.clearBattleExpectNewOneGroup(runtime)).toBe(false);
  receive("d", "2");
  expect(BattleMgr.Ins.clearBattleExpectNewOneGroup(runtime)).toBe(true);
  expect([queue(), left]).toEqual([["d"], ["a", "b", "c"]]);
  expect(closed).toHaveBeenCalledOnce();
});

test.each<[string, gold: number, (uuid: string) => void, type?: BattleType]>([
  ["ended twice", 100, (uuid) => [uuid, uuid].forEach((one) => BattleMgr.Ins.endBattle(one))],
  ["never shown", 100, () => (receive("b"), BattleMgr.Ins.startBattle(TYPE))],
  ["whose screen goes", 100, () => BattleMgr.Ins.getRuntime(TYPE).destory()],
  ["paid by its feature", 0, (uuid) => (BattleModule.Ins.getBattleByUUID(uuid)!.markHandleRewarded(), BattleMgr.Ins.endBattle(uuid))],
  ["from before a reconnect", 0, (uuid) => (BattleModule.Ins.onLoginData(), BattleMgr.Ins.endBattle(uuid))],
  ["after a midnight", 100, (uuid) => (WalletModule.Ins.updateForm({ money: List.of([100]) }), BattleMgr.Ins.endBattle(uuid))],
  ["seen again", 0, (uuid) => BattleMgr.Ins.endBattle(uuid), BattleType.EBattleTypeBattleBack],
  ["of the idle stages", 0, (uuid) => BattleMgr.Ins.endBattle(uuid), BattleType.EBattleTypeHangUpSystem],
])("a battle %s pays %i", (_, gold, leave, type) => {
  receive("a", "", type);
  expect(BattleModule.Ins.getBattleByUUID("a")!.clientReward?.money?.get(0)?.num).toBe(100);
  leave("a");
  expect([BattleModule.Ins.getBattleByUUID("a"), WalletModule.Ins.getCurrency(Currency.EPropertyTypeDiamond)]).toEqual([undefined, gold]);
});

test("the device remembers the speed", () => {
  UserCacheMgr.Ins.login(1);
  BattleModule.Ins.cacheVo.speed = 2;
  BattleModule.Ins.saveCacheData();
  expect(new BattleModule().cacheVo.speed).toBe(2);
});

test("parameters go with their battle, and no key comes twice", () => {
  const start = (uuid: string): string => {
    receive(uuid);
    return (BattleModule.Ins.getBattleByUUID(uuid)!.clientKey = BattleModule.Ins.cacheCustomParams({ bossTips: uuid }));
  };
  const keys = [start("a"), start("b")];
  BattleMgr.Ins.endBattle("a");
  keys.push(start("c"));
  expect(new Set(keys).size).toBe(3);
  expect(["a", "b", "c"].map((uuid) => BattleModule.Ins.getCustomParamsByBattleUUID(uuid)?.bossTips)).toEqual([undefined, "b", "c"]);
});

test.each<[string, Partial<BattleModuleConfig>, opened: string | undefined, stays: boolean]>([
  ["opens the default view", {}, "BattleResultView", true],
  ["is told to a feature that shows it itself", { openResultView: () => true }, undefined, true],
  ["ends the battle when the feature is done with it", { openResultView: () => {} }, undefined, false],
])("a result %s", (_, own, opened, stays) => {
  const open = vi.spyOn(UIMgr.Ins, "open").mockReturnValue(undefined as never);
  Object.assign(config, own);
  receive("a");
  BattleMgr.Ins.showBattleResulet("a");
  expect(open.mock.calls).toEqual(opened ? [[opened, UILayerType.View, { uuid: "a" }]] : []);
  expect(!!BattleModule.Ins.getBattleByUUID("a")).toBe(stays);
});

test("a battle that can't be loaded, or whose result can't, is over", async () => {
  startViews({ broken: { NoSuchComponent: {} } });
  config.openView = () => BattleMgr.Ins.getRuntime(TYPE).startLoadResource(() => {});
  config.viewPrefab = "test/broken";
  receive("a");
  BattleMgr.Ins.startBattle(TYPE);
  await until(() => left.length);

  config.openView = undefined;
  receive("b");
  vi.spyOn(UIMgr.Ins, "open").mockReturnValue(undefined as never);
  BattleMgr.Ins.showBattleResulet("b");
  UIMgr.Ins.dispatchEvent(UIEventType.Close, "BattleResultView", true);
  expect(left).toEqual(["a", "b"]);
});
