import { afterEach, beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { AgentConfig } from "@/core/agent/AgentConfig";
import { AgentEventType } from "@/core/agent/AgentEventType";
import { AgentMgr, agentPorts } from "@/core/agent/AgentMgr";
import { LoginStageType } from "@/core/agent/LoginStageType";
import { ServerHealth } from "@/core/agent/ServerData";
import { UIMgr } from "@/core/manager/UIMgr";
import { ReportType } from "@/core/nodeRecord/ReportTypeEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { fontFamily } from "@/engine/typefaces";
import { i18n } from "@/extension/language/i18n";
import { LogMgr } from "@/extension/log/LogMgr";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import type { AnnouncementPanel } from "@/module/common/AnnouncementPanel";
import { BackGroundView, installClient } from "@/module/login/BackGroundView";
import { chooseServer } from "@/module/login/chooseServer";
import { LoginMgr, LoginMgrEventType } from "@/module/login/LoginMgr";
import { loginPorts } from "@/module/login/loginPorts";
import { Main } from "@/module/login/Main";
import type { MaintainedTipsDialogView } from "@/module/login/MaintainedTipsDialogView";
import type { NoticeBoardPanel } from "@/module/login/NoticeBoardPanel";
import type { WaitServerOpenPanel } from "@/module/login/WaitServerOpenPanel";
import type { WatermelonMinGameEndView, WatermelonMinGameView } from "@/module/min_game/guideGames";
import { MinGameModule } from "@/module/min_game/MinGameModule";
import { PlayerModule } from "@/module/player/PlayerModule";
import { SettingModule } from "@/module/setting/SettingModule";
import { files } from "@/platform/files";
import { host, type PlatformSdk } from "@/platform/host";
import { http } from "@/platform/http";
import { page } from "@/platform/page";
import { sockets } from "@/platform/sockets";
import { storage } from "@/platform/storage";
import { ModuleIds } from "@/proxy/ModuleIds";
import { DAY } from "@/rules/serverZone";
import { type GameServer, startServer } from "../server";
import { onScreen, readAsset, startClient, until, useServer } from "./support/client";
import { trigger } from "./support/game";
import { tryTap } from "./support/walk";
import { canStart, enterGame, isInGame, pressStart } from "./support/screens";

let server: GameServer;
const GREETING = "登录成功，欢迎回来";
/** Messages that the player has read, except the greeting. */
let told: string[];
/** What was asked of the account server. */
let asked: string[];
/** The remote switches, where the server's own don't suit. */
let switches: string[] | undefined;
/** Answers whose address holds this come late. */
let late: string;
let failing: boolean;
/** Whether the server leaves the tables' version open. */
let isUnnumbered: boolean;
/** The first file or answer whose address holds this comes as something else. */
let broken: string;

const pause = (address: string): Promise<void> => new Promise((done) => setTimeout(done, late && address.includes(late) ? 200 : 0));

beforeEach(async () => {
  server = await startServer();
  told = [];
  asked = [];
  switches = undefined;
  late = "";
  failing = isUnnumbered = false;
  broken = "";
  const { read } = files;
  vi.spyOn(files, "read").mockImplementation(async (address) => {
    await pause(address);
    if (!broken || !address.includes(broken)) return read(address);
    broken = "";
    return new TextEncoder().encode("<html>Please log in</html>");
  });
  const { get } = http;
  vi.spyOn(http, "get").mockImplementation(async (address) => {
    const action = new URL(address).searchParams.get("action") ?? "config";
    if (action !== "node_record") asked.push(action);
    await pause(address);
    if (failing) throw new Error("no network");
    const reply = await get(address);
    if (broken && address.includes(broken)) {
      broken = "";
      return { status: 504, text: "<html>Too late" };
    }
    if (!address.includes("get_gameInfoApi")) return reply;
    const { data } = JSON.parse(reply.text) as { data: object };
    const own = { ...(switches && { gameConfig: btoa(JSON.stringify(switches)) }), ...(isUnnumbered && { configNum: "" }) };
    return { status: 200, text: JSON.stringify({ data: { ...data, ...own } }) };
  });
});
afterEach(() => server.close());

function start(): void {
  startClient(server);
  vi.spyOn(PopMgr.Ins, "show").mockImplementation((text) => void (text === GREETING || told.push(text!)));
}

/** A screen that the road opens, once it stands. */
async function screen<V>(name: string): Promise<V> {
  await onScreen(name);
  return UIMgr.Ins.getView(name) as V;
}

test.each(["preload_config", "get_gameInfoApi"])(
  "the account step is taken once, even if %s is late or the screen opens again",
  async (what) => {
    late = what;
    start();
    await enterGame(until);
    const { length } = asked;
    UIMgr.Ins.open("LoginView", UILayerType.View);
    await screen("LoginView");
    await until(() => canStart(LoginMgr.Ins.loginStageType));
    expect([asked.slice(length), asked.filter((action) => /register|^login/.test(action)), told]).toEqual([[], ["register", "login"], []]);
  },
);

test("who taps before the game's code has come waits for it, and who looks for news or the client then", async () => {
  useServer(server);
  let load = (): void => {};
  const { loadMain } = host.now;
  host.use({ ...host.now, loadMain: (done) => (load = () => loadMain!(done)) });
  Main.boot();
  await until(() => canStart());
  const news = vi.fn();
  onTestFinished(loginPorts.announcement.fill(news));
  LoginMgr.Ins.showNews();
  const install = vi.fn();
  onTestFinished(installClient.fill(install));
  trigger(UIMgr.Ins.getView(BackGroundView)!.ui.install_exe_btn);
  expect([news.mock.calls, install.mock.calls]).toEqual([[], []]);
  load();
  expect(news).toHaveBeenLastCalledWith("Channel", false);
  expect(install).toHaveBeenCalledTimes(1);

  agentPorts.restart();
  await null;
  await until(() => canStart());
  news.mockClear();
  pressStart();
  await until(() => !canStart());
  expect([LoginMgr.Ins.loginStageType, server.sessions.size]).toEqual([LoginStageType.CollectLoginServer, 0]);
  load();
  await until(isInGame);
  // Nothing opens over the game that was meant for the login screen.
  expect(news).not.toHaveBeenCalled();
});

test("what has been fetched for a client that began anew reads no tables for the new one", async () => {
  start();
  const ahead: (() => void)[] = [];
  files.use({ read: readAsset, url: (address) => address, fetchAhead: () => new Promise<void>((done) => void ahead.push(done)) });
  const read = vi.spyOn(LoginMgr.prototype, "readAhead").mockReturnValue();
  await until(() => canStart() && ahead.length > 4);
  agentPorts.restart();
  await null;
  for (const done of ahead.splice(0)) done();
  await until(() => canStart() && ahead.length > 4);
  expect(read).not.toHaveBeenCalled();
  for (const done of ahead) done();
  await until(() => read.mock.calls.length);
});

test("who taps while the account is being logged in enters as soon as it is", async () => {
  late = "action=login";
  start();
  const { DoLogin, DoRegister, StartLogin } = LoginStageType;
  await until(() => canStart(DoLogin, DoRegister, StartLogin));
  pressStart();
  await until(isInGame);
});

test("news open by themselves once, however often the account changes before the game", async () => {
  start();
  await enterGame(until);
  const news = vi.fn();
  onTestFinished(loginPorts.announcement.fill(news));
  agentPorts.restart();
  await until(() => canStart() && news.mock.calls.length);
  AgentMgr.Ins.register("another");
  await until(() => AgentMgr.Ins.account === "another" && canStart());
  expect(news.mock.calls).toEqual([["Channel", true]]);
});

test("the channel's news open over the start button, even for who has never played", async () => {
  switches = ["CloseAutoLogin:1", "CloseAnnouncement:1"];
  start();
  const { ui } = await screen<AnnouncementPanel>("AnnouncementPanel");
  expect([ui.lb_title.string, canStart()]).toEqual(["运营公告", true]);
});

test("who enters while the channel's news are on their way finds none over the game", async () => {
  switches = ["CloseAutoLogin:1", "CloseAnnouncement:1"];
  late = "announcementPanel";
  start();
  await until(() => UIMgr.Ins.isOpen("AnnouncementPanel"));
  pressStart();
  await until(isInGame);
  expect(UIMgr.Ins.isOpen("AnnouncementPanel")).toBe(false);
});

test.each([
  ["before", ""],
  ["when broken at first, after", "trunk/config."],
])("the game's tables are read %s the player's tap", async (_when, name) => {
  LogMgr.sink = () => {};
  vi.spyOn(SDKMgr.prototype, "startWatchError").mockReturnValue();
  broken = name;
  start();
  files.use({ read: readAsset, url: (address) => address, fetchAhead: async () => {} });
  await until(() => canStart() && (name ? !broken : LoginMgr.Ins.parseConfigDone));
  const stages: LoginStageType[] = [];
  LoginMgr.Ins.addListener(LoginMgrEventType.StageChanged, (_, [stage]) => void stages.push(stage));
  pressStart();
  await until(isInGame);
  expect([stages.includes(LoginStageType.LoadConfig), told]).toEqual([!!name, []]);
});

test.each(["KR", "CN"])("without a version of its own, %s plays with the tables that came with the client", async (zone) => {
  server.agent.zone = zone;
  isUnnumbered = true;
  start();
  await enterGame(until);
  expect(AgentConfig.Ins.configNum).toBe("");
});

test("the tables that came with the client do if those of the named version are missing", async () => {
  LogMgr.sink = () => {};
  vi.spyOn(SDKMgr.prototype, "startWatchError").mockReturnValue();
  start();
  files.use({
    read: (address) => (address.includes("/remote/") ? Promise.reject(new Error(address)) : readAsset(address)),
    url: (address) => address,
  });
  await enterGame(until);
  expect(told).toEqual([]);
});

test("the road leads into the game although each file fails at first", async () => {
  LogMgr.sink = () => {};
  vi.spyOn(SDKMgr.prototype, "startWatchError").mockReturnValue();
  start();
  const lost = new Set<string>();
  const read = async (address: string): Promise<Uint8Array> => {
    if (lost.has(address)) return readAsset(address);
    lost.add(address);
    throw new Error(address);
  };
  files.use({ read, url: (address) => address, fetchAhead: () => Promise.reject(new Error()) });
  await enterGame(until);
});

test("a newcomer reads the agreement and enters by himself; who declines is asked again by every way in", async () => {
  server.agent.gameConfig = {};
  switches = [];
  start();
  const decline = async (): Promise<void> => {
    const { ui } = await screen<NoticeBoardPanel>("NoticeBoardPanel");
    trigger(ui.btn_reject);
    await until(() => !UIMgr.Ins.isOpen("NoticeBoardPanel") && canStart());
  };
  await screen("NoticeBoardPanel");
  expect(UIMgr.Ins.getView("LoginView")!.getElm("gp_start")).toBeNull();
  await decline();
  pressStart();
  await decline();
  chooseServer(server.world.servers[0]!);
  const { ui } = await screen<NoticeBoardPanel>("NoticeBoardPanel");
  expect(server.sessions.size).toBe(0);
  trigger(ui.btn_agree);
  await until(isInGame);
});

test.each([
  ["towerGame", "TowerGameMiniView"],
  ["chess", "ChessMinGameView"],
  ["watermelon", "WatermelonMinGameView"],
])("a game comes before the login if the switch names one, here %s, and no second one in the same page", async (name, view) => {
  switches = ["CloseAutoLogin:1", `FakeGame:${name}`];
  start();
  await onScreen(view);
  expect(LoginMgr.Ins.hasBegun).toBe(false);
  const { field } = UIMgr.Ins.getView(view) as WatermelonMinGameView;
  if (!field.isPlaying) trigger(UIMgr.Ins.getView<WatermelonMinGameView>(view)!.ui.button_start);
  field["addScore"](7);
  field.end();
  const { ui } = await screen<WatermelonMinGameEndView>("WatermelonMinGameEndView");
  expect(ui.all_damage_lb.string).toBe("7");
  trigger(ui.btn_enter);
  await until(() => canStart());
  expect(MinGameModule.Ins.minGameCache).toBe(name === "chess" ? 7 : 0);
  agentPorts.restart();
  await null;
  await until(() => canStart());
  expect(UIMgr.Ins.isOpen(view)).toBe(false);
});

test.each([["who skips the game", "跳过", undefined], ["whose address blocks it", "", { blockGuideGame: "" }]])(
  "%s logs in at once",
  async (_who, button, urlKV) => {
    useServer(server);
    switches = ["CloseAutoLogin:1", "FakeGame:watermelon"];
    host.use({ ...host.now, urlKV });
    Main.boot();
    if (button) await until(() => tryTap(button));
    await until(() => canStart());
    expect(UIMgr.Ins.isOpen("WatermelonMinGameView")).toBe(false);
  },
);

test.each([["demo", true], ["newcomer", false]])("where the party opens at each login, %s comes to it: %s", async (account, comes) => {
  switches = ["CloseAutoLogin:1", "MinGame:1"];
  useServer(server);
  agentPorts.addAccountRecord(account);
  Main.boot();
  await enterGame(until);
  expect(UIMgr.Ins.isOpen("MinGameFull")).toBe(comes);
});

test.each([
  ["all servers", "/"],
  ["the game server", "/game"],
])("who waits 15 seconds for each answer of %s gets in", async (_what, path) => {
  const { open } = sockets;
  vi.spyOn(sockets, "open").mockImplementation((address, handlers) => {
    const message = (bytes: Uint8Array): void => void TimeMgr.Ins.callLater(address.includes(path) ? 15 : 0, () => handlers.message(bytes));
    return open(address, { ...handlers, message });
  });
  start();
  await until(canStart);
  pressStart();
  await until(isInGame);
  expect(told).toEqual([]);
});

test("newcomers get to a new server, though the account server sends its numbers as texts, and one server as null", async () => {
  const get = vi.mocked(http.get).getMockImplementation()!;
  vi.spyOn(http, "get").mockImplementation(async (address) => {
    const { status, text } = await get(address);
    const sent = text.replaceAll('{"s_id', '{"isReturn":0,"s_id').replace(/":(\d+)/g, '":"$1"');
    return { status, text: sent.replace("[{", "[null,{") };
  });
  start();
  await until(canStart);
  const { s_healthStatus, openTime, isReturn } = AgentMgr.Ins.selectServer!;
  expect([s_healthStatus, typeof openTime, isReturn]).toEqual([ServerHealth.New, "number", 0]);
  await enterGame(until);
});

test.each([
  ["answers", () => true],
  ["sends the player's data", (frame: Uint8Array) => frame[5] === ModuleIds.LoginGame && frame[6] === 15],
])("a server that never %s doesn't keep the player waiting longer with each tap", async (_what, isLost) => {
  const { open } = sockets;
  vi.spyOn(sockets, "open").mockImplementation((address, handlers) =>
    open(address, { ...handlers, message: (bytes) => void (isLost(bytes) || handlers.message(bytes)) }),
  );
  start();
  await until(canStart);
  for (let taps = 1; taps <= 2; taps++) {
    const { timestamp } = TimeMgr.Ins;
    pressStart();
    await until(() => told.length === taps);
    expect(TimeMgr.Ins.timestamp - timestamp).toBeLessThan(90);
  }
});

test("an automatic login that fails leads to the start button", async () => {
  server.agent.gameConfig = {};
  switches = [];
  start();
  const { ui } = await screen<NoticeBoardPanel>("NoticeBoardPanel");
  server.world.faults.cut = { after: 0, times: Infinity };
  trigger(ui.btn_agree);
  await until(() => canStart());
  server.world.faults.cut = undefined;
  expect(told).toEqual(["连接服务器失败，请重试"]);
  pressStart();
  await until(isInGame);
});

test("a full server leads on to a recommended one, where there is one", async () => {
  const { servers } = server.world;
  for (const one of servers) one.s_healthStatus = ServerHealth.New;
  start();
  await until(() => canStart());
  const chosen = AgentMgr.Ins.selectServer!.s_id;
  const full = "当前服务器已爆满，请选择其他服务器";

  for (const one of servers) one.s_healthStatus = ServerHealth.Full;
  pressStart();
  await until(() => told.length === 2);
  expect(told.splice(0)).toEqual([full, "没有最新服"]);
  UIMgr.Ins.close("LoginServersPanel", true);

  for (const one of servers) if (one.s_id !== chosen) one.s_healthStatus = ServerHealth.New;
  LoginMgr.Ins.doConnectServer();
  await until(() => LoginMgr.Ins.loginStageType === LoginStageType.LoadConfig);
  expect(canStart(LoginStageType.LoadConfig)).toBe(false);
  await until(isInGame);
  expect([told, AgentMgr.Ins.selectServer!.s_id === chosen]).toEqual([[full], false]);
});

test("a closed server tells why and leaves the start button; one that isn't open yet is entered when it opens", async () => {
  const opens = Math.floor(Date.now() / 1000) + 1000;
  start();
  await until(() => canStart());
  AgentMgr.Ins.selectServer!.s_healthStatus = ServerHealth.Maintained;
  server.world.notice = "维护到十二点";
  pressStart();
  const dialog = await screen<MaintainedTipsDialogView>("MaintainedTipsDialogView");
  expect([dialog.ui.lbWithImage.string, canStart()]).toEqual(["维护到十二点", true]);

  // Meanwhile it has opened again.
  trigger(dialog.ui.btn_confirm);
  await null;
  await until(() => canStart());
  const server1 = AgentMgr.Ins.selectServer!;
  expect(server1.s_healthStatus).not.toBe(ServerHealth.Maintained);
  const record = server.world.servers.find(({ s_id }) => s_id === server1.s_id)!;
  server1.openTime = record.openTime = opens;
  AgentMgr.Ins.login(AgentMgr.Ins.account);
  let waiting = await screen<WaitServerOpenPanel>("WaitServerOpenPanel");
  expect(LoginMgr.Ins.loginStageType).toBe(LoginStageType.WaitServerOpen);

  // Who doesn't want to wait looks for another server in peace.
  trigger(waiting.getElm("btn_close"));
  await until(() => !UIMgr.Ins.isOpen("WaitServerOpenPanel"));
  const listed = vi.fn();
  AgentMgr.Ins.addListener(AgentEventType.GetAllServerListSuccess, listed);
  UIMgr.Ins.open("LoginServersPanel", UILayerType.View);
  await until(() => listed.mock.calls.length);
  expect(UIMgr.Ins.isOpen("WaitServerOpenPanel")).toBe(false);
  // The one that he picks isn't open either.
  chooseServer({ ...record });
  waiting = await screen<WaitServerOpenPanel>("WaitServerOpenPanel");
  trigger(waiting.getElm("btn_close"));
  await until(() => !UIMgr.Ins.isOpen("WaitServerOpenPanel"));
  pressStart();
  waiting = await screen<WaitServerOpenPanel>("WaitServerOpenPanel");

  record.openTime = 1;
  trigger(waiting.ui.btn_retry);
  await until(isInGame);
});

test.each([/preload_config/, /config\.\d+\.bin/])("%s, which the browser has kept cut off, is replaced unnoticed", async (name) => {
  let isCut = true;
  start();
  files.use({
    read: async (address) => (await readAsset(address)).subarray(0, isCut && name.test(address) ? 1000 : undefined),
    url: (address) => address,
    fetchAhead: async (address, cache) => void (isCut &&= cache !== "reload" || !name.test(address)),
  });
  await enterGame(until);
  expect([isCut, told]).toEqual([false, []]);
});

test("a device whose clock is a day late enters a server that has just opened", async () => {
  server.world.skipTime(DAY);
  server.world.servers.at(-1)!.openTime = server.world.now;
  start();
  await enterGame(until);
});

test("an account server out of reach is asked three times, and told of the error, then asked again by the player", async () => {
  const reports = vi.spyOn(SDKMgr.prototype, "nodeRecord");
  start();
  await until(() => canStart());
  const { length } = asked;
  failing = true;
  AgentMgr.Ins.login(AgentMgr.Ins.account);
  await until(() => told.length);
  failing = false;
  expect([told, asked.slice(length)]).toEqual([["登录失败，请检查网络后重试"], ["login", "login", "login", "error_record"]]);
  expect(reports.mock.calls.filter(([id]) => id === ReportType.PhpLoginFail)).toHaveLength(1);
  await enterGame(until);
});

test("a login that the device's sleep has interrupted is tried again unnoticed", async () => {
  late = "action=login";
  start();
  await until(() => asked.includes("login"));
  const time = performance.now();
  vi.spyOn(performance, "now").mockReturnValue(time + 3_600_000);
  failing = true;
  await until(() => asked.filter((action) => action === "login").length > 1 || told.length);
  failing = false;
  await enterGame(until);
  expect(told).toEqual([]);
});

test("a password that the account server refuses is not reported as an error", async () => {
  start();
  await until(() => canStart());
  AgentMgr.Ins.login("demo", "wrong");
  await until(() => told.length);
  expect([told, asked]).toEqual([["账号或密码错误"], expect.not.arrayContaining(["error_record"])]);
});

test.each(["a name without an account", "a wrong password"])(
  "who types %s isn't let in by the next tap, even if the device's own login got lost before",
  async (what) => {
    late = "action=register";
    start();
    if (what === "a wrong password") {
      server.world.addAccount("wang", { password: "", token: "bone", players: {}, recent: [] });
      storage.set("loginToken_wang", "bone");
    }
    await until(() => asked.includes("register"));
    failing = true;
    await until(() => told.length);
    failing = false;
    AgentMgr.Ins.login("wang", "wrong");
    await until(() => asked.includes("login") && canStart(LoginStageType.StartLoginFaild));
    pressStart();
    await until(() => canStart());
    expect(AgentMgr.Ins.account).toMatch(/^\d{23}$/);
  },
);

test("after a restart, whom the platform has let in before can try again", async () => {
  server.agent.useThirdSystem = true;
  late = "action=login";
  start();
  Object.assign(AgentMgr.Ins, { account: "wang", sdkToken: "t" });
  await until(() => LoginMgr.Ins.loginStageType === LoginStageType.StartLogin);
  failing = true;
  await until(() => canStart(LoginStageType.StartLoginFaild));
  failing = false;
  pressStart();
  await until(() => canStart());
});

test("whose server has been merged by the time that he returns to the login enters it at his second tap", async () => {
  start();
  await enterGame(until);
  agentPorts.restart();
  await until(() => canStart());
  const { accounts, servers } = server.world;
  const { players, recent } = accounts[AgentMgr.Ins.account]!;
  const merged = servers.find(({ s_id }) => s_id === recent[0])!;
  players[9] = players[merged.s_id]!;
  merged.s_id = recent[0] = 9;
  pressStart();
  await until(() => canStart(LoginStageType.CollectLoginServerFaild) && AgentMgr.Ins.selectServer!.s_id === 9);
  pressStart();
  await until(isInGame);
  expect(PlayerModule.Ins.playerId).toBe(players[9].playerId);
});

/** Starts on a web page whose platform starts only once, and gives each login the next user. */
function startOnPlatform(...users: string[]): void {
  useServer(server);
  server.agent.useThirdSystem = true;
  const init = vi.fn<PlatformSdk["init"]>().mockImplementationOnce((_options, done) => done({ code: 1 }));
  const login: PlatformSdk["login"] = (done) => done({ openid: users[0], token: "t", getOrderExt: { user: users.shift() } });
  const platformSdk: Partial<PlatformSdk> = { init, login, goSwitchUser: login, gameReport() {}, cmd() {} };
  host.use({ ...host.now, platformSdk: platformSdk as PlatformSdk });
  Main.boot();
}

test.each([
  ["logs out of", () => SDKMgr.Ins.jscb("logoutCB", { code: 8 })],
  ["changes", () => SDKMgr.Ins.sdk.switchAccount()],
])("who %s the platform's account during the game plays with the next one", async (_, leave) => {
  startOnPlatform("wang", "miao");
  await enterGame(until);
  expect(AgentMgr.Ins.account).toBe("wang");
  leave();
  await null;
  await enterGame(until);
  expect([AgentMgr.Ins.account, Object.keys(server.world.accounts)]).toEqual(["miao", ["demo", "wang", "miao"]]);
  expect(SDKMgr.Ins.getOrderExt).toEqual({ user: "miao" });
});

test("an account that the platform brings by itself doesn't pay with what belonged to the one before", async () => {
  startOnPlatform("wang");
  await enterGame(until);
  SDKMgr.Ins.jscb("loginCB", { s_uid: "miao", verify_token: "t" });
  await null;
  await enterGame(until);
  expect([AgentMgr.Ins.account, SDKMgr.Ins.getOrderExt]).toEqual(["miao", {}]);
});

test("who changes the platform's account on the way into the game enters with the next one", async () => {
  startOnPlatform("wang", "miao");
  await until(() => canStart());
  pressStart();
  expect(LoginMgr.Ins.loginStageType).toBe(LoginStageType.CollectLoginServer);
  SDKMgr.Ins.sdk.switchAccount();
  await enterGame(until);
  expect([AgentMgr.Ins.account, server.sessions.size]).toEqual(["miao", 1]);
});

test("a new token of the platform doesn't end the game; one that has lapsed is replaced at the start button", async () => {
  startOnPlatform("wang", "wang");
  await enterGame(until);
  SDKMgr.Ins.jscb("loginCB", { s_uid: "wang", verify_token: "t2" });
  await null;
  expect([isInGame(), AgentMgr.Ins.sdkToken, asked.filter((action) => action === "login")]).toEqual([true, "t2", ["login"]]);

  server.world.accounts.wang!.password = "";
  const restart = vi.spyOn(page.now, "reload").mockReturnValue();
  agentPorts.restart();
  await null;
  await until(() => canStart(LoginStageType.StartLoginFaild));
  pressStart();
  expect(restart).toHaveBeenCalledOnce();
});

test("a platform's token that has lapsed by the time the servers ask for a new login is replaced too", async () => {
  startOnPlatform("wang");
  await until(() => canStart());
  Object.assign(server.world.accounts.wang!, { password: "", token: "" });
  pressStart();
  await until(() => canStart(LoginStageType.CollectLoginServerFaild));
  pressStart();
  await until(() => canStart(LoginStageType.StartLoginFaild));
  const restart = vi.spyOn(page.now, "reload").mockReturnValue();
  pressStart();
  expect(restart).toHaveBeenCalledOnce();
});

test.each([LoginStageType.CollectLoginServer, LoginStageType.LoadConfig])(
  "who logs in at stage %i of another account's way into the game enters in its place",
  async (stage) => {
    start();
    await until(() => canStart());
    late = ".bin";
    server.world.faults.delay = 50;
    pressStart();
    await until(() => LoginMgr.Ins.loginStageType === stage);
    AgentMgr.Ins.register("wang", "bone");
    await until(() => AgentMgr.Ins.account === "wang" && canStart());
    await enterGame(until);
    const [player] = Object.values(server.world.accounts.wang!.players);
    expect([PlayerModule.Ins.playerInfo!.playerId, server.sessions.size]).toEqual([player!.playerId, 1]);
  },
);

test("an account that the servers don't keep is created again only at the next tap", async () => {
  const addAccount = vi.spyOn(server.world, "addAccount").mockReturnValue({} as never);
  start();
  await until(() => LoginMgr.Ins.loginStageType === LoginStageType.StartLoginFaild);
  expect([asked.filter((action) => /register|^login/.test(action)), told]).toEqual([["register", "login"], ["账号不存在"]]);
  addAccount.mockRestore();
  pressStart();
  await enterGame(until);
});

test("an account that couldn't be created is created at the next tap", async () => {
  late = "action=register";
  startClient(server, "forgotten");
  await until(() => asked.includes("register"));
  failing = true;
  await until(() => canStart(LoginStageType.StartLoginFaild));
  failing = false;
  pressStart();
  await enterGame(until);
});

test("a newcomer whose registration is answered too late plays with the account that it has created", async () => {
  LogMgr.sink = () => {};
  broken = "action=register";
  start();
  await until(() => canStart(LoginStageType.StartLoginFaild));
  pressStart();
  await enterGame(until);
  expect(Object.keys(server.world.accounts)).toEqual(["demo", AgentMgr.Ins.account]);
});

test.each([
  ["for the first time", ""],
  ["when registrations are answered too late", "action=register"],
])("tabs that are opened together %s play as one guest, and forget no account of each other", async (_when, name) => {
  LogMgr.sink = () => {};
  const guest = "1".repeat(23);
  late = "action=register";
  broken = name;
  start();
  await until(() => asked.includes("register"));
  const otherTab = new SettingModule();
  otherTab.addAccountRecord(guest);
  if (name) {
    await until(() => canStart(LoginStageType.StartLoginFaild));
    pressStart();
  }
  await until(() => canStart());
  expect(AgentMgr.Ins.account).toBe(guest);

  // A new language loads the page anew, which goes on with the first account.
  agentPorts.addAccountRecord("demo");
  otherTab.powerSaveIdleTime = 20;
  expect(new SettingModule().accounts).toEqual([guest, "demo"]);

  otherTab.addAccountRecord("demo");
  agentPorts.restart();
  await null;
  await until(() => canStart());
  expect(AgentMgr.Ins.account).toBe(guest);
});

test("a token that the servers have forgotten is replaced at the next try", async () => {
  start();
  await until(() => canStart());
  server.world.accounts[AgentMgr.Ins.account]!.token = "";
  pressStart();
  await until(() => canStart(LoginStageType.CollectLoginServerFaild));

  // Whoever looks at the servers meanwhile isn't sent to another one.
  const { selectServer } = AgentMgr.Ins;
  const listed = vi.fn();
  AgentMgr.Ins.addListener(AgentEventType.GetAllServerListSuccess, listed);
  UIMgr.Ins.open("LoginServersPanel", UILayerType.View);
  await until(() => listed.mock.calls.length);
  expect(AgentMgr.Ins.selectServer).toBe(selectServer);
  UIMgr.Ins.close("LoginServersPanel", true);
  pressStart();
  await until(isInGame);
});

test("every step of the road is reported, in its order", async () => {
  const reports = vi.spyOn(SDKMgr.prototype, "nodeRecord");
  start();
  await enterGame(until);
  const faults = [ReportType.PhpLoginFail, ReportType.LoginFail, ReportType.ParseConfigReadTabelError, ReportType.ParseConfigTsNotMatch];
  const steps = Object.values(ReportType).filter((id) => typeof id === "number" && id <= ReportType.StartGameLogic);
  const sent = reports.mock.calls.map(([id]) => id).filter((id) => id <= ReportType.StartGameLogic);
  expect(sent.map((id) => ReportType[id])).toEqual(
    steps.filter((id) => !faults.includes(id as ReportType)).map((id) => ReportType[id as ReportType]),
  );
});

test("who installs the client on the login screen is paid in the game", async () => {
  useServer(server);
  const cmd: PlatformSdk["cmd"] = ({ type }, done) => type === "InstallExe" && done({ result: "success" });
  const platformSdk: Partial<PlatformSdk> = { init: (_options, done) => done({ code: 1 }), cmd, gameReport() {} };
  host.use({ ...host.now, userAgent: "Windows NT 10.0", platformSdk: platformSdk as PlatformSdk });
  agentPorts.addAccountRecord("demo");
  Main.boot();
  await until(() => canStart());
  trigger(UIMgr.Ins.getView(BackGroundView)!.ui.install_exe_btn);
  await enterGame(until);
  await onScreen("CommonRewardView");
});

test("the login has its music, and the game its own", async () => {
  start();
  await enterGame(until);
  const music = (): string[] => vi.mocked(files.read).mock.calls.flatMap(([address]) => /audio\/(.*)\.\w+$/.exec(address)?.[1] ?? []);
  await until(() => music().length === 2);
  expect(music()).toEqual(["bgm/login1", "bgm/bgm"]);
});

test.each([
  ["local", false],
  ["master", true],
])("in a build of %s the page's address names the account: %s; it never names the server", async (AgentCode, taken) => {
  useServer(server);
  server.agent.AgentCode = AgentCode;
  host.use({ ...host.now, urlKV: { account: "wang", http_server: "http://127.0.0.1:1" } });
  Main.boot();
  await until(() => canStart());
  expect(AgentMgr.Ins.account).toMatch(taken ? /^wang$/ : /^\d{20,}$/);
});

test.each([["CN", "zh-Hans", "PingFang SC"], ["GAT", "zh-Hant", "PingFang TC"], ["SEA", "en", "PingFang SC"]])(
  "in %s the page speaks %s, and texts are in %s", async (zone, language, typeface) => {
    let spoken = "";
    useServer(server);
    server.agent.zone = zone;
    page.use({ ...page.now, setLanguage: (name) => void (spoken = name) });
    Main.boot();
    await until(() => canStart());
    expect([spoken, fontFamily()]).toEqual([language, expect.stringContaining(`"${typeface}"`)]);
  },
);

test.each(["trunk/preload_config", "trunk/lang_tw", "trunk/config", "loginView", "mainView"])(
  "%s that arrives broken is loaded again",
  async (name) => {
    LogMgr.sink = () => {};
    vi.spyOn(SDKMgr.prototype, "startWatchError").mockReturnValue();
    server.agent.zone = "GAT";
    broken = name;
    start();
    await enterGame(until);
    expect([broken, i18n("登录成功，欢迎回来")]).toEqual(["", "登入成功，歡迎回來"]);
  },
);
