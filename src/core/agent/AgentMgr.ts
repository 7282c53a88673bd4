import { readJson } from "@/extension/basecore/Json";
import { ins } from "@/extension/basecore/state";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { type HttpParams, httpParams } from "@/extension/http/HttpMgr";
import { SocketStatusType } from "@/extension/socket/SocketStatusType";
import { storage } from "@/platform/storage";
import { CLIENT_TYPE, PerformType } from "../constant/ClientEnum";
import { GameHttp, GameHttpMethodType, httpSession } from "../http/GameHttp";
import { ReportType } from "../nodeRecord/ReportTypeEnum";
import { SDKMgr, SDKMgrEvents, sdkPorts } from "../utils/SDKMgr";
import "../utils/sdks/createSdk";
import { roleRecord } from "../utils/sdks/roleRecord";
import { ZoneType } from "../utils/ZoneConfig";
import { ZoneUtils } from "../utils/ZoneUtils";
import { AgentConfig, startPorts } from "./AgentConfig";
import { AgentEventType, HostType } from "./AgentEventType";
import { agentPorts } from "./agentPorts";
import { Attempt, PATIENCE_SECONDS } from "./Attempt";
import { LoginAnswer } from "./errors";
import { GameLogin } from "./GameLogin";
import { LoginStageType, setLoginStage } from "./LoginStageType";

export { agentPorts };

/** Storage key of an account's token, before its name. */
const TOKEN_KEY = "loginToken_";
/** Codes by which the platform tells that the player has logged out. */
const LOGOUT_CODES = [8, 35];

/** An answer of the account server; undefined if none came, or none that can be read. */
type WebReply = ReturnType<typeof readJson>;

/** The player's account: its login at the platform, then at the account server. */
export class AgentMgr extends GameLogin {
  static readonly signKey = "sign";

  static get Ins(): AgentMgr {
    return ins(AgentMgr);
  }

  tryRegisterAccount = "";
  tryLoginAccount = "";
  sdkToken = "";
  /** The publisher's id of the game, from the platform's login. */
  wqgid = "";
  access_token = "";
  cch_id = "";
  app_id = "";
  project = AgentConfig.Ins.agent?.project ?? "";
  serverOpenInfo = { openTime: 0 };

  /** Seconds that the account server's clock is ahead of the device's. */
  private clockLead = 0;
  private isRegistering = false;
  /** Passwords typed since the start. They are never stored. */
  private passwords = new Map<string, string>();
  /** The latest login at the account server. Only its answer counts. */
  private webAttempt: Attempt | undefined;

  /** Returns what survives a restart: the platform's login, the chosen server and typed passwords. */
  stateForRestart(): Partial<AgentMgr> {
    const { account, sdkToken, loginExtData, wqgid, access_token, cch_id, app_id, selectServer, passwords } = this;
    const session = AgentConfig.Ins.useThirdSystem && { account, sdkToken, loginExtData, wqgid, access_token, cch_id, app_id };
    return Object.assign({ selectServer, passwords }, session) as Partial<AgentMgr>;
  }

  override init(): void {
    super.init();
    this.osCode = String(SDKMgr.Ins.sdk.getOsCode());
    this.loginStatus = SocketStatusType.Init;
    SDKMgr.Ins.addListener(SDKMgrEvents.LoginCB, this.sdkLoginCallback, this);
    SDKMgr.Ins.addListener(SDKMgrEvents.LogoutCB, this.sdkLogoutCallback, this);
  }

  // At the platform

  sdkLoginCallback(_event: number, [data]: EventArgs): void {
    const previousAccount = this.account;
    this.setAccount(String(data.s_uid));
    this.sdkToken = data.verify_token ?? "";
    this.loginExtData = { ...data.ext, language: ZoneUtils.Ins.languageForServers };
    this.wqgid = data.wqgid ?? "";
    if (AgentConfig.Ins.clientType === CLIENT_TYPE.iOS) {
      this.loginExtData.device = "ios";
      if (!this.wqgid && ZoneUtils.Ins.area === ZoneType.GAT) this.wqgid = AgentConfig.Ins.agent?.defaultGameId ?? "";
    }
    this.cch_id = data.cch_id ?? "";
    this.app_id = data.app_id ?? "";
    this.access_token = data.access_token ?? data.accessToken ?? "";
    if (!agentPorts.isPlaying()) {
      // A login under way may belong to the account before.
      this.manualClose();
      return this.login(this.account);
    }
    // Platforms renew their tokens during the game, which goes on. It restarts with another account.
    if (this.account === previousAccount) return;
    Object.assign(SDKMgr.Ins, { blockRechargeFromThirdSdk: false, getOrderExt: {} });
    agentPorts.restart();
  }

