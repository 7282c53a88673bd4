import { afterEach, beforeEach, expect, test } from "vitest";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { GameButton } from "@/extension/game/GameButton";
import { UIMgr } from "@/core/manager/UIMgr";
import { Stage } from "@/engine/Stage";
import { LoginStageType } from "@/core/agent/LoginStageType";
import { agentPorts } from "@/core/agent/AgentMgr";
import { PlayerModule } from "@/module/player/PlayerModule";
import { LoginMgr } from "@/module/login/LoginMgr";
import { type GameServer, startServer } from "../server";
import { startClient, until } from "./support/client";

let server: GameServer;
beforeEach(async () => {
  server = await startServer();
});
afterEach(() => server.close());

const tap = (name: string): void => Stage.Ins.scene!.find(name)!.getComponent(GameButton)!.dispatchEvent(BtnEventType.OnTouchTap);

async function enter(): Promise<void> {
  await until(() => LoginMgr.Ins.loginStageType === LoginStageType.DoLoginSucc && Stage.Ins.scene!.find("gp_start"));
  tap("gp_start");
  await until(() => UIMgr.Ins.isOpenAndShowed("MainView") && !UIMgr.Ins.isOpen("LoginView"));
}

test("a new player logs in, loses the link, comes back, and is the same player after a restart", async () => {
  startClient(server);
  await enter();
  const { playerId } = PlayerModule.Ins.playerInfo!;
  expect(playerId).toBeGreaterThan(0);

  for (const session of server.sessions) session.close();
  await until(() => UIMgr.Ins.isOpen("NetRecontentView"));
  await until(() => !UIMgr.Ins.isOpen("NetRecontentView"));
  expect(server.sessions.size).toBe(1);

  agentPorts.restart();
  await until(() => UIMgr.Ins.isOpen("LoginView"));
  await enter();
  expect(PlayerModule.Ins.playerInfo!.playerId).toBe(playerId);
});
