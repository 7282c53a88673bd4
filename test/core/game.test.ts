import { beforeEach, expect, test, vi } from "vitest";
import { AgentEventType } from "@/core/agent/AgentEventType";
import { AgentMgr, agentPorts } from "@/core/agent/AgentMgr";
import { GameMgr } from "@/core/manager/GameMgr";
import { ModuleMgr } from "@/core/manager/ModuleMgr";
import { TimerManager } from "@/core/manager/TimerManager";
import { UIMgr } from "@/core/manager/UIMgr";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { SocketErrorMsgType } from "@/extension/socket/SocketErrorMsgType";
import { SocketEventType } from "@/extension/socket/SocketEventType";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { UpdateMgr } from "@/extension/update/UpdateMgr";

let opened: unknown[];
let serverTime: number;
let pings: number;

const raise = (event: AgentEventType) => AgentMgr.Ins.dispatchEvent(event);
const drift = () => Math.abs(TimerManager.Ins.getServerTime() - serverTime);
const wait = (seconds: number) => UpdateMgr.Ins.onUpdate(seconds);

beforeEach(() => {
  opened = [];
  pings = 0;
  serverTime = TimerManager.Ins.getServerTime() + 1000;
  UIMgr.Ins.open = ((view: unknown) => opened.push(view)) as never;
  const PingRequest = (_message: object, [done]: [(reply: object) => void]) => {
    pings++;
    done({ serverTime });
  };
  vi.spyOn(agentPorts, "proxies").mockReturnValue({ LoginGame: { PingRequest } } as never);
  vi.spyOn(SocketMgr.Ins, "isConnecting", "get").mockReturnValue(true);
  AgentMgr.Ins.loginR = { role: { playerId: 7 } } as never;
  AgentMgr.Ins.loginGameR = { serverTime } as never;
  void GameMgr.Ins;
});

test("a login sets the clock and the player's records, and pings keep the clock until the connection fails", () => {
  raise(AgentEventType.LoginGameSuccess);
  expect(drift()).toBeLessThan(2);
  UserCacheMgr.Ins.saveData("key", 1);
  expect(UserCacheMgr.Ins.getData("key")).toBe(1);
  serverTime += 5000;
  wait(60);
  expect(pings).toBeGreaterThan(3);
  expect(drift()).toBeLessThan(2);

  raise(AgentEventType.LoginGameError);
  const before = pings;
  wait(60);
  expect([pings, opened]).toEqual([before, []]);
});

test("only in the game does a failed connection open the reconnect dialog, and a new day count", () => {
  const update = vi.spyOn(ModuleMgr.Ins, "updateData");
  GameMgr.Ins._onPassDay();
  GameMgr.Ins.gameStrat();
  raise(AgentEventType.LoginGameError);
  expect([opened, update.mock.calls]).toEqual([["NetRecontentView"], []]);

  const clear = vi.spyOn(UnlockMgr.Ins, "clearCacheByType");
  GameMgr.Ins._onPassDay();
  expect(update).toHaveBeenCalledExactlyOnceWith(true);
  // Controllers ask for their unlocks while they refresh.
  expect(clear.mock.invocationCallOrder[0]).toBeLessThan(update.mock.invocationCallOrder[0]!);

  GameMgr.Ins.exitGame();
  raise(AgentEventType.LoginGameError);
  GameMgr.Ins._onPassDay();
  expect([opened.length, update.mock.calls.length]).toEqual([1, 1]);
});

test("request-id errors are reported, link errors aren't", () => {
  const report = vi.spyOn(SDKMgr.Ins, "customReportError").mockReturnValue();
  SocketMgr.Ins.dispatchEvent(SocketEventType.ErrorMsg, SocketErrorMsgType.SocketLinkError, "socket close", "detail");
  SocketMgr.Ins.dispatchEvent(SocketEventType.ErrorMsg, SocketErrorMsgType.SocketSidError, "no socket sid");
  expect(report.mock.calls).toEqual([["no socket sid", ""]]);
});
