import { get } from "node:http";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { WebSocket } from "ws";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { TimerManager } from "@/core/manager/TimerManager";
import { LogMgr } from "@/extension/log/LogMgr";
import { BufferUtils, classInfo } from "@/extension/socket/BufferUtils";
import { writeFrame } from "@/extension/socket/Frame";
import { type SentRequest, Outcome } from "@/extension/socket/SentRequest";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import type { CommonTipsDialog } from "@/module/common/CommonTipsDialog";
import { PlayerModule } from "@/module/player/PlayerModule";
import { ModuleIds } from "@/proxy/ModuleIds";
import { LoginGame_LoginGame_C2S, LoginGameR_LoginGame_S2C } from "@/proxy/proto/LoginGameProto";
import { BagProxy } from "@/proxy/proxy/BagProxy";
import { EndlessTowerProxy } from "@/proxy/proxy/EndlessTowerProxy";
import { EquipProxy } from "@/proxy/proxy/EquipProxy";
import { PlayerInfoProxy } from "@/proxy/proxy/PlayerInfoProxy";
import { TestProxy } from "@/proxy/proxy/TestProxy";
import { TouchGoldHandProxy } from "@/proxy/proxy/TouchGoldHandProxy";
import { DAY } from "@/rules/serverZone";
import { type GameServer, startServer } from "../../server";
import type { Player } from "../../server/Player";
import { onScreen, startClient, until } from "../support/client";
import { closeReward, expectSameHoldings, reconnected } from "../support/game";
import { enterGame } from "../support/screens";

const GIFT_BOX = 30000302;

const loginGame = (fields: object): Uint8Array =>
  writeFrame({
    sid: 1,
    module: ModuleIds.LoginGame,
    command: 1,
    compressed: false,
    body: BufferUtils.encode(classInfo(LoginGame_LoginGame_C2S), fields),
  });

let server: GameServer;
let demo: Player;
let notices: unknown[];

beforeEach(async () => {
  server = await startServer();
  demo = server.world.demo;
  startClient(server, "demo");
  notices = [];
  const { show } = PopMgr.Ins;
  PopMgr.Ins.show = (text) => void (notices.push(text), show.call(PopMgr.Ins, text));
  await enterGame(until);
});
afterEach(() => server.close());

test("client and server agree on what the player holds, from the login through costs, rewards and new levels", async () => {
  expect(demo.holdings.items[GIFT_BOX]).toBe(1);
  await expectSameHoldings(demo);
  BagProxy.Ins.UsePropRequest({ code: GIFT_BOX, num: 1 });
  await closeReward();
  await expectSameHoldings(demo);
  const { level } = demo.holdings;
  TestProxy.Ins.ModifyPlayerLevelRequest({ level: level + 2 });
  await until(() => PlayerModule.Ins.playerInfo!.level === level + 2);
  await expectSameHoldings(demo);
});

test("what the server refuses or can't do yet is told in words, and the game goes on", async () => {
  BagProxy.Ins.UsePropRequest({ code: GIFT_BOX, num: 2 });
  PlayerInfoProxy.Ins.GetMonthCardRewardRequest();
  PlayerInfoProxy.Ins.ChangeNameRequest({ name: "🐶" });
  await until(() => notices.length === 4);
  // The first one welcomes the player.
  expect(notices.slice(1)).toEqual(["道具不足", "该功能暂未开放", "名字不可用"]);
  PlayerInfoProxy.Ins.ChangeNameRequest({ name: "小柴" });
  await until(() => PlayerModule.Ins.playerInfo!.name === "小柴");
});

test.each<[feature: string, section: number, ask: () => SentRequest]>([
  ["the tower", 15, () => EndlessTowerProxy.Ins.EndlessTowerRequest()],
  ["the gold hand", 19, () => TouchGoldHandProxy.Ins.GetTouchGoldHandInfoRequest()],
  ["equipment", 10, () => EquipProxy.Ins.GetEquipInfoRequest()],
])("%s is refused until section %i has been passed", async (_feature, section, ask) => {
  const answer = async (sectionId: number): Promise<Outcome> => {
    Object.assign(demo.records.HangUpSystem!, { sectionId });
    return new Promise((done) => void ask().whenEnded(done));
  };
  expect([await answer(section), await answer(section + 1)]).toEqual([Outcome.Refused, Outcome.Reply]);
  expect(notices).toContain("功能尚未解锁");
});

test("a new day reaches the player", async () => {
  const before = TimerManager.Ins.getServerTime();
  const { loginDays } = PlayerModule.Ins.playerInfo!;
  server.world.skipTime();
  await until(() => PlayerModule.Ins.playerInfo!.loginDays === loginDays! + 1);
  await until(() => TimerManager.Ins.getServerTime() > before);
  expect(TimerManager.Ins.getServerTime() - before).toBeLessThanOrEqual(DAY);
});

const openLink = (): WebSocket => new WebSocket(`${server.url.replace("http", "ws")}/game`);

test.each([
  ["on another device", undefined, 0],
  ["that this client had given up", 0, 1],
  ["on another device, minutes after this client had given one up", 120, 0],
])("a login %s ends this game, with no way but back to the login", async (_which, secondsSinceGivenUp, reports) => {
  const report = vi.spyOn(LogMgr, "logError");
  if (secondsSinceGivenUp !== undefined) {
    server.world.faults.cut = { after: 0, times: 1, of: LoginGameR_LoginGame_S2C };
    SocketMgr.Ins.testClose();
    await reconnected();
    const { now } = Date;
    vi.spyOn(Date, "now").mockImplementation(() => now() + 1000 * secondsSinceGivenUp);
  }
  server.world.sessionKeys.set("key", demo);
  const elsewhere = openLink();
  elsewhere.on("open", () => elsewhere.send(loginGame({ playerId: demo.playerId, sessionkey: "key" })));
  await onScreen("CommonTipsDialog");
  expect(UIMgr.Ins.getView<CommonTipsDialog>("CommonTipsDialog")!.ui.lb_text.string).toBe("该账号已在其他地方登录");
  await until(() => server.sessions.size === 1);
  expect([elsewhere.readyState, UIMgr.Ins.isOpen("NetRecontentView")]).toEqual([WebSocket.OPEN, false]);
  expect(report).toHaveBeenCalledTimes(reports);
});

test("a link plays for one player at a time, and for nobody without a key", async () => {
  const faults: unknown[] = [];
  server.world.report = (_, error) => faults.push(error);
  const [first, second] = [server.world.createPlayer(1), server.world.createPlayer(1)];
  const link = openLink();
  await until(() => link.readyState === WebSocket.OPEN);
  link.send(loginGame({}));
  for (const player of [first, second]) {
    server.world.sessionKeys.set(player.name, player);
    link.send(loginGame({ playerId: player.playerId, sessionkey: player.name }));
  }
  await until(() => server.world.isOnline(second));
  expect([faults, server.world.isOnline(first)]).toEqual([[], false]);
  link.close();
  await until(() => !server.world.isOnline(second));
});

test("what isn't of the protocol ends its own link, not the server", async () => {
  const faults = vi.fn();
  server.world.report = faults;
  const key = btoa("sixteen letters!");
  const headers = { Upgrade: "websocket", Connection: "Upgrade", "Sec-WebSocket-Version": 13, "Sec-WebSocket-Key": key };
  get(`${server.url}/game`, { headers }).on("upgrade", (_reply, socket) => socket.resume().end("rubbish"));
  await until(() => faults.mock.calls.length);
  BagProxy.Ins.UsePropRequest({ code: GIFT_BOX, num: 1 });
  await onScreen("CommonRewardView");
});
