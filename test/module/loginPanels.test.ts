import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { AgentConfig } from "@/core/agent/AgentConfig";
import { AgentEventType } from "@/core/agent/AgentEventType";
import { AgentMgr, agentPorts } from "@/core/agent/AgentMgr";
import { LoginStageType } from "@/core/agent/LoginStageType";
import { ServerHealth } from "@/core/agent/ServerData";
import { GameMgr } from "@/core/manager/GameMgr";
import { UIMgr, type ViewClass } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { ZoneType } from "@/core/utils/ZoneConfig";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import type { BaseView } from "@/core/view/BaseView";
import { EditEvent } from "@/engine/components/EditBox";
import type { Node } from "@/engine/Node";
import { Stage } from "@/engine/Stage";
import { resetAll } from "@/extension/basecore/state";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { LanguageType, LanguageVoiceType } from "@/extension/language/LanguageType";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { UpdateMgr } from "@/extension/update/UpdateMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import { LoginMgr } from "@/module/login/LoginMgr";
import { LoginServersPanel } from "@/module/login/LoginServersPanel";
import { MaintainedTipsDialogView } from "@/module/login/MaintainedTipsDialogView";
import { NoticeBoardPanel } from "@/module/login/NoticeBoardPanel";
import { UserCenterView } from "@/module/login/UserCenterView";
import { WaitServerOpenPanel } from "@/module/login/WaitServerOpenPanel";
import { ZoneSettingPanel } from "@/module/login/ZoneSettingPanel";
import { LanguageSettingPanel } from "@/module/setting/LanguageSettingPanel";
import { PlayerModule } from "@/module/player/PlayerModule";
import { PowerSaveDescView } from "@/module/setting/PowerSaveDescView";
import { SettingModule } from "@/module/setting/SettingModule";
import { page } from "@/platform/page";
import { type GameServer, startServer } from "../../server";
import { onScreen, startClient, until } from "../support/client";
import { trigger } from "../support/game";
import { canStart, enterGame } from "../support/screens";
import { step, tap } from "../support/scene";

let server: GameServer;
const reload = vi.fn();
let told: string[];

beforeEach(async () => {
  server = await startServer();
  reload.mockClear();
  page.use({ ...page.now, reload, copy: () => true });
  startClient(server);
  await until(() => canStart());
  told = [];
  vi.spyOn(PopMgr.Ins, "show").mockImplementation((text) => void told.push(text!));
});
afterEach(() => server.close());

/** Up to the start button. */
async function visit(): Promise<void> {
  startClient(server);
  await until(() => LoginMgr.Ins.loginStageType === LoginStageType.DoLoginSucc && !UIMgr.Ins.isOpen("SplashScreenView"));
  told = [];
  vi.spyOn(PopMgr.Ins, "show").mockImplementation((text) => void told.push(text!));
}

async function open<V extends BaseView>(of: ViewClass<V>, data?: unknown): Promise<V> {
  const view = UIMgr.Ins.open(of, UILayerType.View, data);
  await onScreen(of);
  return view;
}

/** The node that shows a text. */
function shown(text: string, root: Node): Node {
  const label = root.getComponentsInChildren(GameLabel).find(({ string, node }) => string === text && node.activeInHierarchy);
  if (!label) throw new Error(`${root.name} doesn't show ${text}`);
  return label.node;
}

const texts = (root: Node): string[] =>
  root.getComponentsInChildren(GameLabel).flatMap(({ string, node }) => (string && node.activeInHierarchy ? string : []));

test("the picker refuses closed and full servers, asks about old ones, and enters the one picked", async () => {
  const names = ["维护城", "爆满城", "旧城", "新城"];
  const [closed, full, old, fresh] = names.map((name, i) => ({
    ...server.world.servers[0]!,
    s_id: 10001 * (i + 1),
    area: i + 1,
    sChineseName_Alias: name,
  }));
  closed!.s_healthStatus = ServerHealth.Maintained;
  full!.s_healthStatus = ServerHealth.Full;
  fresh!.s_healthStatus = ServerHealth.New;
  server.world.servers = [closed!, full!, old!, fresh!];
  AgentConfig.Ins.gameConfig.NotRecommendPtIds = [3];
  SDKMgr.Ins.clearCache();

  const { root } = await open(LoginServersPanel);
  // A new player starts at the recommended ones.
  await until(() => texts(root).includes("新城(4服)"));
  expect(texts(root)).not.toContain("旧城(3服)");
  tap(shown("1-10区", root));
  tap(shown("维护城(1服)", root));
  tap(shown("爆满城(2服)", root));
  expect(told).toEqual(["维护中", "该服已满！"]);

  tap(shown("旧城(3服)", root));
  await onScreen("CommonTipsDialog");
  tap(shown("去推荐服", UIMgr.Ins.getView("CommonTipsDialog")!.root));
  expect(AgentMgr.Ins.selectServer!.area).toBe(4);
  await until(() => UIMgr.Ins.isOpen("MainView") && !UIMgr.Ins.isOpen("LoginView"));
});

