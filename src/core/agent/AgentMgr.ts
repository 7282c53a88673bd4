import { readJson } from "@/extension/basecore/Json";
import { port } from "@/extension/basecore/port";
import { retryPause } from "@/extension/basecore/retryPause";
import { ins } from "@/extension/basecore/state";
import { type EventArgs, Listener } from "@/extension/eventListener/Listener";
import { HttpMgr, type HttpParams, httpParams } from "@/extension/http/HttpMgr";
import { i18n } from "@/extension/language/i18n";
import { playerLanguage } from "@/extension/language/playerLanguage";
import { SocketEventType } from "@/extension/socket/SocketEventType";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { SocketStatusType } from "@/extension/socket/SocketStatusType";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import { storage } from "@/platform/storage";
import { ModuleIds } from "@/proxy/ModuleIds";
import type { LoginProxy } from "@/proxy/proxy/LoginProxy";
import type { LoginGameProxy } from "@/proxy/proxy/LoginGameProxy";
import type { LoginR_Login_S2C } from "@/proxy/proto/LoginProto";
import type { LoginGameR_LoginGame_S2C } from "@/proxy/proto/LoginGameProto";
import { clientVersionText } from "../config/clientVersion";
import { CLIENT_TYPE, PerformType } from "../constant/ClientEnum";
import { GameHttp, GameHttpMethodType, httpSession } from "../http/GameHttp";
import { UIMgr } from "../manager/UIMgr";
import { ReportType } from "../nodeRecord/ReportTypeEnum";
import { PopMgr } from "../popMessage/PopMgr";
import { SDKMgr, SDKMgrEvents, sdkPorts } from "../utils/SDKMgr";
import type { SdkRecord } from "../utils/sdks/BaseSDK";
import "../utils/sdks/createSdk";
import { roleRecord } from "../utils/sdks/roleRecord";
import { Language_2_PtId_Config_EN, ZoneType } from "../utils/ZoneConfig";
import { ZoneUtils } from "../utils/ZoneUtils";
import { AgentConfig, startPorts } from "./AgentConfig";
import { AgentEventType, HostType } from "./AgentEventType";
import { LoginAnswer, SERVER_FULL } from "./errors";
import { whenGameLoaded } from "./gameCode";
import { LoginStageType, setLoginStage } from "./LoginStageType";
import { lastPickedServer, markPickedServers, savePickedServer } from "./pickedServers";
import { groupServers, type IServerData, readServers, RECOMMENDED, type ServerGroup, serverNumber } from "./ServerData";

/** Functions that features, or code that loads later, provide to the session. */
export const agentPorts = {
  proxies: port((): { Login: LoginProxy; LoginGame: LoginGameProxy } => {
    throw new Error("the game's messages are not loaded yet");
  }),
  /** Whether the game runs and can handle every message. */
  isPlaying: port(() => false),
  onWebLoginDone: port(() => {}),
  /** `_reason` is the account server's text, or "". Undefined means that the player is asked what to do. */
  onWebLoginFailed: port((_reason?: string) => {}),
  addAccountRecord: port((_account: string) => {}),
  lastAccount: port(() => ""),
  restart: port(() => {}),
};

const TRIES = 3;
/** Whoever has waited for so long is told at the next failure, even if some tries are left. */
export const PATIENCE_SECONDS = 45;
/** After so many failures in a row, the server may have moved. By then, the players whom it has lost ask at different times. */
const FAILURES_TO_ASK = 8;
/** Longest wait until the account server has recorded a switch of servers. */
const SWITCH_TIMEOUT_SECONDS = 3;
/** Storage key of an account's token, before its name. */
const TOKEN_KEY = "loginToken_";
/** Codes by which the platform tells that the player has logged out. */
const LOGOUT_CODES = [8, 35];
/** Number of the answer to a login, among the messages of the login server and of the game server. */
const LOGIN_ANSWER = 2;
const LOGIN_TIMEOUTS = ["LoginRequestTimeout", "LoginGameRequestMsgTimeout"];

/** An answer of the account server; undefined if none came, or none that can be read. */
type WebReply = ReturnType<typeof readJson>;

/** What the connection is used for. */
enum Link {
  None,
  LoginServer,
  GameServer,
  Playing,
}

/** The player's account and login, from the platform's login to the game server's. */
export class AgentMgr extends Listener {
  static readonly signKey = "sign";

  static get Ins(): AgentMgr {
    return ins(AgentMgr);
  }

