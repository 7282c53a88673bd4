import { AgentConfig } from "@/core/agent/AgentConfig";
import { AgentEventType } from "@/core/agent/AgentEventType";
import { AgentMgr, agentPorts } from "@/core/agent/AgentMgr";
import { PATIENCE_SECONDS } from "@/core/agent/Attempt";
import { SERVER_FULL } from "@/core/agent/errors";
import { whenGameLoaded } from "@/core/agent/gameCode";
import { LoginStageType, setLoginStage, WAITING_STAGES } from "@/core/agent/LoginStageType";
import { type IServerData, ServerHealth } from "@/core/agent/ServerData";
import { PerformType } from "@/core/constant/ClientEnum";
import { UIMgr } from "@/core/manager/UIMgr";
import { ReportType } from "@/core/nodeRecord/ReportTypeEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { SDKMgr, sdkPorts } from "@/core/utils/SDKMgr";
import { whenWhole } from "@/core/view/whenWhole";
import type { BytesAsset } from "@/engine/assets";
import { retryPause } from "@/extension/basecore/retryPause";
import { HostState, ins } from "@/extension/basecore/state";
import { type EventArgs, Listener } from "@/extension/eventListener/Listener";
import { i18n } from "@/extension/language/i18n";
import { playerLanguage } from "@/extension/language/playerLanguage";
import { ResourceManager } from "@/extension/resources/ResourceManager";
import { SocketEventType } from "@/extension/socket/SocketEventType";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { SocketStatusType } from "@/extension/socket/SocketStatusType";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { ExclusiveGroup, MutuallyExclusiveViewOrder, UIEventType } from "@/extension/view/ViewEnums";
import { host } from "@/platform/host";
import { ModuleIds } from "@/proxy/ModuleIds";
import { openScreen, type ScreenName } from "../common/openScreen";
import { SettingModule } from "../setting/SettingModule";
import { learnLanguage } from "./learnLanguage";
import { loadConfig } from "./loadConfig";
import { LoginEmptyView } from "./LoginEmptyView";
import { loginPorts } from "./loginPorts";
import { showMaintenance } from "./maintenance";

export enum LoginMgrEventType {
  StageChanged,
  /** Carries whether the player is waiting to enter. */
  GetServerListSucceed,
  ClickedTheLoginView,
  unselectedServer,
  Maintained,
  StartGame,
  GetGameDataSucceed,
  /** The remote configuration and the languages are there: the account step may follow. */
  ReadyForLogin,
  /** The share of the game data read so far. */
  Progress,
}

/** Games that the switch `FakeGame` can open before the login. */
const FakeGameConfig: Readonly<Record<string, ScreenName>> = {
  watermelon: "WatermelonMinGameView", chess: "ChessMinGameView", towerGame: "TowerGameMiniView",
};
/** The game is shown once per page, not again after a restart of the client. */
const hasPlayed = new HostState(() => false);

const TRIES = 3;
/** The opening story for new players. */
const OPENING_SCENE = 1;
const COMMON_INFO = "GetLoginGameCommonInfo";
/** Number of its answer among the game server's messages. */
const COMMON_INFO_ANSWER = 15;

/** Runs the login from the platform's start to the main screen. */
export class LoginMgr extends Listener {
  static get Ins(): LoginMgr {
    return ins(LoginMgr);
  }

  /** The remote configuration and the languages are there. */
  isReady = false;
  /** The account step has begun; it runs once per start. */
  hasBegun = false;
  private stage = LoginStageType.InitGame;
  private hasTables = false;
  private isLoadingTables = false;
  private _loadConfigRetryTime = TRIES;
  private _getLoginGameCommonInfoRetryTime = TRIES;
  /** When the first of these tries began. */
  private askedAt = 0;
  /** Ids of the servers that refused the player. */
  private readonly refusingServers = new Set<number>();
  /** An automatic switch to another server is still allowed. */
  private maySwitch = false;
  /** After a refusal, the next try begins with a new token. */
  private needsNewToken = false;
  /** Announcements open by themselves only once, however often the account changes. */
  private isNewsShown = false;
  /** The player has asked to enter, and does so once the account is logged in and the server is open. */
  private isEntryRequested = false;
  private hasAgreed = false;
  /** The account that this start has made up. */
  private newGuest = "";
  /** The game server has accepted the player. */
  private isAdmitted = false;
  /** The game has the player's data. From now on its reconnect dialog handles lost connections. */
  private hasGameData = false;

