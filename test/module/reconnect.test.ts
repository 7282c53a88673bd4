import { expect, test, vi } from "vitest";
import { AgentEventType } from "@/core/agent/AgentEventType";
import { AgentMgr, agentPorts } from "@/core/agent/AgentMgr";
import type { IServerData } from "@/core/agent/ServerData";
import { GameMgr } from "@/core/manager/GameMgr";
import { ModuleMgr } from "@/core/manager/ModuleMgr";
import { TimerManager } from "@/core/manager/TimerManager";
import { UIMgr } from "@/core/manager/UIMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { LogMgr } from "@/extension/log/LogMgr";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import { CommonModule } from "@/module/common/CommonModule";
import { resumeGame } from "@/module/common/foreground";
import { HangUpModule } from "@/module/hangup/HangUpModule";
import type { NetRecontentView } from "@/module/net/NetRecontentView";
import { TeamExpeditionModule } from "@/module/TeamExpeditionModule/TeamExpeditionModule";
import { App } from "@/platform/app";
import { files } from "@/platform/files";
import { sockets } from "@/platform/sockets";
import { EEntityType_Common_Enum as Entity, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { LoginR_Login_S2C } from "@/proxy/proto/LoginProto";
import { HangUpSystemProxy } from "@/proxy/proxy/HangUpSystemProxy";
import type { Account } from "../../server/Accounts";
import { DAY } from "@/rules/serverZone";
import { ErrorCode } from "../../server/errors";
import { settle } from "../../server/settle";
import { onScreen, until } from "../support/client";
import { diamonds, outcome, startGame, trigger } from "../support/game";

const game = startGame();

/** Takes the network away until the player is asked what to do. */
async function lose(): Promise<NetRecontentView["ui"]> {
  const reads = vi.spyOn(files, "read").mockRejectedValue(new Error("no network"));
  game.server.world.faults.cut = { after: 0, times: Infinity };
  for (const session of game.server.sessions) session.close();
  await onScreen("NetRecontentView");
  const { ui } = UIMgr.Ins.getView<NetRecontentView>("NetRecontentView")!;
  expect([ui.tipNode.active, ui.dialogNode.active]).toEqual([true, false]);
  await until(() => ui.dialogNode.active);
  game.server.world.faults.cut = undefined;
  reads.mockRestore();
  return ui;
}

const LEAVE: [what: string, act: () => void][] = [
  ["the back key", () => SDKMgr.Ins.androidBackBtn()],
  ["a jump", () => CommonModule.Ins.jumpToMenu(Feature.Bag)],
];

test.each(LEAVE)("%s doesn't end the reconnecting", async (_what, act) => {
  SocketMgr.Ins.testClose();
  // The sign is still loading.
  act();
  expect(UIMgr.Ins.isOpen("NetRecontentView")).toBe(true);
  await until(() => !UIMgr.Ins.isOpen("NetRecontentView"));
  expect(SocketMgr.Ins.isConnecting).toBe(true);
});

test.each(LEAVE)("%s doesn't take the way to the login from who is sent away", async (_what, act) => {
  for (const session of game.server.sessions) session.end(ErrorCode.LoggedInElsewhere);
  await until(() => SocketMgr.Ins.blockConnect);
  // The question is still loading.
  act();
  await onScreen("CommonTipsDialog");
});

test("who is sent away while reconnecting is asked, and can answer", async () => {
  AgentMgr.Ins.addListener(AgentEventType.LoginGameSuccess, () => {
    for (const session of game.server.sessions) session.end(ErrorCode.LoggedInElsewhere);
  });
  SocketMgr.Ins.testClose();
  await onScreen("CommonTipsDialog");
  expect(UIMgr.Ins.isCovered(UIMgr.Ins.getView("CommonTipsDialog")!.root)).toBe(false);
});

test("after some tries the player is told, and goes on by himself, in the same fight, with what has changed meanwhile", async () => {
  const fight = () => HangUpModule.Ins.battleData.uuid;
  await until(fight);
  const before = fight();
  await lose();
  const [player] = Object.values(game.server.world.accounts[AgentMgr.Ins.account]!.players);
  settle(player!, [], [[Entity.EEntityTypeMoney, 1, 777]]);
  await until(() => !UIMgr.Ins.isOpen("NetRecontentView"));
  await outcome(HangUpSystemProxy.Ins.GetHangUpInfoRequest());
  expect([diamonds(), fight()]).toEqual([777, before]);
});

test("who is lost by a server that no longer answers is told within 90 seconds", async () => {
  const { open } = sockets;
  vi.spyOn(sockets, "open").mockImplementation((address, handlers) => open(address, { ...handlers, message: () => {} }));
  const { timestamp } = TimeMgr.Ins;
  SocketMgr.Ins.testClose();
  await onScreen("NetRecontentView");
  const { ui } = UIMgr.Ins.getView<NetRecontentView>("NetRecontentView")!;
  await until(() => ui.dialogNode.active);
  expect(TimeMgr.Ins.timestamp - timestamp).toBeLessThan(90);
});

test("a server that stays away is asked less and less often, but at once by who comes back to the game or the network", async () => {
  const connect = vi.spyOn(SocketMgr.Ins, "connect");
  game.server.world.faults.cut = { after: 0, times: Infinity };
  SocketMgr.Ins.testClose();
  const end = TimeMgr.Ins.timestamp + 60;
  await until(() => TimeMgr.Ins.timestamp > end && !SocketMgr.Ins.isConnecting);
  expect(connect.mock.calls.length).toBeLessThan(15);
  for (const event of ["show", "online"] as const) {
    await until(() => !SocketMgr.Ins.isConnecting);
    App.Ins.notify(event);
    expect(SocketMgr.Ins.isConnecting).toBe(true);
  }
});

/** Closes the player's server, unless it's asked for at another address. */
function closeServer(): { account: Account; record: IServerData } {
  const { open } = sockets;
  vi.spyOn(sockets, "open").mockImplementation((address, handlers) =>
    open(address.includes("localhost") ? address : "ws://127.0.0.1:1", handlers),
  );
  SocketMgr.Ins.testClose();
  const { accounts, servers } = game.server.world;
  return { account: accounts[AgentMgr.Ins.account]!, record: servers.find(({ s_id }) => s_id === AgentMgr.Ins.selectServer!.s_id)! };
}

test.each([
  ["to another machine", 0],
  ["by a merge", 9],
])("a server that has moved %s is found, and the player's screen stays", async (_how, newId) => {
  UIMgr.Ins.open("MailMainPanel", UILayerType.View);
  await onScreen("MailMainPanel");
  const { account, record } = closeServer();
  record.address = record.address.replace("127.0.0.1", "localhost");
  if (newId) {
    account.players[newId] = account.players[record.s_id]!;
    record.s_id = newId;
    account.recent = [newId];
  }
  await until(() => !UIMgr.Ins.isOpen("NetRecontentView"));
  expect([UIMgr.Ins.isOpen("MailMainPanel"), AgentMgr.Ins.selectServer!.s_id]).toEqual([true, record.s_id]);
});

test("a server that is gone is reported, and its players are led to the login, which asks for their last one", async () => {
  const restart = vi.spyOn(agentPorts, "restart").mockReturnValue();
  const report = vi.spyOn(LogMgr, "logError").mockReturnValue();
  const { account, record } = closeServer();
  const other = game.server.world.servers.find((server) => server !== record)!;
  account.players = { [other.s_id]: account.players[record.s_id]! };
  account.recent = [other.s_id];
  await until(() => AgentMgr.Ins.isServerGone);
  expect(report).toHaveBeenCalledOnce();
  trigger(UIMgr.Ins.getView<NetRecontentView>("NetRecontentView")!.ui.btn_confirm);
  expect([restart.mock.calls.length, AgentMgr.Ins.selectServer]).toEqual([1, undefined]);
});

/** Stops the device's clock. Returns a function that puts it forward: the page's own clock stands still while the device sleeps. */
function holdClock(): (seconds: number) => void {
  let time = Date.now();
  vi.spyOn(Date, "now").mockImplementation(() => time);
  return (seconds) => void (time += seconds * 1000);
}

/** Breaks the link. Returns the seconds until the player is back. */
async function comeBack(): Promise<number> {
  const { timestamp } = TimeMgr.Ins;
  SocketMgr.Ins.testClose();
  await until(() => !UIMgr.Ins.isOpen("NetRecontentView"));
  return TimeMgr.Ins.timestamp - timestamp;
}

test("who loses the network for a moment every 20 seconds doesn't wait longer each time", async () => {
  const pass = holdClock();
  for (let i = 0; i < 6; i++) {
    game.server.world.faults.cut = { after: 0, times: 1, of: LoginR_Login_S2C };
    expect(await comeBack()).toBeLessThan(3);
    pass(20);
  }
});

test("a link that breaks after each login is replaced less and less often, one that has held at once", async () => {
  const pauses: number[] = [];
  for (let seconds = 0; seconds < 60; seconds += pauses.at(-1)!) pauses.push(await comeBack());
  expect(pauses.length).toBeLessThan(15);
  expect(pauses[1]).toBeLessThan(3);
  holdClock()(60);
  expect(await comeBack()).toBeLessThan(2);
});

test("a link that has fallen silent soon after the login hasn't held, however late that's noticed", async () => {
  vi.spyOn(Math, "random").mockReturnValue(0.5);
  const pass = holdClock();
  let isSilent = false;
  const { open } = sockets;
  vi.spyOn(sockets, "open").mockImplementation((address, handlers) =>
    open(address, { ...handlers, message: (bytes) => void (isSilent || handlers.message(bytes)) }),
  );
  for (let i = 0; i < 11; i++) {
    pass(25);
    await comeBack();
  }
  isSilent = true;
  pass(35);
  await until(() => UIMgr.Ins.isOpen("NetRecontentView"));
  isSilent = false;
  const { timestamp } = TimeMgr.Ins;
  await until(() => !UIMgr.Ins.isOpen("NetRecontentView"));
  expect(TimeMgr.Ins.timestamp - timestamp).toBeGreaterThan(10);
});

test("a day that has begun meanwhile counts as any other, and its data are requested once", async () => {
  await lose();
  const update = vi.spyOn(ModuleMgr.Ins, "updateData");
  const ask = vi.spyOn(TeamExpeditionModule.Ins, "askData");
  game.server.world.skipTime();
  await until(() => !UIMgr.Ins.isOpen("NetRecontentView"));
  expect([update.mock.lastCall, ask.mock.calls.length]).toEqual([[true], 1]);
});

test("a day that the server never announces begins some minutes later, once", () => {
  const update = vi.spyOn(ModuleMgr.Ins, "updateData");
  const ping = (times: number): void => {
    for (let i = 0; i < times; i++) GameMgr.Ins.pingTimeoutFunc();
  };
  TimerManager.Ins.shift(DAY);
  ping(30);
  expect(update).not.toHaveBeenCalled();
  ping(90);
  expect(update).toHaveBeenCalledExactlyOnceWith(true);
});

test.each<[absence: string, leave: () => void]>([
  ["a long time", () => resumeGame(10 * 60_000)],
  ["a sleep that has cost the connection", () => SocketMgr.Ins.testClose()],
])("back after %s, the player goes on at once, also if each visit is short", async (_absence, comeBack) => {
  const pass = holdClock();
  const [before] = game.server.sessions;
  for (let visits = 0; visits < 8; visits++) {
    pass(60);
    const { timestamp } = TimeMgr.Ins;
    comeBack();
    await until(() => UIMgr.Ins.isOpen("NetRecontentView"));
    await until(() => !UIMgr.Ins.isOpen("NetRecontentView"));
    expect(TimeMgr.Ins.timestamp - timestamp).toBeLessThan(2);
  }
  expect([game.server.sessions.size, game.server.sessions.has(before!)]).toEqual([1, false]);
});

test("whom the servers don't take back begins anew", async () => {
  const restart = vi.spyOn(agentPorts, "restart").mockReturnValue();
  const ui = await lose();
  game.server.world.accounts[AgentMgr.Ins.account]!.token = "";
  // Who sends the question away still waits for the server.
  SDKMgr.Ins.androidBackBtn();
  expect(ui.tipNode.active).toBe(true);
  await until(() => ui.dialogNode.active);
  expect([ui.lb_text.string, restart.mock.calls.length]).toEqual(["登录已失效，请重新登录", 0]);
  trigger(ui.btn_confirm);
  expect(restart).toHaveBeenCalledOnce();
});
