import { beforeEach, expect, test, vi } from "vitest";
import { PlayerLevelUpgradeLO } from "@/config/player";
import { ErrorCodeLO } from "@/config/preload";
import { AgentMgr } from "@/core/agent/AgentMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { Stage } from "@/engine/Stage";
import { LogMgr } from "@/extension/log/LogMgr";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { UpdateMgr } from "@/extension/update/UpdateMgr";
import { UIEventType } from "@/extension/view/ViewEnums";
import { BagModule } from "@/module/bag/BagModule";
import "@/module/bag/ItemEntity";
import { CommonRewardView } from "@/module/common/CommonRewardView";
import type { CommonTipsData } from "@/module/common/CommonTipsDialog";
import { resumeGame } from "@/module/common/foreground";
import "@/module/player/ExpEntity";
import { findPlayer } from "@/module/player/findPlayer";
import { PlayerModule } from "@/module/player/PlayerModule";
import { PlayerModuleEventType } from "@/module/player/PlayerModuleEventType";
import "@/module/recharge/paidOrders";
import { RechargeModule, RechargeModuleEventType } from "@/module/recharge/RechargeMoudle";
import { WalletModule } from "@/module/wallet/WalletModule";
import "@/module/wallet/CurrencyEntity";
import { ModuleIds } from "@/proxy/ModuleIds";
import { BagProxy } from "@/proxy/proxy/BagProxy";
import { PlayerInfoProxy } from "@/proxy/proxy/PlayerInfoProxy";
import { FakeServer } from "../support/FakeServer";
import { diamonds } from "../support/game";
import { fillTable } from "../support/tables";

/** Commands of what the server pushes. */
const [INFO, RECHARGE, ERROR, REWARD, ORDER_PAID, AVATAR, NEW_VERSION] = [7, 17, 19, 24, 62, 66, 70];
const BAG_AND_MONEY = 25;
const BONE = 30000001;
let server: FakeServer;
let notices: unknown[];
let opened: { name: string; data: unknown }[];

beforeEach(async () => {
  LogMgr.sink = () => {};
  [notices, opened] = [[], []];
  vi.spyOn(PopMgr.prototype, "show").mockImplementation((text) => void notices.push(text));
  vi.spyOn(UIMgr.prototype, "open").mockImplementation((view, _layer, data) => {
    opened.push({ name: (view as { name: string }).name, data });
    if (view === CommonRewardView) new CommonRewardView().onOpening(data as never);
    return undefined as never;
  });
  server = new FakeServer();
  // Once these are there, their messages are known.
  void [PlayerInfoProxy.Ins, BagProxy.Ins];
  SocketMgr.Ins.connect("ws://game");
  await null;
  return () => vi.restoreAllMocks();
});

const push = (command: number, fields: object): void => server.push(ModuleIds.PlayerInfo, command, fields);
const closeReward = (): void => UIMgr.Ins.dispatchEvent(UIEventType.Close, "CommonRewardView");
const wait = (seconds: number): void => UpdateMgr.Ins.onUpdate(seconds);

test("a cost counts at once, its reward when the player has seen it", () => {
  WalletModule.Ins.updateForm({ money: [100] as never });
  BagProxy.Ins.UsePropRequest({ code: BONE, num: 1 });
  server.reply(server.requests[0]!, {
    clientCost: { money: [{ code: 1, num: 30 }] },
    clientReward: { items: [{ code: BONE, num: 2 }], money: [{ code: 1, num: 5 }] },
  });
  expect([diamonds(), BagModule.Ins.getItemNumByID(BONE)]).toEqual([70, 0]);
  expect(opened.map(({ name }) => name)).toEqual(["CommonRewardView"]);
  closeReward();
  closeReward();
  expect([diamonds(), BagModule.Ins.getItemNumByID(BONE)]).toEqual([75, 2]);
});