  get loginStageType(): LoginStageType {
    return this.stage;
  }

  set loginStageType(stage: LoginStageType) {
    this.stage = stage;
    if (stage === LoginStageType.CollectLoginServer) UIMgr.Ins.preload(LoginEmptyView);
    this.dispatchEvent(LoginMgrEventType.StageChanged, stage);
  }

  get parseConfigDone(): boolean {
    return this.hasTables;
  }

  get isPlaying(): boolean {
    return this.hasGameData;
  }

  get isAutoLogin(): boolean {
    return SDKMgr.Ins.getPerformConfig<number>(PerformType.CloseAutoLogin, 0) === 0 && !SettingModule.Ins.hasEnterGame;
  }

  /** Between tapping start and entering the game. */
  get isEntering(): boolean {
    return this.stage >= LoginStageType.CollectLoginServer && !WAITING_STAGES.includes(this.stage);
  }

  // The configuration

  /** Called when the platform SDK is ready. The configuration comes last, because it may be loaded at once. */
  _onSDKInited(): void {
    this.addEvents();
    AgentMgr.Ins.init();
    this.loginStageType = LoginStageType.InitGame;
    SDKMgr.Ins.sdk.switchSDKLang(playerLanguage(), SettingModule.Ins.languageSdkLangType);
    AgentConfig.Ins.init();
  }

  private addEvents(): void {
    const agent = AgentMgr.Ins;
    agent.addListener(AgentEventType.AgentConfigAllLoadDone, this.onConfigLoaded, this);
    agent.addListener(AgentEventType.RegisterSuccess, this.onRegistered, this);
    agent.addListener(AgentEventType.RegisterFaild, this.onNotRegistered, this);
    agent.addListener(AgentEventType.GetAllServerListSuccess, this._getAllServerListSuccessHandler, this);
    agent.addListener(AgentEventType.GetServerListFaild, this.onNoServers, this);
    agent.addListener(AgentEventType.GetLastLoginAccountInfoSuccess, this.onRecentServers, this);
    agent.addListener(AgentEventType.LoginLoginError, this.onRefused, this);
    agent.addListener(AgentEventType.LoginGameSuccess, this.onAdmitted, this);
    agent.addListener(AgentEventType.LoginGameError, this.onConnectionLost, this);
    SocketMgr.Ins.addListener(SocketEventType.MsgTimeout, this.onMsgTimeout, this);
    UIMgr.Ins.addListener(UIEventType.OpenAnimationDone, this._onViewOpenAnimationDoneHandler, this);
  }

  /** Called when the remote configuration has been applied: languages, guide game, then the login screen. */
  private onConfigLoaded(): void {
    learnLanguage(() => this._loadLangConfigComplete());
  }

  private _loadLangConfigComplete(): void {
    const view = FakeGameConfig[SDKMgr.Ins.getPerformConfig(PerformType.FakeGame, "")];
    if (!view || hasPlayed.value || host.urlHas("blockGuideGame")) return this._enterMainGameView();
    hasPlayed.value = true;
    UIMgr.Ins.whenClosed(view, () => this._enterMainGameView());
    whenGameLoaded(() => openScreen(view));
  }

  /** Lets the login screen start the account step, once its tables are there too. */
  private _enterMainGameView(): void {
    this.isReady = true;
    this.dispatchEvent(LoginMgrEventType.ReadyForLogin);
  }

  // The account

