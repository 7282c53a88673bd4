import { md5 } from "js-md5";
import { expect, test, vi } from "vitest";
import { AgentConfig } from "@/core/agent/AgentConfig";
import { AgentMgr } from "@/core/agent/AgentMgr";
import { CLIENT_TYPE, PerformType, UploadAvatarStatus } from "@/core/constant/ClientEnum";
import { signingText } from "@/core/http/signingText";
import { ReportType } from "@/core/nodeRecord/ReportTypeEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { openPage } from "@/core/utils/openPage";
import { SDKMgr, SDKMgrEvents } from "@/core/utils/SDKMgr";
import type { SdkRecord } from "@/core/utils/sdks/BaseSDK";
import { playerLanguage } from "@/extension/language/playerLanguage";
import { LogMgr } from "@/extension/log/LogMgr";
import { SocketStatusType } from "@/extension/socket/SocketStatusType";
import { UpdateMgr } from "@/extension/update/UpdateMgr";
import { PlayerModule } from "@/module/player/PlayerModule";
import { host, type PlatformSdk } from "@/platform/host";
import { http } from "@/platform/http";
import { FakeShell } from "../support/FakeShell";

const ANDROID = "Mozilla/5.0 (Linux; Android 14)";

function notices(): string[] {
  const texts: string[] = [];
  vi.spyOn(PopMgr.Ins, "show").mockImplementation((text) => void texts.push(text!));
  return texts;
}

/** What listeners of an event are given. */
function heard(event: SDKMgrEvents): unknown[] {
  const values: unknown[] = [];
  SDKMgr.Ins.addListener(event, (_, [value]) => values.push(value));
  return values;
}

test("a switch keeps 0 and empty values; false and missing ones give the default of who asks", () => {
  const { Ins } = SDKMgr;
  AgentConfig.Ins.gameConfig = {
    MinGame: 0,
    FakeGame: "",
    AdvFunction: false,
    BlockModules: [7],
    BlockRecharge: { 0: "some" },
    FrameRate: { 3: 30 },
  };
  expect([Ins.getPerformConfig<unknown>(PerformType.MinGame, 1), Ins.getPerformConfig(PerformType.FakeGame, "x")]).toEqual([0, ""]);
  expect([Ins.getPerformConfig(PerformType.AdvFunction, 5), Ins.getPerformConfig(PerformType.AdvFunction, 6)]).toEqual([5, 6]);
  expect([Ins.isModuleBlock(7), Ins.isModuleBlock(8)]).toEqual([true, false]);
  expect(Ins.getPerformConfig(PerformType.FrameRate, 60)).toBe(60);

  expect(Ins.getPerformConfig(PerformType.BlockRecharge, "")).toBe("some");
  Ins.blockRechargeFromThirdSdk = true;
  expect(Ins.getPerformConfig<unknown>(PerformType.BlockRecharge, 0)).toBe(true);

  AgentConfig.Ins.gameConfig = { MinGame: 1 };
  Ins.clearCache();
  expect(Ins.getPerformConfig(PerformType.MinGame, 0)).toBe(1);
});

test.each([[0, []], ["", []], [7, [7]], [[7, 8], [7, 8]]])("switched to %j, hidden features are %j", (BlockModules, hidden) => {
  AgentConfig.Ins.gameConfig = { BlockModules };
  expect([6, 7, 8].filter((id) => SDKMgr.Ins.isModuleBlock(id))).toEqual(hidden);
});

test("the platform login is tried four times, then its message is told; a success starts anew", () => {
  const shell = new FakeShell();
  AgentConfig.Ins.clientType = CLIENT_TYPE.Android;
  const [failed, done] = [heard(SDKMgrEvents.SdkLoginFaild), heard(SDKMgrEvents.LoginCB)];
  SDKMgr.Ins.sdkInit(() => SDKMgr.Ins.sdk.login());
  const logins = (): number => shell.calls.filter(({ method }) => method === "goLogin").length;
  shell.answer("initCB");
  shell.answer("initCB");
  expect(logins()).toBe(1);
  for (let i = 0; i < 4; i++) shell.answer("loginCB", { errMsg: "no account" });
  expect([logins(), failed]).toEqual([4, ["no account"]]);

  shell.answer("loginCB", { s_uid: "wang" });
  expect(done).toHaveLength(1);
  expect(AgentMgr.Ins.loginStatus).toBe(SocketStatusType.SDK_LOGIN_SUCCESS);
  shell.answer("loginCB", { err: 1 });
  expect(logins()).toBe(5);
});