test("a reward that a full update brings along isn't counted twice, a later one within the same second is", () => {
  push(REWARD, { clientReward: { money: [{ code: 1, num: 5 }], items: [{ code: BONE, num: 5 }] } });
  server.push(ModuleIds.Bag, BAG_AND_MONEY, { playerMoney: { money: [105] }, itemList: [{ code: BONE, num: 7 }] });
  push(REWARD, { clientReward: { money: [{ code: 1, num: 1 }], items: [{ code: BONE, num: 1 }] } });
  closeReward();
  expect([diamonds(), BagModule.Ins.getItemNumByID(BONE)]).toEqual([106, 8]);
});

test("a recharge that waited for the end of the login is shown, not added again", () => {
  SocketMgr.Ins.isHookMsg = true;
  push(RECHARGE, { playerVipInfo: { vipLevel: 3 }, clientReward: { items: [{ code: BONE, num: 5 }] } });
  expect(opened).toEqual([]);
  SocketMgr.Ins.markHeldAsApplied();
  SocketMgr.Ins.isHookMsg = false;
  expect(opened).toMatchObject([{ name: "CommonRewardView", data: { entityList: { length: 1 } } }]);
  closeReward();
  expect([BagModule.Ins.getItemNumByID(BONE), PlayerModule.Ins.playerVip?.vipLevel]).toEqual([0, undefined]);
});

test("a delivery that the server repeats counts once, another order of the same goods counts again", () => {
  for (const orderId of ["a", "a", "b", "a", "", ""]) push(RECHARGE, { orderId, clientReward: { items: [{ code: BONE, num: 5 }] } });
  for (let i = 0; i < 6; i++) closeReward();
  expect(BagModule.Ins.getItemNumByID(BONE)).toBe(20);
});

test("a paid order waits a little for the player's record; the platform hears of it even if a listener fails", () => {
  const commands: object[] = [];
  vi.spyOn(SDKMgr.Ins.sdk, "cmd").mockImplementation((command) => void commands.push(command));
  Stage.Ins.report = () => {};
  RechargeModule.Ins.addListener(RechargeModuleEventType.PushRechargeSuccessPPush, () => {
    throw new Error("listener");
  });
  push(ORDER_PAID, { err: 3, orderId: "refused" });
  push(ORDER_PAID, { orderId: "early", usdAmount: 49900 });
  expect(commands).toEqual([]);
  wait(3);
  push(INFO, { info: { playerId: 8, name: "阿柴", level: 12 } });
  push(ORDER_PAID, { orderId: "late" });
  wait(5);
  expect(commands).toMatchObject([
    { type: "receivingGoods", order_id: "early", usd_amount: 4.99, sid: 0, role_id: undefined, role_level: 0 },
    { order_id: "late", role_id: 8, role_level: 12, role_name: "阿柴" },
  ]);
});

test.each([
  [10143, "该账号已在其他地方登录"],
  [11509, "检测到客户端更新"],
])("error %i ends the game and leads back to the login", (err, commonTips) => {
  const restart = vi.spyOn(SDKMgr.Ins.sdk, "restart").mockImplementation(() => {});
  const close = vi.spyOn(AgentMgr.Ins, "manualClose");
  push(ERROR, { err: 5 });
  expect(opened).toEqual([]);
  push(ERROR, { err });
  expect(close).toHaveBeenCalledOnce();
  const data = opened[0]!.data as CommonTipsData;
  expect(data).toMatchObject({ commonTips, noOKBtn: true, btnStyle: { cancel: { text: "返回登录" } } });
  for (const away of [1, 400_000]) resumeGame(away);
  expect(opened).toHaveLength(1);
  data.clickCB!({ type: 0 });
  expect(restart).toHaveBeenCalledOnce();
});

test.each([
  { err: 0, notice: [], version: 0, bones: 4 },
  { err: 11671, notice: ["taken"], version: 0, bones: 4 },
  { err: 12, notice: ["busy"], version: 7, bones: 0 },
])("the upgrade reward answered with error $err", ({ err, notice, version, bones }) => {
  fillTable(ErrorCodeLO, [{ code: 11671, errorStr: "taken" }, { code: 12, errorStr: "busy" }]);
  push(NEW_VERSION, { version: 7, clientReward: "[]", context: "new" });
  PlayerInfoProxy.Ins.GetUpdateVersionRwdRequest();
  server.reply(server.requests[0]!, { err, clientReward: { items: [{ code: BONE, num: 4 }] } });
  closeReward();
  expect([notices, PlayerModule.Ins.verUpgradeInfoVersion, BagModule.Ins.getItemNumByID(BONE)]).toEqual([notice, version, bones]);
});

