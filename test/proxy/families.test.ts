import { beforeEach, expect, test, vi } from "vitest";
import { SubscribeMsgLO } from "@/config/system";
import { UIMgr } from "@/core/manager/UIMgr";
import { sdkPorts } from "@/core/utils/SDKMgr";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { LogMgr } from "@/extension/log/LogMgr";
import { BufferUtils } from "@/extension/socket/BufferUtils";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { BagModule, BagModuleEventType } from "@/module/bag/BagModule";
import "@/module/bag/ItemEntity";
import { BattleModule } from "@/module/battle/BattleModule";
import { CrystalTowerModule } from "@/module/crystal_tower/CrystalTowerModule";
import { HeroModule } from "@/module/hero/HeroModule";
import { PlayerFrameModule } from "@/module/player/PlayerFrameModule";
import { PlayerModule } from "@/module/player/PlayerModule";
import { ModuleIds } from "@/proxy/ModuleIds";
import { EPropType_Prop_Enum } from "@/proxy/proto/PropProto";
import { BagProxy } from "@/proxy/proxy/BagProxy";
import { BattleProxy } from "@/proxy/proxy/BattleProxy";
import { CanyonProxy } from "@/proxy/proxy/CanyonProxy";
import { CrystalTowerProxy } from "@/proxy/proxy/CrystalTowerProxy";
import { FrameProxy } from "@/proxy/proxy/FrameProxy";
import { HeroProxy } from "@/proxy/proxy/HeroProxy";
import { TeamExpeditionProxy } from "@/proxy/proxy/TeamExpeditionProxy";
import { TestProxy } from "@/proxy/proxy/TestProxy";
import { ProxyLauncher } from "@/proxy/ProxyLauncher";
import { FakeServer } from "../support/FakeServer";
import { fillTable } from "../support/tables";

/** Commands of what the server pushes. */
const [FRAMES, BAG_CHANGE, BAG_AND_MONEY] = [6, 17, 25];
let server: FakeServer;

beforeEach(async () => {
  LogMgr.sink = () => {};
  vi.spyOn(UIMgr.prototype, "open").mockReturnValue(undefined as never);
  server = new FakeServer();
  new ProxyLauncher().init();
  SocketMgr.Ins.connect("ws://game");
  await null;
  return () => vi.restoreAllMocks();
});

/** What was sent, as the server reads it. */
const sent = (): object[] =>
  server.requests.map(({ module, command, body }) => BufferUtils.decode(SocketMgr.Ins.getProtoInfo(module, command)!.classInfo, body));

test("frames: the list adds to the owned ones, an activation brings its frame, a push replaces all", () => {
  const frames = PlayerFrameModule.Ins;
  const owned = (): (number | undefined)[] => [1, 2, 3].filter((id) => frames.getFrame(id));
  PlayerModule.Ins.onPlayerInfoPush({ frame: "1" });
  frames.askData();
  server.reply(server.requests[0]!, { frameList: [{ frameId: 1 }] });
  frames.actFrameRequest(2);
  server.reply(server.requests[1]!, { clientReward: { frames: [{ frameId: 2, expiredDt: 5 }] } });
  FrameProxy.Ins.GetFrameInfoRequest();
  server.reply(server.requests[2]!);
  expect([owned(), frames.getFrame(2)?.expiredDt]).toEqual([[1, 2], 5]);
  server.push(ModuleIds.Frame, FRAMES, { frameList: [{ frameId: 3 }], frame: "0" });
  expect([owned(), PlayerModule.Ins.playerInfo?.frame]).toEqual([[3], ""]);
  server.push(ModuleIds.Frame, FRAMES);
  expect(owned()).toEqual([]);
});

test("items put together without a pop-up are there at once", () => {
  const done = vi.fn();
  BagModule.Ins.addListener(BagModuleEventType.CompoundBagItem, done);
  BagProxy.Ins.CompoundRequest({ code: 5, num: 2 }, [{ blockShowReward: true }]);
  server.reply(server.requests[0]!, { clientReward: { items: [{ code: 6, num: 2 }] } });
  expect(BagModule.Ins.getItemNumByID(6)).toBe(2);
  expect(done).toHaveBeenCalledOnce();
});

test("changes of the bag that waited for the end of the login are in its data already", () => {
  SocketMgr.Ins.isHookMsg = true;
  server.push(ModuleIds.Bag, BAG_AND_MONEY, { itemList: [{ code: 6, num: 1 }] });
  server.push(ModuleIds.Bag, BAG_CHANGE, { clientReward: { items: [{ code: 6, num: 2 }] } });
  BagModule.Ins.updateItemInfo([{ code: 6, num: 3 }]);
  SocketMgr.Ins.markHeldAsApplied();
  SocketMgr.Ins.isHookMsg = false;
  server.push(ModuleIds.Bag, BAG_CHANGE, { clientReward: { items: [{ code: 6, num: 4 }] } });
  expect(BagModule.Ins.getItemNumByID(6)).toBe(7);
});