  /** Starts the account step, if the configuration is there. */
  doLogin(): void {
    if (!AgentConfig.Ins.loadAgentSucc) return;
    const agent = AgentMgr.Ins;
    if (AgentConfig.Ins.useThirdSystem) {
      this.loginStageType = LoginStageType.DoLogin;
      if (agent.account) agent.login(agent.account);
      else SDKMgr.Ins.sdk.login();
      return;
    }
    const lastAccount = agent.getLastLoginAccount();
    this.loginStageType = lastAccount ? LoginStageType.DoLogin : LoginStageType.DoRegister;
    if (lastAccount) agent.login(lastAccount);
    else agent.register((this.newGuest = newAccountName()));
  }

  /** Tabs that were opened together for the first time have made up a guest each. All go on with the first one. */
  private onRegistered(_event: number, [account]: EventArgs): void {
    const firstGuest = SettingModule.Ins.accounts.findLast(isGuest);
    if (account !== this.newGuest || account === firstGuest) return AgentMgr.Ins.login(account);
    // Else a third tab could take it for the first one, as each login changes the order.
    SettingModule.Ins.forgetAccount(account);
    AgentMgr.Ins.login(firstGuest!);
  }

  private onNotRegistered(_event: number, [account, reason]: EventArgs): void {
    // The server may still create this guest, too late. The next try logs him in, which makes up for a missing account.
    if (!reason && account === this.newGuest && !AgentMgr.Ins.getLastLoginAccount()) SettingModule.Ins.addAccountRecord(account);
    this.giveUp(i18n(reason || "注册失败，请重试"), !reason);
  }

  phpLoginSuccessHandler(): void {
    // The player has changed the account during the game, which restarts with it.
    if (this.hasGameData) return agentPorts.restart();
    this.isAdmitted = false;
    PopMgr.Ins.show(i18n("登录成功，欢迎回来"));
    SDKMgr.Ins.nodeRecord(ReportType.PhpLoginSucc);
    if (AgentMgr.Ins.selectServer) this.onServerChosen();
    else this.loadLastServer();
    if (this.isAutoLogin || this.isNewsShown) return;
    this.isNewsShown = true;
    this.showNews({ onlyNew: true });
  }

  /** Without a reason, the account doesn't exist: the player is asked whether to create it. */
  phpLoginFailHandler(reason?: string): void {
    this.giveUp(reason === undefined ? "" : i18n(reason || "登录失败，请检查网络后重试"), !reason);
  }

  /** Opens the announcements, unless the player enters before the game's code is here. */
  showNews({ onlyNew = false } = {}): void {
    whenGameLoaded(() => {
      if (!this.isEntering) loginPorts.announcement("Channel", onlyNew);
    });
  }

  // The server

  /** Loads the player's last server; a new account gets the whole list. */
  private loadLastServer(): void {
    AgentMgr.Ins.getPlayerServer(() => AgentMgr.Ins.getServerList());
  }

  private onRecentServers(): void {
    if (AgentMgr.Ins.selectServer) this.onServerChosen();
    else AgentMgr.Ins.getServerList();
  }

  _getAllServerListSuccessHandler(): void {
    if (this.hasGameData) return;
    if (this.stage === LoginStageType.CollectLoginServerFaild) return this.switchServer();
    const { selectServer, allServerData } = AgentMgr.Ins;
    const allServers = allServerData.flatMap((group) => group.list);
    if (!selectServer) this.chooseFirst(allServers);
    else if (this.stage === LoginStageType.WaitServerOpen && !UIMgr.Ins.isOpen("LoginServersPanel")) {
      Object.assign(selectServer, allServers.find((server) => server.s_id === selectServer.s_id));
      this.enterIfOpen();
    }
  }

  private onNoServers(): void {
    if (!this.hasGameData && !AgentMgr.Ins.selectServer) this.giveUp(i18n("获取服务器列表失败，请重试"));
  }

  /** Chooses the player's last server, or else the first of the list: his own servers and the recommended ones stand at its head. */
  private chooseFirst(allServers: readonly IServerData[]): void {
    const [firstServer] = [...AgentMgr.Ins.getRecentServerData(), ...allServers];
    if (firstServer) AgentMgr.Ins.selectServer = firstServer;
    this.onServerChosen();
  }