  account = "";
  tryRegisterAccount = "";
  tryLoginAccount = "";
  sdkToken = "";
  tokenFromPhp = "";
  loginExtData: SdkRecord = {};
  /** The publisher's id of the game, from the platform's login. */
  wqgid = "";
  access_token = "";
  cch_id = "";
  app_id = "";
  channel = "";
  project = AgentConfig.Ins.agent?.project ?? "";
  osCode = "";
  loginStatus = SocketStatusType.Init;
  loginTime = 0;
  loginR: LoginR_Login_S2C | undefined;
  loginGameR: LoginGameR_LoginGame_S2C | undefined;
  newRole = false;
  isMerged = false;
  /** The player's servers no longer include the chosen one. */
  isServerGone = false;
  allServerData: ServerGroup[] = [];
  recommendServer: IServerData[] = [];
  serverOpenInfo = { openTime: 0 };
  /** The server that was connected last. */
  address = "";

  /** Seconds that the account server's clock is ahead of the device's. */
  private clockLead = 0;
  private recentServers: IServerData[] = [];
  private chosenServer: IServerData | undefined;
  private oldServerId: number | string = "";
  private link = Link.None;
  /** Connections that the latest attempt to enter has lost. */
  private losses = 0;
  /** When that attempt began. */
  private begunAt = 0;
  /** Lost connections and refused logins since the last success. */
  private failures = 0;
  private isRegistering = false;
  /** Passwords typed since the start. They are never stored. */
  private passwords = new Map<string, string>();
  /** Number of web logins. Only the latest one's answer counts. */
  private webLoginCount = 0;
  /** The latest attempt to enter. Whatever an earlier one still waits for is dropped. */
  private entryAttempt: object | undefined;

  /** Returns what survives a restart: the platform's login, the chosen server and typed passwords. */
  stateForRestart(): Partial<AgentMgr> {
    const { account, sdkToken, loginExtData, wqgid, access_token, cch_id, app_id, selectServer, passwords } = this;
    const session = AgentConfig.Ins.useThirdSystem && { account, sdkToken, loginExtData, wqgid, access_token, cch_id, app_id };
    return Object.assign({ selectServer, passwords }, session) as Partial<AgentMgr>;
  }

  init(): void {
    this.osCode = String(SDKMgr.Ins.sdk.getOsCode());
    this.loginStatus = SocketStatusType.Init;
    SDKMgr.Ins.addListener(SDKMgrEvents.LoginCB, this.sdkLoginCallback, this);
    SDKMgr.Ins.addListener(SDKMgrEvents.LogoutCB, this.sdkLogoutCallback, this);
    SocketMgr.Ins.addListener(SocketEventType.Connect, this.onConnect, this);
    SocketMgr.Ins.addListener(SocketEventType.Close, this.onConnectionLost, this);
    SocketMgr.Ins.addListener(SocketEventType.MsgTimeout, this.onTimeout, this);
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
    // The next account may have other servers.
    this.chosenServer = undefined;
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
    this.webLogin(account, TRIES);
  }

  getServerList(): void {
    if (!this.account) return PopMgr.Ins.show(i18n("无法获取服务器列表，需要先登录"));
    this.sendSigned(HostType.GetServer, { action: "get_AllServerList", username: this.account }, (reply) => {
      const servers = readServers(reply);
      if (!servers.length) return this.dispatchEvent(AgentEventType.GetServerListFaild);
      this.allServerData = groupServers(servers, fitsRegion);
      this.recommendServer = this.allServerData.find((group) => group.name === RECOMMENDED)!.list;
      markPickedServers(this.account, servers);
      this.dispatchEvent(AgentEventType.GetAllServerListSuccess);
    });
  }

  /** Asks for the account's last servers. Calls `failed` without an answer. */
  getPlayerServer(failed?: () => void): void {
    if (!this.account) return PopMgr.Ins.show(i18n("无法获取服务器列表，需要先登录"));
    this.recentServers = [];
    this.askPlayerServers((servers) => {
      if (!servers) return failed?.();
      const pickedServer = lastPickedServer(this.account);
      this.recentServers = pickedServer ? [pickedServer] : servers;
      if (this.recentServers.length) this.selectServer = this.recentServers[0];
      this.dispatchEvent(AgentEventType.GetLastLoginAccountInfoSuccess, this.recentServers);
    });
  }

  saveRecentServerDataTest(server: IServerData): void {
    savePickedServer(this.account, server);
  }

  /** The account server's time in seconds. The device's clock may be wrong. */
  get serverTime(): number {
    return Date.now() / 1000 + this.clockLead;
  }