test("the server takes an avatar away only when it says so", () => {
  push(INFO, { info: { playerId: 8, avatar: "http://dog" } });
  push(AVATAR, { avatar: "http://cat" });
  expect(PlayerModule.Ins.playerInfo).toMatchObject({ avatar: "http://dog" });
  push(AVATAR, { deleteAvatar: true });
  expect(PlayerModule.Ins.playerInfo).toMatchObject({ avatar: "", deleteAvatar: true });
});

test("frames are put on and off", () => {
  push(INFO, { info: { playerId: 8 } });
  for (const frameId of [15, 0]) {
    PlayerInfoProxy.Ins.ChangeFrameRequest({ code: frameId });
    server.reply(server.requests.at(-1)!, { frameId });
    expect([notices.at(-1), PlayerModule.Ins.playerInfo!.frame]).toEqual(frameId ? ["穿戴成功", "15"] : ["卸下成功", ""]);
  }
});

test("experience raises the level, records that arrive meanwhile don't", () => {
  fillTable(PlayerLevelUpgradeLO, [{ level: 1, exp: 50 }, { level: 2, exp: 170 }, { level: 3, exp: 0 }]);
  const ups = vi.fn();
  PlayerModule.Ins.addListener(PlayerModuleEventType.LevelUp, ups);
  push(INFO, { info: { playerId: 8, level: 1, exp: 40, fightCap: 10 } });
  push(REWARD, { clientReward: { exp: [{ code: 1, num: 200 }] } });
  push(INFO, { info: { playerId: 8, level: 3, exp: 20, fightCap: 30 } });
  expect(PlayerModule.Ins.playerInfo).toMatchObject({ level: 1, exp: 40, fightCap: 30 });
  closeReward();
  expect(PlayerModule.Ins.playerInfo).toMatchObject({ level: 3, exp: 20 });
  expect(ups).toHaveBeenCalledOnce();
});

test("another player's record is asked for once a second at most, and remembered for its time", () => {
  vi.useFakeTimers({ now: 1e12, toFake: ["Date"] });
  const heard: unknown[] = [];
  PlayerModule.Ins.addListener(PlayerModuleEventType.onPublicPlayerInfoR, (_event, [info, who]) => heard.push([info.baseInfo?.name, who]));
  PlayerModule.Ins.getPublicPlayerData(9, 801, 60, "list");
  PlayerModule.Ins.getPublicPlayerData(9, 801, 60, "chat");
  expect(server.requests).toHaveLength(1);
  server.reply(server.requests[0]!, { publicPlayer: { baseInfo: { playerId: 9, name: "旺财" } } });
  vi.setSystemTime(1e12 + 1000);
  wait(1);
  expect(heard).toEqual([["旺财", "list"], ["旺财", "chat"]]);
  vi.setSystemTime(1e12 + 61_000);
  expect(PlayerModule.Ins.getPublicPlayerData(9, 801)).toBeUndefined();
  expect(server.requests).toHaveLength(2);
});

test("a screen is shown the last player it looked for, and nobody once it has closed", () => {
  const shown: unknown[] = [];
  let close = (): void => {};
  const screen = { undo: (step: () => void) => void (close = step) };
  const find = (playerId?: number): void => findPlayer(screen, playerId, ({ baseInfo }) => shown.push(baseInfo?.playerId));
  const answer = (playerId: number): void => server.reply(server.requests.at(-1)!, { publicPlayer: { baseInfo: { playerId } } });
  find(1);
  const late = server.requests.at(-1)!;
  find(2);
  answer(2);
  server.reply(late, { publicPlayer: { baseInfo: { playerId: 1 } } });
  find(1);
  find(3);
  find();
  answer(3);
  find(4);
  close();
  answer(4);
  expect(shown).toEqual([2, 1]);
});