  sdkLogoutCallback(_event: number, [{ code }]: EventArgs): void {
    if (!LOGOUT_CODES.includes(code)) return;
    this.account = this.app_id = this.cch_id = this.wqgid = this.access_token = this.sdkToken = "";
    this.forgetServer();
    agentPorts.restart();
  }

  // At the account server

  /** The account server's request-signing key; never logged or shown. */
  get loginKey(): string {
    return (AgentConfig.Ins.agent?.signKey ?? "") + this.project;
  }

  getLastLoginAccount(): string {
    return agentPorts.lastAccount();
  }

  register(account: string, password?: string): void {
    if (this.isRegistering) return;
    this.isRegistering = true;
    this.tryRegisterAccount = account;
    if (password) this.passwords.set(account, password);
    const params = httpParams({
      action: "register",
      password: this.passwordOf(account),
      username: account,
      ...this.commonParams,
      time: String(Date.now()),
    });
    this.sendUnsigned(HostType.Register, params, (reply) => {
      this.isRegistering = false;
      // 0 is success, all else an error.
      const isRefused = !reply || reply.success > 0;
      if (!isRefused) return this.onRegistered(account);
      this.tryRegisterAccount = "";
      this.passwords.delete(account);
      this.dispatchEvent(AgentEventType.RegisterFaild, account, reply?.msg);
    });
  }

  login(account: string, password?: string): void {
    const { baoNum } = AgentConfig.Ins;
    const oldestPackage = SDKMgr.Ins.getPerformConfig(PerformType.RSVNVerLimit, 0);
    if (oldestPackage && Number(baoNum) < Number(oldestPackage)) return;
    if (password) this.passwords.set(account, password);
    SDKMgr.Ins.nodeRecord(ReportType.RequirePhpLogin);
    // After a timeout, the next answer may take twice as long.
    this.webAttempt = new Attempt(PATIENCE_SECONDS / 2);
    this.webLogin(account, this.webAttempt);
  }

  /** The account server's time in seconds. The device's clock may be wrong. */
  get serverTime(): number {
    return Date.now() / 1000 + this.clockLead;
  }

  private get commonParams(): Record<string, string> {
    return { os_code: this.osCode, platform: AgentConfig.Ins.AGENT_CODE };
  }

  private onRegistered(account: string): void {
    this.dropLogin();
    this.forgetServer();
    agentPorts.addAccountRecord(account);
    this.dispatchEvent(AgentEventType.RegisterSuccess, account);
  }

  private webLogin(account: string, attempt: Attempt): void {
    if (this.webAttempt !== attempt) return;
    this.tryLoginAccount = account;
    setLoginStage(LoginStageType.StartLogin);
    this.sendUnsigned(HostType.Login, this.webLoginParams(account), (reply) => {
      if (this.webAttempt !== attempt) return;
      if (reply || !attempt.retry(() => this.webLogin(account, attempt))) this.onWebLoginAnswer(account, reply);
    });
  }

  private webLoginParams(account: string): HttpParams {
    const { suid = "", username = "", timestamp = "", suidSignStr = "" } = this.loginExtData;
    const { loginChannelType, clientType, useThirdSystem, agent } = AgentConfig.Ins;
    const params = httpParams({
      action: "login",
      username: account,
      password: this.passwordOf(account),
      game_uin: account,
      token: useThirdSystem ? this.sdkToken : this.savedToken(account),
      language: ZoneUtils.Ins.languageForServers,
      ...(this.cch_id && { cch_id: this.cch_id }),
      ...(this.app_id && { app_id: this.app_id }),
      channelType: String(loginChannelType || clientType),
      ...this.commonParams,
      ext: JSON.stringify({ suid, username, timestamp, suidSignStr }),
      ...(agent?.skipSdk !== undefined && { skipSdk: String(agent.skipSdk) }),
    });
    params.add(AgentMgr.signKey, GameHttp.calSign(params, GameHttpMethodType.Get));
    return params;
  }