  private onServerChosen(): void {
    AgentMgr.Ins.serverOpenInfo.openTime = this.openTime;
    if (this.opensLater) {
      this.loginStageType = LoginStageType.WaitServerOpen;
      return this.waitServerOpenHandler();
    }
    this.loginStageType = LoginStageType.DoLoginSucc;
    const wasEntryRequested = this.isEntryRequested;
    this.isEntryRequested = false;
    this.dispatchEvent(LoginMgrEventType.GetServerListSucceed, wasEntryRequested);
  }

  /** When the chosen server opens. Before there is one, the answer to the login tells that. */
  private get openTime(): number {
    const { selectServer, serverOpenInfo } = AgentMgr.Ins;
    return selectServer ? (selectServer.openTime ?? 0) : serverOpenInfo.openTime;
  }

  private get opensLater(): boolean {
    return this.openTime > AgentMgr.Ins.serverTime;
  }

  waitServerOpenHandler(): void {
    openScreen("WaitServerOpenPanel");
  }

  /** The player has asked again for a server that wasn't open yet. */
  private enterIfOpen(): void {
    this.isEntryRequested = true;
    if (this.opensLater) this.onServerChosen();
    else AgentMgr.Ins.login(AgentMgr.Ins.account);
  }

  // The way in

  /** Remembers that the start button was tapped before the account was logged in. */
  requestEntry(): void {
    this.isEntryRequested ||= !this.isEntering;
  }

  /** Calls `enter`. On an automatic login, new players have to accept the user agreement first. */
  withAgreement(enter: () => void, declined?: () => void): void {
    const isNewcomer = !SettingModule.Ins.hasEnterGame && (this.isAutoLogin || AgentMgr.Ins.isReturnServer);
    if (!isNewcomer || this.hasAgreed) return enter();
    const agree = (): void => {
      this.hasAgreed = true;
      enter();
    };
    openScreen("NoticeBoardPanel", { agree, reject: declined });
  }

  /** Enters the chosen server, or shows why not. */
  doConnectServer(): void {
    const server = AgentMgr.Ins.selectServer;
    if (!server) {
      PopMgr.Ins.show(i18n("缺少有效的服务器信息！"));
      this.dispatchEvent(LoginMgrEventType.unselectedServer);
      return this.loadLastServer();
    }
    this.refusingServers.clear();
    if (this.needsNewToken) {
      this.needsNewToken = false;
      this.isEntryRequested = true;
      return AgentMgr.Ins.login(AgentMgr.Ins.account);
    }
    if (server.s_healthStatus !== ServerHealth.Maintained) return AgentMgr.Ins.connectLoginServer();
    showMaintenance();
    this.dispatchEvent(LoginMgrEventType.Maintained);
  }

  private onRefused(_event: number, [{ errorCode }]: EventArgs): void {
    // The server was picked before it opened: the player is told when it does.
    if (!this.hasGameData && this.opensLater) return this.onServerChosen();
    this.needsNewToken = errorCode !== SERVER_FULL;
    this.refusingServers.add(AgentMgr.Ins.selectServer!.s_id);
    // Only a full server opens the list by itself. If the player opens it, the choice is theirs.
    this.maySwitch = errorCode === SERVER_FULL;
  }

  /** After the refusal of a full server, switches once to a recommended one that hasn't refused yet. */
  private switchServer(): void {
    if (!this.maySwitch) return;
    this.maySwitch = false;
    const agent = AgentMgr.Ins;
    const next = agent.recommendServer.find((server) => !this.refusingServers.has(server.s_id));
    if (!next) return PopMgr.Ins.show(i18n("没有最新服"));
    UIMgr.Ins.close("LoginServersPanel");
    agent.selectServer = next;
    agent.swicthServer();
  }

  // The game's tables

