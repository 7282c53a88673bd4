import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { registerGame } from "@/core/view/running";
import { List } from "@/extension/basecore/List";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import { CommonRewardView } from "@/module/common/CommonRewardView";
import { HeroModule } from "@/module/hero/HeroModule";
import { TaskModule } from "@/module/task/TaskModule";
import { files } from "@/platform/files";
import { HangUpSystemProxy } from "@/proxy/proxy/HangUpSystemProxy";
import { TestProxy } from "@/proxy/proxy/TestProxy";
import { type GameServer, startServer } from "../../server";
import { onScreen, startClient, until } from "../support/client";
import { answered, reconnected } from "../support/game";
import { enterGame, openScreen } from "../support/screens";

let server: GameServer;
beforeEach(async () => {
  server = await startServer();
  startClient(server, "rex");
  await enterGame(until);
  server.world.accounts.rex!.isDeveloper = true;
});
afterEach(() => server.close());

test("a hero whom the player has never had introduces himself among the rewards", async () => {
  const reward = (): void => void TestProxy.Ins.AddRewardsRequest({ rewards: "[[4,41000201,1]]" });
  reward();
  await onScreen("HeroGetView");
  UIMgr.Ins.close("HeroGetView", true);
  UIMgr.Ins.close("CommonRewardView", true);
  const { length } = HeroModule.Ins.heroList;
  expect(length).toBeGreaterThan(0);
  reward();
  await onScreen("CommonRewardView");
  expect(UIMgr.Ins.isOpen("HeroGetView")).toBe(false);
});

test("who was won during a game introduces himself after it, also if the link was lost meanwhile", async () => {
  const end = registerGame();
  TestProxy.Ins.AddRewardsRequest({ rewards: "[[4,41000201,1]]" });
  await answered();
  SocketMgr.Ins.testClose();
  await until(() => UIMgr.Ins.isOpen("NetRecontentView"));
  await reconnected();
  await answered();
  expect(UIMgr.Ins.isOpen("CommonRewardView")).toBe(false);
  end();
  await onScreen("HeroGetView");
});

test("who has joined by himself introduces himself beside the heroes of a draw, too", async () => {
  await openScreen("MailMainPanel", until);
  HangUpSystemProxy.Ins.DealBattleResultRResponse!({ clientReward: { heros: List.of([{ code: 41000201, uuid: "new" }]) } }, []);
  await until(() => UIMgr.Ins.willOpen(CommonRewardView));
  UIMgr.Ins.open(CommonRewardView, UILayerType.View, CommonRewardView.demo());
  await onScreen("HeroGetView");
});

test("a note that comes meanwhile leaves his face free", async () => {
  // The buttons at the top of this screen send the note elsewhere.
  await openScreen("GashaponMainView", until);
  TaskModule.Ins.announce({ titleStr: "", descStr: "", curValue: 1, maxValue: 1 });
  await onScreen("TaskPopMsgView");
  await openScreen("HeroGetView", until);
  const bottom = (view: string, name: string): number => UIMgr.Ins.getView(view)!.getElm(name)!.worldRect.y;
  expect(bottom("TaskPopMsgView", "entry")).toBeGreaterThan(bottom("HeroGetView", "biaoti_lb"));
});

test("the back key passes over a new hero who is still on his way, and hurries to him once his reward shows", async () => {
  const { read } = files;
  let arrive = (): void => {};
  const way = new Promise<void>((done) => (arrive = done));
  vi.spyOn(files, "read").mockImplementation(async (address) => {
    if (/common_reward_view|heroGetView/i.test(address)) await way;
    return read(address);
  });
  await openScreen("MailMainPanel", until);
  HangUpSystemProxy.Ins.DealBattleResultRResponse!({ clientReward: { heros: List.of([{ code: 41000201, uuid: "new" }]) } }, []);
  SDKMgr.Ins.androidBackBtn();
  await until(() => !UIMgr.Ins.isOpen("MailMainPanel"));
  expect(UIMgr.Ins.willOpen(CommonRewardView)).toBe(true);
  arrive();
  await until(() => (SDKMgr.Ins.androidBackBtn(), UIMgr.Ins.isOpenAndShowed("HeroGetView")));
  expect(UIMgr.Ins.isOpen(CommonRewardView)).toBe(true);
  await until(() => (SDKMgr.Ins.androidBackBtn(), !UIMgr.Ins.isOpen(CommonRewardView)));
});