  /** Handles the account server's answer. It's undefined if none came in several tries. */
  private onWebLoginAnswer(account: string, reply: WebReply): void {
    // It may come as a text.
    const answer = Number(reply?.status ?? LoginAnswer.Refused) as LoginAnswer;
    const isUnknownAccount = answer === LoginAnswer.NoAccount && !AgentConfig.Ins.useThirdSystem;
    const isTyped = this.passwords.has(account);
    const isJustRegistered = account === this.tryRegisterAccount;
    this.tryRegisterAccount = "";
    // A name that nobody typed comes from the device or the page's address. Its account is created, but not over and over.
    if (isUnknownAccount && !isTyped && !isJustRegistered) return this.register(account);
    if (answer === LoginAnswer.Welcome) this.onWelcome(account, reply);
    else {
      SDKMgr.Ins.nodeRecord(ReportType.PhpLoginFail);
      if (reply) {
        this.passwords.delete(account);
        // Another try without the password would enter by the device's token, or create the account.
        this.tryLoginAccount = "";
        // The platform's token may have lapsed. Without an account, the start button gets a new one.
        if (AgentConfig.Ins.useThirdSystem) {
          this.setAccount("");
          this.loginStatus = SocketStatusType.Init;
        }
      }
      agentPorts.onWebLoginFailed(isUnknownAccount && isTyped ? undefined : (reply?.msg ?? ""));
    }
    this.dispatchEvent(AgentEventType.LoginAnswered, account, answer);
  }

  private onWelcome(account: string, { token, channel, openTime, time }: WebReply): void {
    // A login under way belongs to the account before.
    this.manualClose();
    this.setAccount(account);
    this.tokenFromPhp = token;
    this.channel = channel ?? this.channel;
    this.serverOpenInfo.openTime = Number(openTime ?? 0);
    this.clockLead = time ? time - Date.now() / 1000 : 0;
    this.loginStatus = SocketStatusType.PHP_LOGIN_SUCCESS;
    if (!AgentConfig.Ins.useThirdSystem) {
      agentPorts.addAccountRecord(account);
      storage.set(TOKEN_KEY + account, token);
    }
    agentPorts.onWebLoginDone();
  }

  /** Accounts created by the client use their name as password. */
  private passwordOf(account: string): string {
    return this.passwords.get(account) ?? account;
  }

  /** Returns the last login's token, which replaces a password that was typed in an earlier run. */
  private savedToken(account: string): string {
    return this.passwords.has(account) ? "" : (storage.get(TOKEN_KEY + account) ?? "");
  }

  /** Sends a request that needs no signature, or already has one. */
  private sendUnsigned(type: HostType, params: HttpParams, done: (reply: WebReply) => void): void {
    const isSent = GameHttp.send(type, params, (error, text) => done(error ? undefined : readJson(text)));
    if (!isSent) done(undefined);
  }
}

httpSession.fill(() => ({
  loginKey: AgentMgr.Ins.loginKey,
  osCode: AgentMgr.Ins.osCode,
  platform: AgentConfig.Ins.AGENT_CODE,
  getHost: (host) => AgentConfig.Ins.getHost(host as HostType),
}));

startPorts.setProject.fill((project) => {
  AgentMgr.Ins.project = project;
});
startPorts.onConfigured.fill((data) => AgentMgr.Ins.dispatchEvent(AgentEventType.AgentConfigAllLoadDone, data));
startPorts.login.fill((account, channel) => {
  AgentMgr.Ins.channel = channel;
  AgentMgr.Ins.login(account);
});
sdkPorts.onLoggedIn.fill(() => {
  AgentMgr.Ins.loginStatus = SocketStatusType.SDK_LOGIN_SUCCESS;
});
roleRecord.fill(() => {
  const { selectServer, loginR } = AgentMgr.Ins;
  const { playerId, name, level } = sdkPorts.player() ?? {};
  return {
    sid: selectServer?.area ?? "",
    sname: selectServer?.s_name ?? "",
    role_id: String(playerId ?? loginR?.role?.playerId ?? 0),
    role_name: name ?? "",
    role_level: String(level ?? 0),
    app_ext: "",
  };
});