  /** Reads the tables before the player enters. A failure is only shown if it persists until then. */
  readAhead(): void {
    if (this.isLoadingTables || this.hasTables) return;
    this.isLoadingTables = true;
    this.loadTables((fault) => {
      this.logError("config", fault);
      this.isLoadingTables = false;
      if (this.isAdmitted) this.onAdmitted();
    });
  }

  private onAdmitted(): void {
    if (this.hasGameData) return;
    this.isAdmitted = true;
    if (this.hasTables) return this.getLoginGameCommonInfo();
    this.loginStageType = LoginStageType.PreLoadGameRes;
    if (this.isLoadingTables) return;
    this.isLoadingTables = true;
    SDKMgr.Ins.nodeRecord(ReportType.LoadResourceBundle);
    ResourceManager.sInstance.loadBundle("resources", (error) => {
      if (error) return this.loadAgain(error);
      SDKMgr.Ins.nodeRecord(ReportType.LoadResourceBundleSucc);
      this.LoadConifg();
    });
  }

  LoadConifg(): void {
    if (this.isAdmitted) this.loginStageType = LoginStageType.LoadConfig;
    this.loadTables((fault) => this.loadAgain(fault));
  }

  private loadTables(onFailed: (fault: unknown) => void, isPackaged?: boolean): void {
    const onProgress = (share: number): void => this.dispatchEvent(LoginMgrEventType.Progress, share);
    loadConfig(onProgress, (asset) => this.parserConfigDoneHandler(asset), onFailed, isPackaged);
  }

  private loadAgain(fault: unknown): void {
    this.logError("config", fault);
    this._loadConfigRetryTime--;
    if (this._loadConfigRetryTime > 0) {
      TimeMgr.Ins.callLater(retryPause(TRIES - this._loadConfigRetryTime), this.LoadConifg, this);
      return;
    }
    this._loadConfigRetryTime = TRIES;
    // During a release, the account server may name tables for other code, or ones that aren't there yet. The packaged ones fit.
    this.loadTables((packagedFault) => {
      this.logError("config", packagedFault);
      this.isLoadingTables = false;
      this.giveUp(i18n("游戏数据加载失败，请检查网络后重试"));
    }, true);
  }

  parserConfigDoneHandler(asset: BytesAsset): void {
    this.log("解析config结束", new Date().toLocaleString());
    SDKMgr.Ins.nodeRecord(ReportType.ParseConfigDone);
    ResourceManager.sInstance.uncacheAsset(asset);
    this.isLoadingTables = false;
    this.hasTables = true;
    // The connection may have gone meanwhile.
    if (this.isAdmitted) this.getLoginGameCommonInfo();
  }

  // The player's data

  getLoginGameCommonInfo(): void {
    this.loginStageType = LoginStageType.GetGameData;
    SocketMgr.Ins.setIgnoreHook(ModuleIds.LoginGame, COMMON_INFO_ANSWER);
    this._getLoginGameCommonInfoRetryTime = TRIES;
    this.askedAt = TimeMgr.Ins.timestamp;
    this.requestCommonInfo();
  }

  private requestCommonInfo(): void {
    loginPorts.requestCommonInfo((reply) => {
      if (this.hasGameData) return;
      if (reply.err! > 0) return this.giveUp(i18n("获取游戏数据失败，请重试"));
      this.hasGameData = true;
      SocketMgr.Ins.markHeldAsApplied();
      // Pop-ups that open by themselves wait until the game has begun.
      UIMgr.Ins.addMutuallyExclusive(ExclusiveGroup.Group1, [LoginEmptyView], MutuallyExclusiveViewOrder.AfterLoginViewClose);
      openScreen(LoginEmptyView);
      this.dispatchEvent(LoginMgrEventType.GetGameDataSucceed, reply);
    });
  }