  // The chosen server

  get selectServer(): IServerData | undefined {
    return this.chosenServer;
  }

  set selectServer(server: IServerData | undefined) {
    this.oldServerId = this.chosenServer?.area ?? "";
    this.chosenServer = server;
    this.dispatchEvent(AgentEventType.SelectServerChanged, server);
  }

  get serverName(): string {
    return this.chosenServer ? serverNumber(this.chosenServer) : "";
  }

  /** Whether the player is just moving to this server, so that the login goes on without a tap. */
  get isReturnServer(): boolean {
    return !!this.chosenServer?.isReturn;
  }

  getRecentServerData(): IServerData[] {
    return this.recentServers;
  }

  cleanRecentServerData(): void {
    this.recentServers = [];
  }

  // At the login server, then at the game server

  /** The game server's version, or "" before the login. */
  get serverVersionText(): string {
    const { codeVersion, configVersion = "" } = this.loginGameR ?? {};
    return codeVersion ? `[S${codeVersion}_${configVersion}]` : "";
  }

  connectLoginServer(): void {
    if (!this.chosenServer) return;
    setLoginStage(LoginStageType.CollectLoginServer);
    const attempt = {};
    this.entryAttempt = attempt;
    whenGameLoaded(() => {
      if (this.entryAttempt !== attempt) return;
      SDKMgr.Ins.nodeRecord(ReportType.RequireConnectLoginServer);
      this.losses = 0;
      this.begunAt = TimeMgr.Ins.timestamp;
      this.enter();
    });
  }

  loginLoginServer(): void {
    const { account, channel, tokenFromPhp, chosenServer } = this;
    const message = {
      username: account,
      osCode: Number(this.osCode),
      platform: channel,
      clientPasswd: AgentConfig.Ins.agent?.clientPasswd ?? "",
      token: tokenFromPhp,
      codeVersion: "1.0.0.0",
      deviceId: "",
      serverId: Number(chosenServer!.area),
      unitServerId: chosenServer!.s_id,
      // The same text for all clients.
      userAgent: JSON.stringify({ userAgent: "test" }),
      subPlatform: AgentConfig.Ins.AGENT_CODE,
      recommendId: 0,
      recommendPlatform: "",
      ext: JSON.stringify(this.loginExtData),
    };
    agentPorts.proxies().Login.LoginRequest(message, [this.loginServerSuccessHandler.bind(this), "LoginRequestTimeout"]);
  }

  loginServerSuccessHandler(reply: LoginR_Login_S2C): void {
    if (reply.err! > 0) return this.onLoginRefused(reply.err!);
    this.loginR = reply;
    if (reply.newRole) this.newRole = true;
    this.isMerged = reply.isMerged ?? false;
    this.loginStatus = SocketStatusType.LOGIN_LOGIN_SUCCESS;
    this.loginTime = Math.floor(Date.now() / 1000);
    this.dispatchEvent(AgentEventType.LoginLoginSuccess, this.loginStatus);
    SDKMgr.Ins.nodeRecord(ReportType.RequireConnectGameServer);
    this.connect(Link.GameServer, reply.role!.gameServer ?? this.chosenServer!.address);
  }

  /** Logs in to the connected game server. Other messages are held back until the game can handle them. */
  loginGameServerSuccess(): void {
    SocketMgr.Ins.setIgnoreHook(ModuleIds.LoginGame, LOGIN_ANSWER);
    if (!agentPorts.isPlaying()) SocketMgr.Ins.isHookMsg = true;
    const role = this.loginR!.role!;
    const message = {
      playerId: role.playerId,
      username: role.name,
      name: this.account,
      sessionkey: role.sessionkey,
      deviceId: "",
      codeVersion: clientVersionText(),
      language: ZoneUtils.Ins.languageForServers,
    };
    SDKMgr.Ins.nodeRecord(ReportType.RequireLogin);
    agentPorts.proxies().LoginGame.LoginGameRequest(message, [this.loginGameHandler.bind(this), "LoginGameRequestMsgTimeout"]);
  }

  /** Reports the switch to another server and logs in there. With `restart`, restarts the client instead, once the switch is recorded. */
  swicthServer(restart?: () => void): void {
    this.manualClose();
    const params = {
      action: "set_switchServer",
      username: this.account,
      unitServer: String(this.chosenServer?.s_id ?? ""),
      oldServer: String(this.oldServerId),
      platform: AgentConfig.Ins.AGENT_CODE,
    };
    let hasRestarted = false;
    const restartOnce = (): void => {
      if (hasRestarted) return;
      hasRestarted = true;
      restart?.();
    };
    this.sendSigned(HostType.GetServer, params, restartOnce);
    SDKMgr.Ins.nodeRecord(ReportType.SelectServer);
    if (restart) TimeMgr.Ins.callLater(SWITCH_TIMEOUT_SECONDS, restartOnce);
    else this.connectLoginServer();
  }

