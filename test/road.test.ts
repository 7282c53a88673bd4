import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { agentPorts } from "@/core/agent/AgentMgr";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { PlayerModule } from "@/module/player/PlayerModule";
import { App } from "@/platform/app";
import { type GameServer, startServer } from "../server";
import { startClient, until } from "./support/client";
import { enterGame } from "./support/screens";

let server: GameServer;
beforeEach(async () => {
  server = await startServer();
});
afterEach(() => server.close());

test("a press makes the device buzz once", async () => {
  startClient(server);
  await enterGame(until);
  const buzz = vi.spyOn(App.Ins, "vibrate");
  AudioMgr.Ins.vibrateShort();
  expect(buzz).toHaveBeenCalledOnce();
});

test("a new player logs in, loses the link, comes back, and is the same player after a restart", async () => {
  startClient(server);
  await enterGame(until);
  const { playerId } = PlayerModule.Ins.playerInfo!;
  expect(playerId).toBeGreaterThan(0);

  for (const session of server.sessions) session.close();
  await until(() => UIMgr.Ins.isOpen("NetRecontentView"));
  await until(() => !UIMgr.Ins.isOpen("NetRecontentView"));
  expect(server.sessions.size).toBe(1);

  agentPorts.restart();
  await until(() => UIMgr.Ins.isOpen("LoginView"));
  await enterGame(until);
  expect(PlayerModule.Ins.playerInfo!.playerId).toBe(playerId);
});