test.each<[string, SdkRecord, string]>([
  ["copyToClipBoard", { result: "success" }, "复制成功"],
  ["copyToClipBoard", { result: "fail" }, "复制失败"],
  ["Ads", { result: "success", code: -1 }, "广告加载中..."],
  ["Ads", { result: "fail", code: -1 }, "看完广告，才能获得奖励哦"],
  ["BindPhone", { result: "fail", failCode: 1 }, "取消绑定"],
  ["BindPhone", { result: "fail", failCode: 2 }, "绑定失败"],
  ["ApplyNotificationCB", { result: "success" }, "权限申请成功"],
  ["upLoadPhoto", { result: "fail", data: { cropFail: true } }, "裁剪图片失败"],
])("%s %o tells the player", (method, answer, notice) => {
  const told = notices();
  SDKMgr.Ins.jscb(method, answer);
  expect(told).toEqual([notice]);
});

test("answers reach those who wait for them; unknown ones nobody", () => {
  notices();
  const [ads, failedAds, shares] = [
    heard(SDKMgrEvents.AdWatchDone),
    heard(SDKMgrEvents.AdWatchFaild),
    heard(SDKMgrEvents.sharePlatformSuccess),
  ];
  const ad = { ad_position: 3, ad_key: "market" };
  SDKMgr.Ins.sdkInit(() => {});
  SDKMgr.Ins.playAds(ad);
  expect(failedAds).toEqual([ad]);
  SDKMgr.Ins.jscb("Ads", { result: "success", data: ad });
  // Test builds pay without showing the ad.
  AgentConfig.Ins.AGENT_CODE = "master";
  SDKMgr.Ins.playAds(ad);
  expect(ads).toEqual([ad, ad]);

  // Of two answers within a second the later one counts.
  SDKMgr.Ins.jscb("shareCB", { result: "success" });
  UpdateMgr.Ins.onUpdate(0.5);
  SDKMgr.Ins.jscb("shareCB", { result: "success" });
  UpdateMgr.Ins.onUpdate(2);
  expect(shares).toHaveLength(1);

  SDKMgr.Ins.jscb("BindPhone", { result: "success" });
  SDKMgr.Ins.jscb("upLoadPhoto", { result: "success", data: { uploading: true } });
  const { hasBindPhone, uploadPhotoStatus } = PlayerModule.Ins;
  expect([hasBindPhone, uploadPhotoStatus]).toEqual([true, UploadAvatarStatus.Uploading]);
  for (const name of ["", "toString", "constructor", "deeplinkUrlCB"]) SDKMgr.Ins.jscb(name);
});

test("a web page's platform answers in the game's terms", () => {
  const asked: unknown[] = [];
  const platform: Partial<PlatformSdk> = {
    init: (options, done) => (asked.push(options), done({ code: 1 })),
    login: (done) => done({ openid: "wang", token: "t", isBlockRecharge: true, getOrderExt: { a: 1 } }),
    loadAd: (request, done) => (asked.push(request), done({ result: "success" })),
  };
  host.use({ userAgent: ANDROID, platformSdk: platform as PlatformSdk });
  const [logins, ads] = [heard(SDKMgrEvents.LoginCB) as SdkRecord[], heard(SDKMgrEvents.AdWatchDone)];
  SDKMgr.Ins.sdkInit(() => SDKMgr.Ins.sdk.login());
  expect(logins[0]).toMatchObject({ s_uid: "wang", verify_token: "t" });
  expect(SDKMgr.Ins.getPerformConfig<unknown>(PerformType.BlockRecharge, 0)).toBe(true);
  expect([SDKMgr.Ins.getOrderExt, SDKMgr.Ins.sdk.getOsCode()]).toEqual([{ a: 1 }, 5]);

  const ad = { ad_position: 1, ad_key: "offline" };
  SDKMgr.Ins.playAds(ad);
  platform.callJS!("ad", [{ type: "Ads", result: "success", data: ad }]);
  expect(ads).toEqual([ad, ad]);
  expect(asked).toEqual([
    { language: playerLanguage() },
    { data: ad, info: { sid: "", sname: "", role_id: "0", role_name: "", role_level: "0", app_ext: "" } },
  ]);

  const told = notices();
  platform.callJS!("ad", [{ type: "Ads", result: "fail", code: 4, msg: "off" }]);
  expect(told).toEqual(["拉起广告失败:4,0,off"]);
});

test("a web page without a platform starts at once, and what it can't do fails", () => {
  notices();
  const [started, failed] = [vi.fn(), heard(SDKMgrEvents.SdkLoginFaild)];
  const { sdk } = SDKMgr.Ins;
  SDKMgr.Ins.sdkInit(started);
  expect(started).toHaveBeenCalledOnce();
  sdk.login();
  expect(failed).toHaveLength(1);
  for (const call of [() => sdk.loginOut(), () => sdk.share({}), () => sdk.cmd({ type: "kefu" }), () => sdk.upLoadPhoto()]) call();
});

