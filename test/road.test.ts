import { afterEach, beforeEach, expect, test } from "vitest";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { GameButton } from "@/extension/game/GameButton";
import { UIMgr } from "@/core/manager/UIMgr";
import { Stage } from "@/engine/Stage";
import { LoginStageType } from "@/core/agent/LoginStageType";
import { LoginMgr } from "@/module/login/LoginMgr";
import { type GameServer, startServer } from "../server";
import { startClient, until } from "./support/client";

let server: GameServer;
beforeEach(async () => {
  server = await startServer();
});
afterEach(() => server.close());

const tap = (name: string): void => Stage.Ins.scene!.find(name)!.getComponent(GameButton)!.dispatchEvent(BtnEventType.OnTouchTap);

test("a new player logs in and stands on the main screen", async () => {
  startClient(server);
  await until(() => LoginMgr.Ins.loginStageType === LoginStageType.DoLoginSucc && Stage.Ins.scene!.find("gp_start"));
  tap("gp_start");
  await until(() => UIMgr.Ins.isOpenAndShowed("MainView") && !UIMgr.Ins.isOpen("LoginView"));
  expect(server.sessions.size).toBe(1);
});
