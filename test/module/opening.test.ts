import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { agentPorts } from "@/core/agent/AgentMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { fetchTexture } from "@/engine/assets";
import { GameLabel } from "@/extension/game/GameLabel";
import { LoginMgr, LoginMgrEventType } from "@/module/login/LoginMgr";
import { GuideModule } from "@/module/guide/GuideModule";
import { files } from "@/platform/files";
import { type GameServer, startServer } from "../../server";
import { onScreen, startClient, until } from "../support/client";
import { triggerOn } from "../support/game";
import { canStart, pressStart } from "../support/screens";

let server: GameServer;
beforeEach(async () => {
  server = await startServer();
});
afterEach(() => server.close());

const begin = async (): Promise<void> => {
  await until(() => canStart());
  pressStart();
  await until(() => UIMgr.Ins.isOpen("LoginEmptyView"));
};
const texts = (): string[] => UIMgr.Ins.getView("GuideOpenView")!.root.getComponentsInChildren(GameLabel).map((label) => label.string);

test("a new player sees the opening story to its end before the game begins, and only once", async () => {
  startClient(server);
  await begin();
  await onScreen("GuideOpenView");
  await until(() => texts().includes("骨头呢？！"));
  triggerOn("GuideOpenView", "bg_shell");
  expect(UIMgr.Ins.isOpen("GuideOpenView")).toBe(true);
  await until(() => UIMgr.Ins.getView("GuideOpenView")!.getElm("lb_next_tips")!.active);
  expect(texts()).not.toContain("骨头呢？！");
  triggerOn("GuideOpenView", "bg_shell");
  expect(UIMgr.Ins.isOpen("LoginEmptyView")).toBe(false);

  agentPorts.restart();
  await begin();
  // Pictures take their time.
  fetchTexture.value = () => new Promise((done) => setTimeout(done, 100));
  let isCovered = false;
  LoginMgr.Ins.addListener(LoginMgrEventType.StartGame, () => (isCovered = UIMgr.Ins.isOpen("LoginEmptyView")));
  await until(() => !UIMgr.Ins.isOpen("LoginEmptyView"));
  fetchTexture.reset();
  expect(isCovered).toBe(true);
  expect(UIMgr.Ins.isOpen("GuideOpenView")).toBe(false);
});

test("who has played on another device begins without it", async () => {
  startClient(server, "demo");
  await begin();
  await until(() => !UIMgr.Ins.isOpen("LoginEmptyView"));
});

test("a story that can't be loaded keeps nobody from the game, and is told the next time", async () => {
  const { read } = files;
  vi.spyOn(files, "read").mockImplementation(async (address) => {
    if (address.includes("guide_open_view")) throw new Error("gone");
    return read(address);
  });
  startClient(server);
  await begin();
  await until(() => !UIMgr.Ins.isOpen("LoginEmptyView"));
  expect(GuideModule.Ins.hasPlayOpenScene(1)).toBe(false);
});