test("each family decides when callbacks run, which of them, and whether they get the reply", () => {
  const heard: unknown[] = [];
  const hear = (what: string) => (reply?: object) => heard.push([what, !!reply, HeroModule.Ins.getHero("a")?.level]);
  HeroModule.Ins.addHero({ uuid: "a", level: 1 });
  HeroProxy.Ins.HeroFosterRequest({ uuid: "a" }, [hear("cultivated")]);
  HeroProxy.Ins.HeroPutDownRequest({}, [hear("taken down")]);
  HeroProxy.Ins.GetHeroStarHandBookPointRequest({}, [hear("first"), hear("second")]);
  TeamExpeditionProxy.Ins.ChallengeRequest({}, [hear("fought")]);
  for (const request of server.requests) server.reply(request, { hero: { uuid: "a", level: 2 } });
  expect(heard).toEqual([["cultivated", true, 1], ["taken down", false, 2], ["second", false, 2]]);
});

test("a reward that a screen of its own shows is in the login's data already, too", () => {
  CanyonProxy.Ins.ReceiveRewardsRequest({});
  SocketMgr.Ins.isHookMsg = true;
  server.reply(server.requests[0]!, { clientReward: { items: [{ code: 6, num: 2 }] } });
  BagModule.Ins.updateItemInfo([{ code: 6, num: 2 }]);
  SocketMgr.Ins.markHeldAsApplied();
  SocketMgr.Ins.isHookMsg = false;
  expect(BagModule.Ins.getItemNumByID(6)).toBe(2);
});

test("a refused score target changes nothing, a taken one is noted and paid", () => {
  const done = vi.fn(() => BagModule.Ins.getItemNumByID(6));
  BagModule.Ins.updateItemInfo([{ code: 6, num: 3 }]);
  for (const code of [1, 2]) CrystalTowerProxy.Ins.ReceiveTargetRewardRequest({ code }, [done]);
  server.reply(server.requests[0]!, { err: 10, info: { targeted: [1] } });
  expect([CrystalTowerModule.Ins.info, done.mock.calls]).toEqual([undefined, []]);
  server.reply(server.requests[1]!, { info: { targeted: [2] }, clientCost: { items: [{ code: 6, num: 1 }] } });
  expect(CrystalTowerModule.Ins.info?.targeted?.getArray()).toEqual([2]);
  expect(done).toHaveReturnedWith(2);
});

test("a replay comes back with the way it is to be shown", () => {
  const clientKey = BattleModule.Ins.cacheCustomParams({ battleType: 10 });
  BattleProxy.Ins.BattlePlayBackRequest({ uuids: ["a"], clientKey });
  server.reply(server.requests[0]!, { battles: [{ info: { uuid: "a", rounds: [{ round: 1 }] } }], clientKey });
  expect(BattleModule.Ins.getBattleByUUID("a")?.rounds.length).toBe(1);
  expect(BattleModule.Ins.getCustomParamsByBattleUUID("a")).toEqual({ battleType: 10 });
});

test("a push token asks for every kind of notice", () => {
  fillTable(SubscribeMsgLO, [{ code: 1 }, { code: 4 }]);
  sdkPorts.pushToken("token");
  expect(sent()).toMatchObject([{ code: 1, subscribeToken: "token" }, { code: 4, subscribeToken: "token" }]);
});

test("developer commands carry their fields, and give the reply to who asked", () => {
  const attrs = new Dictionary<number, number>();
  attrs.add(1, 500);
  const done = vi.fn();
  TestProxy.Ins.AddAttrRequest({ pos: 2, attrs });
  TestProxy.Ins.MakeTestOperRequest({ cmd: "serverCrossDay" }, [done]);
  expect(sent()).toMatchObject([{ pos: 2, attrs }, { cmd: "serverCrossDay" }]);
  server.reply(server.requests[1]!, { retExtra: "3600" });
  expect(done).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ retExtra: "3600" }));
});

test("both numbers of the frame items have the name, which stands for the newer", () => {
  const { EPropTypeFrame } = EPropType_Prop_Enum;
  expect([EPropTypeFrame, EPropType_Prop_Enum[20], EPropType_Prop_Enum[59]]).toEqual([59, "EPropTypeFrame", "EPropTypeFrame"]);
});