test("with many groups, those of a common name open below it, one at a time", async () => {
  const playerList = { head: null, lev: 1, name: "Rex", power: 1 };
  const list = (area: number) => [{ ...server.world.servers[0]!, s_id: area, area, sChineseName_Alias: undefined, playerList }];
  const group = (name: string, index: number) => ({ name, index, list: list(index), allNum: 1 });
  ZoneUtils.Ins.area = ZoneType.EN;
  vi.spyOn(AgentMgr.Ins, "getServerList").mockImplementation(() => {
    AgentMgr.Ins.allServerData = [
      { ...group("我的区服", 0), list: [] },
      group("推荐区服", 5),
      group("West1-10", 1),
      group("West11-20", 2),
      group("East1-10", 3),
    ];
    AgentMgr.Ins.dispatchEvent(AgentEventType.GetAllServerListSuccess);
  });
  const { root } = await open(LoginServersPanel);
  step();
  const now = (): string => texts(root).filter((text) => /^(West|East|A\d+|\d服|推荐区服|暂无数据)$/.test(text)).join(" ");
  const after = (name: string): string => {
    tap(shown(name, root));
    step();
    return now();
  };
  expect(now()).toBe("推荐区服 West East 5服");
  expect(after("West")).toBe("推荐区服 West A1 A11 East 1服");
  expect(after("A11")).toBe("推荐区服 West A1 A11 East 2服");
  expect(after("East")).toBe("推荐区服 West East A1 3服");
  expect(after("推荐区服")).toBe("推荐区服 West East 5服");
  expect(after("推荐区服")).toBe("推荐区服 West East 暂无数据");
});

test("whoever waits for a server asks for it every five seconds at most", async () => {
  const now = vi.spyOn(Date, "now").mockReturnValue(1e12);
  AgentMgr.Ins.serverOpenInfo.openTime = Date.UTC(2031, 0, 31, 16) / 1000;
  const asks = vi.spyOn(AgentMgr.Ins, "getServerList").mockImplementation(() => {});
  let panel = await open(WaitServerOpenPanel);
  expect(texts(panel.root)).toEqual(expect.arrayContaining(["2031年2月1日0点", "点击空白区域进入游戏"]));
  trigger(panel.ui.btn_retry);
  UIMgr.Ins.close(WaitServerOpenPanel, true);

  now.mockReturnValue(1e12 + 2300);
  panel = await open(WaitServerOpenPanel);
  const tips = [panel.ui.lb_tips.string];
  for (let i = 0; i < 3; i++) {
    step(1);
    tips.push(panel.ui.lb_tips.string);
  }
  expect(tips).toEqual([...[3, 2, 1].map((left) => `进入游戏失败，请稍后重试(${left}秒)`), "点击空白区域进入游戏"]);
  trigger(panel.ui.btn_retry);
  expect([asks.mock.calls.length, told, UIMgr.Ins.isOpen(WaitServerOpenPanel)]).toEqual([1, ["点击频繁， 请稍后重试"], true]);
});

test("the maintenance dialog takes one answer", async () => {
  const answers: string[] = [];
  const { root } = await open(MaintainedTipsDialogView, {
    tipStr: "维护到<b>12点</b>",
    comfirmCB: () => answers.push("yes"),
    cancelCB: () => answers.push("no"),
  });
  const [yes, no] = [shown("确认", root), shown("取 消", root)];
  for (const button of [yes, no, yes]) button.parent!.getComponent(GameButton)!.dispatchEvent(BtnEventType.OnTouchTap);
  expect(answers).toEqual(["yes"]);
});