test("links lead to pages by HTTPS or of this machine, and to nothing else", () => {
  const told = notices();
  const opened = vi.spyOn(SDKMgr.Ins.sdk, "openURL").mockReturnValue(true);
  const safe = ["https://a.b/c", "http://127.0.0.1:8140/forum?token=1", "http://localhost"];
  const unsafe = ["http://a.b", "http://localhost.a.b/", "http://127.0.0.1:8140@a.b/", "javascript:alert(1)", "market://a", ""];
  for (const address of [...safe, ...unsafe]) openPage(address);
  expect(opened.mock.calls.map(([address]) => address)).toEqual(safe);
  expect(told).toEqual(unsafe.map(() => "敬请期待"));
});

test("the app shell is asked by method, and its answers find their way back", () => {
  const shell = new FakeShell();
  AgentConfig.Ins.clientType = CLIENT_TYPE.Native;
  const { sdk } = SDKMgr.Ins;
  SDKMgr.Ins.sdkInit(() => {});
  sdk.upLoadPhoto();
  sdk.translateContent({ content: "汪" });
  sdk.openURL("https://a.b");
  expect(shell.calls).toEqual([
    { method: "init" },
    { method: "upLoadPhoto", imageType: "1", sourceType: "0" },
    { method: "translateContent", content: "汪" },
    { method: "openURL", url: "https://a.b", openType: "", params: {} },
  ]);

  const installs: unknown[] = [];
  sdk.cmd({ type: "Install" }, ({ state }) => installs.push(state));
  shell.answer("cmdCB", { type: "GetUserInfo" });
  for (const state of [2, 3]) shell.answer("cmdCB", { type: "Install", state });
  expect(installs).toEqual([2]);
});

test("reports go where they belong, once unless they tell of a role or may be repeated; errors once", async () => {
  const home: URLSearchParams[] = [];
  http.use(async (address) => {
    home.push(new URL(address).searchParams);
    return { status: 200, text: "{}" };
  });
  host.use({ agent: { HttpSerever: "http://a.b/game_api", clientType: CLIENT_TYPE.Android, JSVer: "3.2" } });
  const shell = new FakeShell();
  UserCacheMgr.Ins.login(7);
  AgentMgr.Ins.osCode = "5";
  const { Ins } = SDKMgr;
  Ins.sdkInit(() => {});
  Ins.nodeRecord(ReportType.add_friends);
  expect(shell.calls.splice(0)).toEqual([{ method: "init" }]);
  shell.answer("initCB");
  const { LoadConfig, FirstOpenGreenCrystal, RoleRename, Vip3, click_store } = ReportType;
  for (const id of [LoadConfig, FirstOpenGreenCrystal, RoleRename, Vip3, click_store]) for (let i = 0; i < 2; i++) Ins.nodeRecord(id);
  Ins.clear();
  Ins.nodeRecord(ReportType.Vip3);
  expect(shell.calls.map(({ data }) => (data as SdkRecord).name)).toEqual([
    "add_friends", "RoleRename", "RoleRename", "Vip3", "click_store", "click_store",
  ]);

  Ins.startWatchError();
  LogMgr.sink = () => {};
  for (const i of [1, 1, 2, 3, 4, 5, 6]) LogMgr.logError(`no bone ${i}`, { token: "secret" });
  UpdateMgr.Ins.onUpdate(1.1);
  expect(home.map((params) => params.get("message") ?? JSON.parse(params.get("records")!))).toEqual([
    ...[1, 2, 3, 4, 5].map((i) => `no bone ${i} [object Object]`),
    [[LoadConfig, "0"], [FirstOpenGreenCrystal, "0"]],
  ]);
  expect([home[0]!.get("role_id"), home[0]!.get("version")]).toEqual(["0", "3.2"]);
});

test("an error that gets no answer is sent again, signed even before the login", async () => {
  host.use({ agent: { HttpSerever: "http://a.b/game_api", signKey: "key", project: "dogs" } });
  const sent: { sign?: string }[] = [];
  http.use(async (address) => {
    sent.push(Object.fromEntries(new URL(address).searchParams));
    if (sent.length === 1) throw new Error("no network");
    return { status: 200, text: "{}" };
  });
  SDKMgr.Ins.customReportError("no bone", "");
  for (let i = 0; i < 3; i++) {
    await new Promise((done) => setImmediate(done));
    UpdateMgr.Ins.onUpdate(300);
  }
  expect(sent).toHaveLength(2);
  const { sign, ...params } = sent[1]!;
  expect(sign).toBe(md5(`${signingText(Object.entries(params))}keydogs`));
});