  private onMsgTimeout(_event: number, [_module, _command, callbackArgs]: EventArgs): void {
    const [_callback, timeoutName] = callbackArgs ?? [];
    if (timeoutName !== COMMON_INFO || this.hasGameData) return;
    this._getLoginGameCommonInfoRetryTime--;
    const isPatient = TimeMgr.Ins.timestamp - this.askedAt < PATIENCE_SECONDS;
    if (this._getLoginGameCommonInfoRetryTime > 0 && isPatient) this.requestCommonInfo();
    else this.giveUp(i18n("获取游戏数据超时，请重试"));
  }

  // The game's beginning

  _onViewOpenAnimationDoneHandler(_event: number, [name]: [string]): void {
    if (name === "LoginView") return;
    if (!UIMgr.Ins.isOpenAndShowed("HangUpView") || !UIMgr.Ins.isOpenAndShowed("MainView")) return;
    UIMgr.Ins.removeListener(UIEventType.OpenAnimationDone, this._onViewOpenAnimationDoneHandler, this);
    if (SDKMgr.Ins.getPerformConfig(PerformType.MinGame, 0) && !host.urlHas("blockGuideGame")) loginPorts.fullMiniGame();
    this.beginGame();
  }

  /** Loads the main screen and its opening story at the same time. Screens that open by themselves wait until both have been shown. */
  private beginGame(): void {
    const screens = ["HangUpView", "MainView"].map((name) => UIMgr.Ins.getView(name)!.root);
    let loadingCount = 2;
    let unseenCount = 2;
    const onSeen = (): void => {
      unseenCount--;
      if (unseenCount) return;
      UIMgr.Ins.close(LoginEmptyView, true);
      if (SDKMgr.Ins.getPerformConfig<number>(PerformType.ShowFullBanner, 0) === 1) SDKMgr.Ins.sdk.fullBanner();
    };
    const onLoaded = (): void => {
      loadingCount--;
      if (loadingCount) return;
      this.dispatchEvent(LoginMgrEventType.StartGame);
      onSeen();
    };
    whenWhole(screens, onLoaded);
    loginPorts.openScene(OPENING_SCENE, onLoaded, onSeen);
  }

  // Failures

  /** A connection lost before the game has the player's data leads back to the start button. */
  private onConnectionLost(_event: number, [shownError]: EventArgs): void {
    this.isAdmitted = false;
    if (!this.hasGameData) this.giveUp(shownError ? "" : i18n("连接服务器失败，请重试"));
  }

  /** Returns to the step that the player can try again. The account server's own reasons aren't errors: a password may be mistyped. */
  private giveUp(text: string, isError = true): void {
    if (text) PopMgr.Ins.show(text);
    // Errors are reported: the servers may not know that they are out of the player's reach.
    if (text && isError) this.logErrorOnce(text, AgentMgr.Ins.address);
    // The running game goes on.
    if (this.hasGameData) return;
    this.isAdmitted = false;
    this.isEntryRequested = false;
    AgentMgr.Ins.manualClose();
    const { loginStatus, selectServer } = AgentMgr.Ins;
    const canEnter = loginStatus >= SocketStatusType.PHP_LOGIN_SUCCESS && selectServer;
    this.loginStageType = canEnter ? LoginStageType.DoLoginSucc : LoginStageType.StartLoginFaild;
  }
}

/** A guest's: the time, followed by digits that can't be guessed. */
function newAccountName(): string {
  const [random] = crypto.getRandomValues(new Uint32Array(1));
  return `${Date.now()}${String(random).padStart(10, "0")}`;
}

/** Whether the device has made up an account's name. */
export const isGuest = (account: string): boolean => /^\d{23}$/.test(account);

setLoginStage.fill((stage) => {
  LoginMgr.Ins.loginStageType = stage;
});
agentPorts.isPlaying.fill(() => LoginMgr.Ins.isPlaying);
agentPorts.onWebLoginDone.fill(() => LoginMgr.Ins.phpLoginSuccessHandler());
agentPorts.onWebLoginFailed.fill((reason) => LoginMgr.Ins.phpLoginFailHandler(reason));
sdkPorts.onLoginFailed.fill(() => {
  LoginMgr.Ins.loginStageType = LoginStageType.LoadingSdkFaild;
});