test("an agreement stands in parts of ten lines; leaving it without an answer declines", async () => {
  const answers: string[] = [];
  const data = { agree: () => answers.push("agree"), reject: () => answers.push("reject") };
  const panel = await open(NoticeBoardPanel, data);
  await until(() => panel.ui.list.dataProvider.length);
  panel.update(Array.from({ length: 25 }, (_, i) => `it&#039;s ${i}`).join("\n"));
  const parts = panel.ui.list.dataProvider.map(({ text }) => text.split("\n"));
  expect([parts.map((lines) => lines.length), parts[2]![4]]).toEqual([[10, 10, 5], "it's 24"]);
  panel.update();
  expect(panel.ui.list.dataProvider).toHaveLength(1);

  SDKMgr.Ins.androidBackBtn();
  await until(() => !UIMgr.Ins.isOpen(NoticeBoardPanel));
  const again = await open(NoticeBoardPanel, data);
  tap(shown("同意", again.root));
  await until(() => !UIMgr.Ins.isOpen(NoticeBoardPanel));
  expect(answers).toEqual(["reject", "agree"]);
});

test("a tap beside an agreement closes it for who only reads it", async () => {
  for (const [data, isOpen] of [[{ agree: () => {} }, true], [{}, false]] as const) {
    await open(NoticeBoardPanel, data);
    tap({ x: 0, y: 600 });
    step(0.5);
    expect(UIMgr.Ins.isOpen(NoticeBoardPanel)).toBe(isOpen);
    UIMgr.Ins.close(NoticeBoardPanel);
  }
});

test("another region begins with a restart, in its first language", async () => {
  const { root } = await open(ZoneSettingPanel);
  tap(shown("EN", root));
  const { language, languageVoice } = SettingModule.Ins;
  expect([ZoneUtils.Ins.area, language, languageVoice]).toEqual([ZoneType.EN, LanguageType.English_EN, LanguageVoiceType.en_en]);
  expect(reload).not.toHaveBeenCalled();
  step(1.1);
  expect(reload).toHaveBeenCalledOnce();
});

test("another language is asked about, then begins with a restart", async () => {
  ZoneUtils.Ins.area = ZoneType.GAT;
  [SettingModule.Ins.language, SettingModule.Ins.languageVoice] = [LanguageType.ChineseTraditional, LanguageVoiceType.gy];
  const { root } = await open(LanguageSettingPanel);
  tap(shown("繁體-國語", root));
  expect(UIMgr.Ins.isOpen("CommonTipsDialog")).toBe(false);
  tap(shown("繁體-粵語", root));
  await onScreen("CommonTipsDialog");
  tap(shown("确 定", UIMgr.Ins.getView("CommonTipsDialog")!.root));
  expect(SettingModule.Ins.languageVoice).toBe(LanguageVoiceType.yy);
  step(0.6);
  expect(reload).toHaveBeenCalledOnce();
});

test("another account is entered with its password, also out of the running game, and again on the next visit", async () => {
  const login = async (name: string, password: string, byKey = false): Promise<void> => {
    const { ui } = await open(UserCenterView);
    ui.input_account.enter(name);
    ui.input_password.enter(password);
    if (byKey) ui.input_password.node.emit(EditEvent.Return);
    else tap(ui.btn_login.node);
  };
  const guest = AgentMgr.Ins.account;
  await login("wang", "");
  expect([told, UIMgr.Ins.isOpen(UserCenterView)]).toEqual([["请输入密码"], true]);
  const makeNew = async (): Promise<void> => {
    await onScreen(MaintainedTipsDialogView);
    tap(shown("确认", UIMgr.Ins.getView(MaintainedTipsDialogView)!.root).parent!);
  };
  await login("wang", "bone");
  await makeNew();
  await until(() => AgentMgr.Ins.account === "wang" && LoginMgr.Ins.loginStageType === LoginStageType.DoLoginSucc);
  await enterGame(until);
  const { playerId } = PlayerModule.Ins.playerInfo!;

  // A slip of the paw costs neither the running game nor the way back into it.
  await login("wang", "wrong");
  await until(() => told.includes("账号或密码错误"));
  expect([SocketMgr.Ins.isConnecting, UIMgr.Ins.getView(UserCenterView)!.ui.input_account.string]).toEqual([true, "wang"]);
  agentPorts.restart();
  await null;
  await enterGame(until);
  expect(PlayerModule.Ins.playerInfo!.playerId).toBe(playerId);

  await login("miao", "fish", true);
  await makeNew();
  await until(() => UIMgr.Ins.isOpen("LoginView"));
  await enterGame(until);
  expect(AgentMgr.Ins.account).toBe("miao");
  expect(PlayerModule.Ins.playerInfo!.playerId).not.toBe(playerId);

  // Another visit, in which nothing has been typed.
  resetAll({ keepsHostState: true });
  await visit();
  expect(AgentMgr.Ins.account).toBe("miao");
  await login("wang", "wrong");
  await until(() => told.includes("账号或密码错误"));
  expect(AgentMgr.Ins.account).toBe("miao");

  // Nobody could type the name that the device has made up at first.
  tap(UIMgr.Ins.getView(UserCenterView)!.ui.btn_guest.node);
  await until(() => AgentMgr.Ins.account === guest && !UIMgr.Ins.isOpen(UserCenterView));
  expect((await open(UserCenterView)).ui.btn_guest.node.active).toBe(false);
});

