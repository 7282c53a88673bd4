import { PreloadConfigParser } from "@/config/parser/PreloadConfigParser";
import { AgentConfig } from "@/core/agent/AgentConfig";
import { AgentEventType } from "@/core/agent/AgentEventType";
import { AgentMgr } from "@/core/agent/AgentMgr";
import { whenGameLoaded } from "@/core/agent/gameCode";
import { LoginStageType, WAITING_STAGES } from "@/core/agent/LoginStageType";
import { clientVersionText } from "@/core/config/clientVersion";
import { LoadingProcessTips } from "@/core/constant/ClientEnum";
import { UIMgr } from "@/core/manager/UIMgr";
import { ReportType } from "@/core/nodeRecord/ReportTypeEnum";
import { DeviceUtils } from "@/core/utils/DeviceUtils";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { BaseView } from "@/core/view/BaseView";
import { whenWhole } from "@/core/view/whenWhole";
import { ease } from "@/engine/ease";
import { Node } from "@/engine/Node";
import { Prefab } from "@/engine/Prefab";
import { stopTweens, tween } from "@/engine/Tween";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { i18n } from "@/extension/language/i18n";
import { ResourceManager } from "@/extension/resources/ResourceManager";
import { type ILateUpdate, UpdateMgr } from "@/extension/update/UpdateMgr";
import { bind } from "@/extension/view/ResBase";
import { UIEventType } from "@/extension/view/ViewEnums";
import { host } from "@/platform/host";
import { learnLanguage } from "./learnLanguage";
import { prefetchAssets } from "./loadConfig";
import { loadTables } from "./loadTables";
import { LoginMgr, LoginMgrEventType } from "./LoginMgr";
import { LoginOptView } from "./LoginOptView";

const elements = {
  sp_logo: Node,
  bg_effect: GameSpine,
  btn_16age: GameButton,
  img_age_tips: Node,
  gp_opt: Node,
  loadingBarInfo: Node,
  bar: Node,
  percentText: GameLabel,
  tipText: GameLabel,
  lb_version: GameLabel,
  cur_version_lb: GameLabel,
};

/** Progress of the bar at the start of a stage. */
const STAGE_PROGRESS: Partial<Record<LoginStageType, number>> = {
  [LoginStageType.DoLogin]: 0.05,
  [LoginStageType.DoRegister]: 0.05,
  [LoginStageType.CollectLoginServer]: 0.15,
  [LoginStageType.PreLoadGameRes]: 0.3,
  [LoginStageType.LoadConfig]: 0.35,
  [LoginStageType.GetGameData]: 0.85,
};
/** Share of the bar that reading the tables fills. */
const PARSE_SHARE = 0.5;
/** Share of the bar that fills in a second. */
const SPEED = 0.6;

/** Shown from the start until the main screen is ready: loading bar, versions and the start screen. */
@RefClass
export class LoginView extends bind(BaseView, elements) implements ILateUpdate {
  override skinName = "login/prefabs/view/login/loginView";
  override isVital = true;
  override isPlayDefaultCloseSound = false;
  override ignoreWidgetTopAdjust = true;
  override ignoreWidgetBottomAdjust = true;

  private _initWidth = 0;
  private _progress = 0;
  private _parsePreConfigSucc = false;
  private _loginOptObjPrefab: Prefab | undefined;
  private loadLoginOptObjId = -1;
  private subOptView: LoginOptView | undefined;
  private readonly _completeDelayTime = 0.5;
  private readonly _toEndProgress = 0.1;
  private _isDone = false;
  /** Progress that the bar moves towards. */
  private targetProgress = 0;
  /** The automatic login has been tried. */
  private hasTriedAutoLogin = false;

  constructor() {
    super();
    UIMgr.Ins.addCloseExclude(LoginView);
  }

  override init(root: Node): void {
    super.init(root);
    this._initWidth = this.ui.bar.width;
    this.ui.loadingBarInfo.active = false;
    SDKMgr.Ins.nodeRecord(ReportType.LoadLoginViewDone);
  }

  override addEvents(): void {
    const login = LoginMgr.Ins;
    this.listen(login, LoginMgrEventType.StageChanged, this.onStage);
    this.listen(login, LoginMgrEventType.ReadyForLogin, this.doLogin);
    this.listen(login, LoginMgrEventType.Progress, this.onParsed);
    this.listen(login, LoginMgrEventType.ClickedTheLoginView, this.onEnterGame);
    this.listen(login, LoginMgrEventType.GetServerListSucceed, this.onServerReady);
    this.listen(login, [LoginMgrEventType.unselectedServer, LoginMgrEventType.Maintained], this.showLoginOptObjView);
    this.listen(login, LoginMgrEventType.StartGame, this.onGameStart);
    this.listen(AgentMgr.Ins, AgentEventType.LoginGameSuccess, this._updateVerTip);
    this.onPress(this.ui.btn_16age, () => {
      const { img_age_tips } = this.ui;
      img_age_tips.active = !img_age_tips.active;
    });
    this.playEntranceAfterSplash();
    if (login.hasBegun) this.comeBack();
    else this.begin();
  }

