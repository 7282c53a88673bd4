import { beforeEach, expect, test, vi } from "vitest";
import { AgentConfig } from "@/core/agent/AgentConfig";
import { AgentMgr } from "@/core/agent/AgentMgr";
import { GameMgr } from "@/core/manager/GameMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import { CommonModule } from "@/module/common/CommonModule";
import "@/module/net/NetRecontentView";
import { App } from "@/platform/app";

const MINUTE = 60_000;
const done: unknown[] = [];
let connected: boolean;

beforeEach(() => {
  connected = true;
  vi.useFakeTimers();
  vi.spyOn(SocketMgr.Ins, "isConnecting", "get").mockImplementation(() => connected);
  vi.spyOn(AgentMgr.Ins, "manualClose").mockImplementation(() => void done.push("close"));
  vi.spyOn(GameMgr.Ins, "startPingSche").mockImplementation(() => void done.push("ping"));
  vi.spyOn(UIMgr.Ins, "open").mockImplementation((...args) => done.push(args) as never);
  CommonModule.Ins.onEnterGame();
  done.length = 0;
});

function leave(milliseconds: number): unknown[] {
  App.Ins.notify("hide");
  vi.advanceTimersByTime(milliseconds);
  App.Ins.notify("show");
  return done.splice(0);
}

test("a short absence goes on with the connection or gets a new one, a long one always a new one", () => {
  expect(leave(5 * MINUTE - 1)).toEqual(["ping"]);
  expect(leave(5 * MINUTE)).toEqual(["close", ["NetRecontentView", UILayerType.Post, { manualConnect: true }]]);
  connected = false;
  expect(leave(MINUTE)).toEqual([["NetRecontentView", UILayerType.Post]]);
  // Shown without having been hidden.
  vi.advanceTimersByTime(10 * MINUTE);
  connected = true;
  App.Ins.notify("show");
  expect(done.splice(0)).toEqual(["ping"]);
  CommonModule.Ins.onExitGame();
  expect(leave(10 * MINUTE)).toEqual([]);
});

test("a newer version found on the way back lets only its own dialog stand", () => {
  vi.spyOn(AgentConfig.Ins, "checkJsVer").mockReturnValue();
  expect(leave(10 * MINUTE)).toEqual([]);
});

test("who leaves again while the version is checked is counted from then", () => {
  const answers: (() => void)[] = [];
  vi.spyOn(AgentConfig.Ins, "checkJsVer").mockImplementation((next) => void answers.push(next));
  leave(MINUTE);
  App.Ins.notify("hide");
  answers.shift()!();
  vi.advanceTimersByTime(6 * MINUTE);
  App.Ins.notify("show");
  done.length = 0;
  answers.shift()!();
  expect(done[0]).toBe("close");
});