test("the back key closes panels one by one, then offers to leave, before the game and in it", async () => {
  const asked = vi.spyOn(SDKMgr.Ins.sdk, "cmd").mockImplementation(() => {});
  const back = (): boolean => {
    asked.mockClear();
    SDKMgr.Ins.androidBackBtn();
    return asked.mock.calls.some(([{ type }]) => type === "exitGameDialog");
  };
  await open(UserCenterView);
  expect(back()).toBe(false);
  await until(() => !UIMgr.Ins.isOpen(UserCenterView));
  expect([back(), UIMgr.Ins.isOpen("LoginView")]).toEqual([true, true]);
  await enterGame(until);
  await until(() => !UIMgr.Ins.getTopView(UILayerType.View));
  expect(back()).toBe(true);
});

test("a game that nobody touches goes dark after the time of the settings, until a tap", async () => {
  await enterGame(until);
  // The minutes pass without the server.
  GameMgr.Ins.stopPingSche();
  // As each way to something does.
  UIMgr.Ins.closeAllViewAndPanel();
  const isDark = (): boolean => UIMgr.Ins.isOpen(PowerSaveDescView);
  const wait = (minutes: number): boolean => {
    UpdateMgr.Ins.onUpdate(minutes * 60);
    return isDark();
  };
  expect(wait(9)).toBe(false);
  tap({ x: 0, y: 0 });
  expect([wait(9), wait(2)]).toEqual([false, true]);
  await onScreen(PowerSaveDescView);
  expect(Stage.Ins.frameRate).toBeGreaterThan(0);
  tap({ x: 0, y: 0 });
  await until(() => !isDark());
  expect([Stage.Ins.frameRate, wait(9), wait(2)]).toEqual([0, false, true]);
  UIMgr.Ins.close(PowerSaveDescView, true);
  SettingModule.Ins.powerSaveIdleTime = 0;
  expect(wait(20)).toBe(false);
});

test("a platform that lets nobody in says why, and the start button asks it again", async () => {
  resetAll({ keepsHostState: true });
  server.agent.useThirdSystem = true;
  startClient(server);
  await until(() => LoginMgr.Ins.loginStageType === LoginStageType.LoadingSdkFaild && !UIMgr.Ins.isOpen("SplashScreenView"));
  const start = UIMgr.Ins.getView("LoginView")!.getElm("gp_start")!;
  expect(texts(start)[0]).toBe("平台登录失败，点击重试\n当前页面无法登录平台账号");
  vi.spyOn(SDKMgr.Ins.sdk, "login").mockImplementation(() => SDKMgr.Ins.jscb("loginCB", { s_uid: "wang", verify_token: "t" }));
  tap(start);
  await until(() => LoginMgr.Ins.loginStageType === LoginStageType.DoLoginSucc);
  expect(AgentMgr.Ins.account).toBe("wang");

  // Another player of the device has servers of his own.
  AgentMgr.Ins.selectServer = { ...AgentMgr.Ins.selectServer!, s_id: 99 };
  SDKMgr.Ins.jscb("loginCB", { s_uid: "miao", verify_token: "t" });
  await until(() => LoginMgr.Ins.loginStageType === LoginStageType.DoLoginSucc);
  expect([AgentMgr.Ins.account, AgentMgr.Ins.selectServer.s_id === 99]).toEqual(["miao", false]);
});