  private begin(): void {
    // The platform may take longer to start than the player's language to load.
    learnLanguage(() => this.updateProcessTip(LoginMgr.Ins.loginStageType));
    this.showLoading();
    this.loadPreConfig();
  }

  /** Reopened by the running game: the login isn't started again. */
  private comeBack(): void {
    AudioMgr.Ins.playBgm(AudioConfig.LoginBgm1);
    this._updateVerTip();
    this.showLoginOptObjView();
  }

  override onClose(): void {
    this.stopProgress();
    this.subOptView?.dispose();
    this.subOptView = undefined;
    UIMgr.Ins.removeCloseExcude(LoginView);
    this._parsePreConfigSucc = false;
    ResourceManager.sInstance.stopLoad(this.loadLoginOptObjId);
    if (this._loginOptObjPrefab) ResourceManager.sInstance.uncacheAsset(this._loginOptObjPrefab);
    super.onClose();
    // Stops the login's music at once, and starts the game's.
    AudioMgr.Ins.stopBgm();
    AudioMgr.Ins.stopBgm(true);
  }

  private playEntranceAfterSplash(): void {
    if (!UIMgr.Ins.isOpen("SplashScreenView")) return this.playEntrance();
    this.listen(UIMgr.Ins, UIEventType.Close, (_event, [name]) => {
      if (name === "SplashScreenView") this.playEntrance();
    });
  }

  /** Plays the heroes' entrance and idle animation, and the pulsing logo. */
  private playEntrance(): void {
    const { sp_logo, bg_effect } = this.ui;
    const soft = { ease: ease.inOutSine };
    tween(sp_logo).to(1.4, { scaleX: 1.05, scaleY: 1.05 }, soft).to(1.4, { scaleX: 1, scaleY: 1 }, soft).repeat().start();
    this.undo(() => stopTweens(sp_logo));
    bg_effect.node.opacity = 255;
    bg_effect.setCompleteListener(() => bg_effect.repeat("daiji"));
    bg_effect.restart("move");
  }

  // The account step

  private loadPreConfig(): void {
    SDKMgr.Ins.nodeRecord(ReportType.LoadPreConfig);
    const onRead = (fault?: unknown): void => {
      if (fault) {
        this.logError("preload tables", fault);
        this.after(1, () => this.loadPreConfig());
        return;
      }
      SDKMgr.Ins.nodeRecord(ReportType.ParsePreConfigDone);
      this._parsePreConfigSucc = true;
      this.doLogin();
    };
    const onLoaded = (): void => SDKMgr.Ins.nodeRecord(ReportType.LoadPreConfigDone);
    this.undo(loadTables("login/config/trunk/preload_config", new PreloadConfigParser(), onRead, onLoaded));
  }

  /** Starts the account step, once tables and configuration are there. */
  doLogin(): void {
    const login = LoginMgr.Ins;
    if (login.hasBegun || !this._parsePreConfigSucc || !login.isReady) return;
    login.hasBegun = true;
    this._updateVerTip();
    if (!this.isAutoLogin) this.showLoginOptObjView();
    if (!this._tryParseHref()) login.doLogin();
    this.undo(whenWhole([this.root], () => whenGameLoaded(() => void this.loadInBackground())));
  }

  /** In test builds, logs in the account that the page's address names. The login server is never taken from there. */
  private _tryParseHref(): boolean {
    const { account, channel = "" } = host.now.urlKV ?? {};
    const config = AgentConfig.Ins;
    if (!account || DeviceUtils.Ins.IsNative || !config.isInternalEnvironment()) return false;
    config.updateAgent({ agentCode: config.AGENT_CODE, channel, account });
    return true;
  }

  /** Loads what the start button doesn't need. */
  private async loadInBackground(): Promise<void> {
    const login = LoginMgr.Ins;
    const hasPrefetched = await prefetchAssets();
    // The client may have restarted meanwhile, and not know yet where its tables are.
    if (login !== LoginMgr.Ins || login.isEntering) return;
    AudioMgr.Ins.playBgm(AudioConfig.LoginBgm1);
    if (hasPrefetched) login.readAhead();
  }

  // The start screen

  showLoginOptObjView(): void {
    this.ui.loadingBarInfo.active = false;
    this.ui.gp_opt.active = true;
    this.stopProgress();
    if (this.subOptView) this.subOptView.show();
    else if (this.loadLoginOptObjId <= 0) this.loadStartScreen();
  }

  private loadStartScreen(): void {
    this.loadLoginOptObjId = ResourceManager.sInstance.load("login/prefabs/view/login/loginOptView", Prefab, (error, prefab) => {
      this.loadLoginOptObjId = -1;
      if (prefab && !error) return this.addStartScreen(prefab);
      this.logError("start screen", error);
      this.after(1, () => {
        if (this.ui.gp_opt.active) this.showLoginOptObjView();
      });
    });
  }

