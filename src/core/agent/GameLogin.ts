import type { EventArgs } from "@/extension/eventListener/Listener";
import { i18n } from "@/extension/language/i18n";
import { SocketEventType } from "@/extension/socket/SocketEventType";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { SocketStatusType } from "@/extension/socket/SocketStatusType";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import { ModuleIds } from "@/proxy/ModuleIds";
import type { LoginR_Login_S2C } from "@/proxy/proto/LoginProto";
import type { LoginGameR_LoginGame_S2C } from "@/proxy/proto/LoginGameProto";
import { clientVersionText } from "../config/clientVersion";
import { UIMgr } from "../manager/UIMgr";
import { ReportType } from "../nodeRecord/ReportTypeEnum";
import { PopMgr } from "../popMessage/PopMgr";
import { SDKMgr } from "../utils/SDKMgr";
import type { SdkRecord } from "../utils/sdks/BaseSDK";
import { ZoneUtils } from "../utils/ZoneUtils";
import { AgentConfig } from "./AgentConfig";
import { AgentEventType } from "./AgentEventType";
import { agentPorts } from "./agentPorts";
import { Attempt } from "./Attempt";
import { SERVER_FULL } from "./errors";
import { whenGameLoaded } from "./gameCode";
import { LoginStageType, setLoginStage } from "./LoginStageType";
import { isSameServer, ServerChoice } from "./ServerChoice";

/** After so many failures in a row, the server may have moved. By then, the players whom it has lost ask at different times. */
const FAILURES_TO_ASK = 8;
/** Longest wait until the account server has recorded a switch of servers. */
const SWITCH_TIMEOUT_SECONDS = 3;
/** Number of the answer to a login, among the messages of the login server and of the game server. */
const LOGIN_ANSWER = 2;
const LOGIN_TIMEOUTS = ["LoginRequestTimeout", "LoginGameRequestMsgTimeout"];
/** How long the game server may still take to finish a login after the client has given it up. */
const LATE_LOGIN_MILLISECONDS = 60_000;

/** What the connection is used for. */
enum Link {
  None,
  LoginServer,
  GameServer,
  Playing,
}

/** The way into the game: the logins at the login server and at the game server, and the connection to them. */
export class GameLogin extends ServerChoice {
  // What the login server is told of the account
  osCode = "";
  channel = "";
  tokenFromPhp = "";
  loginExtData: SdkRecord = {};

  loginStatus = SocketStatusType.Init;
  loginTime = 0;
  loginR: LoginR_Login_S2C | undefined;
  loginGameR: LoginGameR_LoginGame_S2C | undefined;
  newRole = false;
  isMerged = false;
  /** The player's servers no longer include the chosen one. */
  isServerGone = false;
  /** The server that was connected last. */
  address = "";

  private link = Link.None;
  /** The latest attempt to enter. Whatever an earlier one still waits for is dropped. */
  private attempt: Attempt | undefined;
  /** Lost connections and refused logins since the last success. */
  private failures = 0;
  /** When the client last gave up a login at the game server, by the device's clock. */
  private loginGivenUpAt = -Infinity;

  init(): void {
    SocketMgr.Ins.addListener(SocketEventType.Connect, this.onConnect, this);
    SocketMgr.Ins.addListener(SocketEventType.Close, this.onConnectionLost, this);
    SocketMgr.Ins.addListener(SocketEventType.MsgTimeout, this.onTimeout, this);
  }

  /** The game server's version, or "" before the login. */
  get serverVersionText(): string {
    const { codeVersion, configVersion = "" } = this.loginGameR ?? {};
    return codeVersion ? `[S${codeVersion}_${configVersion}]` : "";
  }

  connectLoginServer(): void {
    if (!this.selectServer) return;
    setLoginStage(LoginStageType.CollectLoginServer);
    const waiting = new Attempt();
    this.attempt = waiting;
    whenGameLoaded(() => {
      if (this.attempt !== waiting) return;
      SDKMgr.Ins.nodeRecord(ReportType.RequireConnectLoginServer);
      // The time to load the game doesn't count.
      this.attempt = new Attempt();
      this.enter();
    });
  }

  loginLoginServer(): void {
    const { account, channel, tokenFromPhp, selectServer } = this;
    const message = {
      username: account,
      osCode: Number(this.osCode),
      platform: channel,
      clientPasswd: AgentConfig.Ins.agent?.clientPasswd ?? "",
      token: tokenFromPhp,
      codeVersion: "1.0.0.0",
      deviceId: "",
      serverId: Number(selectServer!.area),
      unitServerId: selectServer!.s_id,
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
    this.connect(Link.GameServer, reply.role!.gameServer ?? this.selectServer!.address);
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

  /** To be called when another login has ended the game. Reports it if that may be one that this client had given up. */
  reportLateLogin(): void {
    if (Date.now() - this.loginGivenUpAt < LATE_LOGIN_MILLISECONDS) this.logError("a late login has ended the game", this.address);
  }

  /** Reports the switch to another server and logs in there. With `restart`, restarts the client instead, once the switch is recorded. */
  swicthServer(restart?: () => void): void {
    this.manualClose();
    let hasRestarted = false;
    const restartOnce = (): void => {
      if (hasRestarted) return;
      hasRestarted = true;
      restart?.();
    };
    this.recordSwitch(restartOnce);
    SDKMgr.Ins.nodeRecord(ReportType.SelectServer);
    if (restart) TimeMgr.Ins.callLater(SWITCH_TIMEOUT_SECONDS, restartOnce);
    else this.connectLoginServer();
  }

  /** Closes the connection without opening the reconnect dialog. */
  manualClose(): void {
    this.attempt = undefined;
    this.link = Link.None;
    SocketMgr.Ins.close();
  }

  /** Ends a login under way, which belongs to the account before. A game goes on. */
  protected dropLogin(): void {
    if (this.link !== Link.Playing) this.manualClose();
  }

  private enter(): void {
    this.connect(Link.LoginServer, this.selectServer!.address);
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
    delete this.selectServer!.isReturn;
    this.loginGameR = reply;
    this.loginStatus = SocketStatusType.GAME_LOGIN_SUCCESS;
    SDKMgr.Ins.nodeRecord(ReportType.LoginSucc);
    this.dispatchEvent(AgentEventType.LoginGameSuccess);
  }

  /** Handles a lost connection. During the login, it is only reported after some retries, in the game at once: its dialog tries again. */
  private onConnectionLost(): void {
    const { link, attempt } = this;
    if (link === Link.None) return;
    if (link === Link.GameServer) this.loginGivenUpAt = Date.now();
    const again = (): void => {
      // Not at the game server, which may have used up the session key.
      if (this.attempt === attempt) this.enter();
    };
    if (link !== Link.Playing && !agentPorts.isPlaying() && attempt?.retry(again)) return;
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

  /** Takes over the chosen server's present address. A merge changes its `s_id`, too, but not its `area`. */
  private updateServer(): void {
    this.askPlayerServers((servers) => {
      const { selectServer } = this;
      if (!selectServer || !servers?.length || this.link === Link.Playing) return;
      // The network is well. Failures on the login screen are reported there.
      if (agentPorts.isPlaying()) this.logErrorOnce("can't get back to the game server", this.address);
      const server = servers.find((other) => isSameServer(other, selectServer));
      this.isServerGone = !server;
      Object.assign(selectServer, server);
    });
  }

  private onTimeout(_event: number, [_module, _command, callbackArgs]: EventArgs): void {
    const [_callback, timeoutName] = callbackArgs ?? [];
    if (LOGIN_TIMEOUTS.includes(timeoutName)) SocketMgr.Ins.close();
  }
}