  /** Closes the connection without opening the reconnect dialog. */
  manualClose(): void {
    this.entryAttempt = undefined;
    this.link = Link.None;
    SocketMgr.Ins.close();
  }

  private get commonParams(): Record<string, string> {
    return { os_code: this.osCode, platform: AgentConfig.Ins.AGENT_CODE };
  }

  private onRegistered(account: string): void {
    // A login under way belongs to the account before.
    if (this.link !== Link.Playing) this.manualClose();
    this.chosenServer = undefined;
    this.oldServerId = "";
    agentPorts.addAccountRecord(account);
    this.dispatchEvent(AgentEventType.RegisterSuccess, account);
  }

  /** `done` gets the account's servers, the last one first, or undefined without an answer. */
  private askPlayerServers(done: (servers?: IServerData[]) => void): void {
    const params = { action: "get_player_server", username: this.account };
    this.sendSigned(HostType.GetServer, params, (reply) => done(reply && readServers(reply.svrListT)));
  }

  /** Takes over the chosen server's present address. A merge changes its `s_id`, too, but not its `area`. */
  private updateServer(): void {
    this.askPlayerServers((servers) => {
      const { chosenServer } = this;
      if (!chosenServer || !servers?.length || this.link === Link.Playing) return;
      // The network is well. Failures on the login screen are reported there.
      if (agentPorts.isPlaying()) this.logErrorOnce("can't get back to the game server", this.address);
      const server = servers.find((other) => isSameServer(other, chosenServer));
      this.isServerGone = !server;
      Object.assign(chosenServer, server);
    });
  }