  private addStartScreen(prefab: Prefab): void {
    ResourceManager.sInstance.cacheAsset(prefab);
    this._loginOptObjPrefab = prefab;
    const node = prefab.instantiate();
    this.ui.gp_opt.addChild(node);
    this.subOptView = new LoginOptView();
    this.subOptView.init(node);
    if (this.ui.gp_opt.active) this.subOptView.show();
    node.culled = true;
    this.undo(whenWhole([node], () => (node.culled = false)));
  }

  /** The player sees the start button. */
  get showsStart(): boolean {
    const buttons = this.subOptView?.root;
    const isVisible = !!buttons?.activeInHierarchy && !buttons.culled && !UIMgr.Ins.isOpen("SplashScreenView");
    return isVisible && WAITING_STAGES.includes(LoginMgr.Ins.loginStageType);
  }

  // Into the game

  get isAutoLogin(): boolean {
    return AgentMgr.Ins.isReturnServer || LoginMgr.Ins.isAutoLogin;
  }

  private onServerReady(_event: number, [isEntryRequested]: EventArgs): void {
    const entersByItself = this.isAutoLogin && !this.hasTriedAutoLogin;
    if (!entersByItself && !isEntryRequested) return;
    this.hasTriedAutoLogin ||= entersByItself;
    const enter = (): void => (entersByItself ? this.onAgreeProtocol() : LoginMgr.Ins.doConnectServer());
    LoginMgr.Ins.withAgreement(enter, () => this.showLoginOptObjView());
  }

  onAgreeProtocol(): void {
    if (!this.isAutoLogin) return;
    this.showLoading();
    LoginMgr.Ins.doConnectServer();
  }

  onEnterGame(): void {
    this.updateProcessTip(LoginStageType.PreLoadGameRes);
    this.targetProgress = STAGE_PROGRESS[LoginStageType.CollectLoginServer]!;
    this.showLoading();
    this._updateVerTip();
  }

  onGameStart(): void {
    if (this._isDone) return;
    this._isDone = true;
    this.updateProcessBar(1);
    this.after(this._completeDelayTime, () => this.close());
  }

  // The loading bar, and the versions

  private onStage(): void {
    const stage = LoginMgr.Ins.loginStageType;
    // An automatic login goes on by itself, unless it has been tried.
    if (stage === LoginStageType.DoLoginSucc && this.isAutoLogin && !this.hasTriedAutoLogin) return;
    this.updateProcessTip(stage);
    this.targetProgress = STAGE_PROGRESS[stage] ?? this.targetProgress;
    // Also happens after an automatic switch to another server.
    if (stage === LoginStageType.CollectLoginServer) this.showLoading();
    if (!WAITING_STAGES.includes(stage)) return;
    this.targetProgress = 0;
    this._progress = 0;
    this.showLoginOptObjView();
  }

  private onParsed(_event: number, [share]: EventArgs): void {
    this.targetProgress = STAGE_PROGRESS[LoginStageType.LoadConfig]! + share * PARSE_SHARE;
  }

  private showLoading(): void {
    // A late announcement would cover the game.
    if (!UIMgr.Ins.isOpenAndShowed("AnnouncementPanel")) UIMgr.Ins.close("AnnouncementPanel");
    this.subOptView?.hide();
    this.ui.gp_opt.active = false;
    this.ui.loadingBarInfo.active = !SDKMgr.Ins.isInReview;
    this.startProgress();
  }

  private updateProcessTip(stage: LoginStageType): void {
    this.ui.tipText.string = i18n(LoadingProcessTips[stage].tips);
  }

  updateProcessBar(progress: number): void {
    const share = Math.min(progress, 1);
    this.ui.bar.width = share * this._initWidth;
    this.ui.percentText.string = `${Math.floor(share * 100)}%`;
  }

  startProgress(): void {
    this.stopProgress();
    this.updateProcessBar(this._progress);
    this.ui.percentText.node.active = true;
    UpdateMgr.Ins.addLateUpdateHandler(this);
  }

  stopProgress(): void {
    this.ui.percentText.node.active = false;
    UpdateMgr.Ins.removeLateUpdateHandler(this);
  }

  /** Moves the bar towards `targetProgress`. Its last part is kept for the moment when the game is ready. */
  onLateUpdate(dt: number): void {
    const end = Math.min(this.targetProgress, 1 - this._toEndProgress);
    if (this._isDone || this._progress >= end) return;
    this._progress = Math.min(end, this._progress + dt * SPEED);
    this.updateProcessBar(this._progress);
  }

  _updateVerTip(): void {
    this.ui.lb_version.string = clientVersionText();
    this.ui.cur_version_lb.string = AgentMgr.Ins.serverVersionText;
  }
}