  private webLogin(account: string, tries: number, begunAt = TimeMgr.Ins.timestamp): void {
    this.webLoginCount++;
    const loginNumber = this.webLoginCount;
    const isLatest = (): boolean => loginNumber === this.webLoginCount;
    this.tryLoginAccount = account;
    setLoginStage(LoginStageType.StartLogin);
    this.sendUnsigned(HostType.Login, this.webLoginParams(account), (reply) => {
      if (!isLatest()) return;
      // After a timeout, the next answer may take twice as long.
      const isPatient = tries > 1 && TimeMgr.Ins.timestamp - begunAt < PATIENCE_SECONDS / 2;
      if (reply || !isPatient) return this.onWebLoginAnswer(account, reply);
      TimeMgr.Ins.callLater(retryPause(TRIES - tries + 1), () => {
        if (isLatest()) this.webLogin(account, tries - 1, begunAt);
      });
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

  /** Sets the account. Changing it to another one clears the chosen server. */
  private setAccount(account: string): void {
    if (this.account && this.account !== account) this.selectServer = undefined;
    this.account = account;
  }

  /** Accounts created by the client use their name as password. */
  private passwordOf(account: string): string {
    return this.passwords.get(account) ?? account;
  }

  /** Returns the last login's token, which replaces a password that was typed in an earlier run. */
  private savedToken(account: string): string {
    return this.passwords.has(account) ? "" : (storage.get(TOKEN_KEY + account) ?? "");
  }

  /** Sends a signed request for the account. `done` gets undefined without a readable answer, and isn't called for another account. */
  private sendSigned(host: HostType, params: Record<string, string>, done: (reply: WebReply) => void): void {
    const { account } = this;
    GameHttp.get(host, httpParams(params), (error, text) => {
      if (account !== this.account) return;
      if (error) this.logWarning(params.action, error);
      done(error ? undefined : readJson(text));
    });
  }

  /** Sends a request that needs no signature, or already has one. */
  private sendUnsigned(type: HostType, params: HttpParams, done: (reply: WebReply) => void): void {
    const url = AgentConfig.Ins.getHost(type);
    if (!url) {
      this.logError("host 不存在", type);
      return done(undefined);
    }
    HttpMgr.Ins.get(url, (error, text) => done(error ? undefined : readJson(text)), params);
  }

  private enter(): void {
    this.connect(Link.LoginServer, this.chosenServer!.address);
    // An earlier try may have left it on, which would hold back the login server's answer.
    SocketMgr.Ins.isHookMsg = false;
  }

  private connect(link: Link, address: string): void {
    this.link = link;
    this.address = address;
    SocketMgr.Ins.connect(address);
  }

  private onConnect(): void {
    if (this.link === Link.LoginServer) {
      SDKMgr.Ins.nodeRecord(ReportType.ConnectLoginServerSucc);
      this.loginLoginServer();
    } else if (this.link === Link.GameServer) {
      SDKMgr.Ins.nodeRecord(ReportType.ConnectGameServerSucc);
      this.loginGameServerSuccess();
    }
  }

  private onLoginRefused(errorCode: number): void {
    this.log("login refused", errorCode);
    this.loginStatus = SocketStatusType.Error;
    this.manualClose();
    setLoginStage(LoginStageType.CollectLoginServerFaild);
    this.countFailure();
    this.dispatchEvent(AgentEventType.LoginLoginError, { errorCode });
    if (errorCode !== SERVER_FULL) {
      // In the game, the reconnect dialog shows the error.
      if (!agentPorts.isPlaying()) SocketMgr.Ins.showError(ModuleIds.Login, LOGIN_ANSWER, errorCode);
      return;
    }
    this.cleanRecentServerData();
    PopMgr.Ins.show(i18n("当前服务器已爆满，请选择其他服务器"));
    UIMgr.Ins.open("LoginServersPanel", UILayerType.View);
  }

  private loginGameHandler(reply: LoginGameR_LoginGame_S2C): void {
    if (reply.err! > 0) {
      SDKMgr.Ins.nodeRecord(ReportType.LoginFail);
      SocketMgr.Ins.showError(ModuleIds.LoginGame, LOGIN_ANSWER, reply.err!);
      this.manualClose();
      this.countFailure();
      return this.dispatchEvent(AgentEventType.LoginGameError, { errorCode: reply.err });
    }
    this.failures = 0;
    this.isServerGone = false;
    this.link = Link.Playing;
    SocketMgr.Ins.markLoggedIn();
    // Only the login after a switch of servers starts by itself.
    delete this.chosenServer!.isReturn;
    this.loginGameR = reply;
    this.loginStatus = SocketStatusType.GAME_LOGIN_SUCCESS;
    SDKMgr.Ins.nodeRecord(ReportType.LoginSucc);
    this.dispatchEvent(AgentEventType.LoginGameSuccess);
  }

  /** Handles a lost connection. During the login, it is only reported after some retries, in the game at once: its dialog tries again. */
  private onConnectionLost(): void {
    const { link, entryAttempt } = this;
    if (link === Link.None) return;
    this.losses++;
    const isPatient = this.losses < TRIES && TimeMgr.Ins.timestamp - this.begunAt < PATIENCE_SECONDS;
    if (link !== Link.Playing && !agentPorts.isPlaying() && isPatient) {
      TimeMgr.Ins.callLater(retryPause(this.losses), () => {
        // Not at the game server, which may have used up the session key.
        if (this.entryAttempt === entryAttempt) this.enter();
      });
      return;
    }
    if (link === Link.GameServer) SDKMgr.Ins.nodeRecord(ReportType.LoginFail);
    this.link = Link.None;
    this.countFailure();
    this.dispatchEvent(AgentEventType.LoginGameError);
  }

  private countFailure(): void {
    this.failures++;
    // On the login screen, each failure follows a tap.
    if (!agentPorts.isPlaying() || this.failures % FAILURES_TO_ASK === 0) this.updateServer();
  }

  private onTimeout(_event: number, [_module, _command, callbackArgs]: EventArgs): void {
    const [_callback, timeoutName] = callbackArgs ?? [];
    if (LOGIN_TIMEOUTS.includes(timeoutName)) SocketMgr.Ins.close();
  }
}

/** Whether a server can be recommended in the player's region and language. */
function fitsRegion(server: IServerData): boolean {
  const { area } = ZoneUtils.Ins;
  if (area === ZoneType.EN) return ZoneUtils.Ins.getPtIdBySid_EN(server.s_id) === Language_2_PtId_Config_EN[playerLanguage()];
  if (area !== ZoneType.SEA || !server.language) return true;
  return server.language.split("/").includes(ZoneUtils.Ins.languageForServers);
}

/** Players of different languages may have servers with equal numbers. */
const isSameServer = (a: IServerData, b: IServerData): boolean =>
  String(a.area) === String(b.area) && ZoneUtils.Ins.getPtIdBySid_EN(a.s_id) === ZoneUtils.Ins.getPtIdBySid_EN(b.s_id);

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
