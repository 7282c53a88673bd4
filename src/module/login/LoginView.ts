import { PreloadConfigParser } from "@/config/parser/PreloadConfigParser";
import { ConifgParserEventType } from "@/config/parser/ConifgParserEventType";
import { AgentEventType } from "@/core/agent/AgentEventType";
import { AgentMgr } from "@/core/agent/AgentMgr";
import { LoginStageType } from "@/core/agent/LoginStageType";
import { clientVersionText } from "@/core/config/clientVersion";
import { LoadingProcessTips, PerformType } from "@/core/constant/ClientEnum";
import { UIMgr } from "@/core/manager/UIMgr";
import { ReportType } from "@/core/nodeRecord/ReportTypeEnum";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { BaseView } from "@/core/view/BaseView";
import { BytesAsset } from "@/engine/assets";
import { Node } from "@/engine/Node";
import { Prefab } from "@/engine/Prefab";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { ResourceManager } from "@/extension/resources/ResourceManager";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { type ILateUpdate, UpdateMgr } from "@/extension/update/UpdateMgr";
import { bind } from "@/extension/view/ResBase";
import { host } from "@/platform/host";
import { LoginMgr, LoginMgrEventType, unpack } from "./LoginMgr";
import { LoginOptView } from "./LoginOptView";

const elements = {
  gp_opt: Node,
  loadingBarInfo: Node,
  bar: Node,
  percentText: GameLabel,
  tipText: GameLabel,
  lb_version: GameLabel,
  cur_version_lb: GameLabel,
};

/** How far the bar stands when a stage begins. */
const STAGE_PROGRESS: Partial<Record<LoginStageType, number>> = {
  [LoginStageType.CollectLoginServer]: 0.1,
  [LoginStageType.LoadConfig]: 0.35,
  [LoginStageType.GetGameData]: 0.8,
};
const PARSE_SHARE = 0.4;

/** The screen from the start until the idle hub stands: loading bar, versions and the start screen. */
@RefClass
export class LoginView extends bind(BaseView, elements) implements ILateUpdate {
  override skinName = "login/prefabs/view/login/loginView";
  override isPlayDefaultCloseSound = false;
  override ignoreWidgetTopAdjust = true;
  override ignoreWidgetBottomAdjust = true;

  private _initWidth = 0;
  private _progress = 0;
  private target = 0;
  private _parsePreConfigSucc = false;
  private _isDone = false;
  private loadLoginOptObjId = -1;
  private _loginOptObjPrefab: Prefab | undefined;
  private subOptView: LoginOptView | undefined;
  private began = false;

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
    this.listen(login, LoginMgrEventType.Progress, this.onParsed);
    this.listen(login, LoginMgrEventType.ClickedTheLoginView, this.onEnterGame);
    this.listen(login, LoginMgrEventType.GetServerListSucceed, this.onServerReady);
    this.listen(login, LoginMgrEventType.StartGame, this.onGameStart);
    this.listen(AgentMgr.Ins, AgentEventType.LoginGameSuccess, this._updateVerTip);
    AudioMgr.Ins.playBgm(AudioConfig.LoginBgm1);
    login.onReady = () => this.doLogin();
    this.loadPreConfig();
    this.showLoginOptObjView();
  }

  get isAutoLogin(): boolean {
    return AgentMgr.Ins.isReturnServer || LoginMgr.Ins.isAutoLogin;
  }

  /** The account step, once both the tables and the remote configuration are there. */
  doLogin(): void {
    if (this.began || !this._parsePreConfigSucc || !LoginMgr.Ins.ready) return;
    this.began = true;
    this._updateVerTip();
    const next = (): void => {
      if (this.isAutoLogin) this.showLoading();
      LoginMgr.Ins.doLogin();
    };
    const { loadMain } = host.now;
    if (loadMain) loadMain(next);
    else next();
  }

  /** The player enters the game. */
  onEnterGame(): void {
    if (!SDKMgr.Ins.getPerformConfig(PerformType.isSh, 0)) this.showLoading();
    this.ui.tipText.string = i18n(LoadingProcessTips[LoginStageType.PreLoadGameRes]!.tips);
    this._updateVerTip();
  }

  showLoginOptObjView(): void {
    this.ui.loadingBarInfo.active = false;
    this.stopProgress();
    if (this.subOptView) return this.subOptView.show();
    if (this.loadLoginOptObjId > 0) return;
    this.loadLoginOptObjId = ResourceManager.sInstance.load("login/prefabs/view/login/loginOptView", Prefab, (error, prefab) => {
      this.loadLoginOptObjId = -1;
      if (error || !prefab) return this.logError("start screen", error);
      ResourceManager.sInstance.cacheAsset(prefab);
      this._loginOptObjPrefab = prefab;
      const node = prefab.instantiate();
      this.ui.gp_opt.addChild(node);
      this.subOptView = new LoginOptView();
      this.subOptView.init(node);
      if (!this.ui.loadingBarInfo.active) this.showLoginOptObjView();
    });
    this.ui.gp_opt.active = true;
  }

  updateProcessBar(progress: number): void {
    const share = Math.min(progress, 1);
    this.ui.bar.width = share * this._initWidth;
    this.ui.percentText.string = `${Math.floor(share * 100)}%`;
  }

  stopProgress(): void {
    UpdateMgr.Ins.removeLateUpdateHandler(this);
  }

  /** Runs the bar towards where the road stands. */
  onLateUpdate(dt: number): void {
    const end = this._isDone ? 1 : this.target;
    if (this._progress >= end) return;
    this._progress = Math.min(end, this._progress + dt * (this._isDone ? 2 : 0.6));
    this.updateProcessBar(this._progress);
  }

  _updateVerTip(): void {
    this.ui.lb_version.string = clientVersionText();
    const reply = AgentMgr.Ins.loginGameR;
    this.ui.cur_version_lb.string = reply ? `[S${reply.codeVersion}_${reply.configVersion}]` : "";
  }

  override onClose(): void {
    this.stopProgress();
    this.subOptView?.dispose();
    this.subOptView = undefined;
    UIMgr.Ins.removeCloseExcude(LoginView);
    this._parsePreConfigSucc = false;
    LoginMgr.Ins.onReady = undefined;
    ResourceManager.sInstance.stopLoad(this.loadLoginOptObjId);
    if (this._loginOptObjPrefab) ResourceManager.sInstance.uncacheAsset(this._loginOptObjPrefab);
    super.onClose();
    // The login's music ends at once, the game's begins.
    AudioMgr.Ins.stopBgm();
    AudioMgr.Ins.stopBgm(true);
  }

  private showLoading(): void {
    this.subOptView?.hide();
    this.ui.loadingBarInfo.active = true;
    UpdateMgr.Ins.removeLateUpdateHandler(this);
    UpdateMgr.Ins.addLateUpdateHandler(this);
  }

  private onStage(_event: number, [stage]: EventArgs): void {
    this.ui.tipText.string = i18n(LoadingProcessTips[stage as LoginStageType]?.tips ?? "");
    this.target = STAGE_PROGRESS[stage as LoginStageType] ?? this.target;
    // A road that ended early leads back to the start button.
    const back = [LoginStageType.DoLoginSucc, LoginStageType.DoLogin, LoginStageType.LoadingSdkFaild, LoginStageType.CollectLoginServerFaild];
    if (back.includes(stage) && !(this.isAutoLogin && this.target === 0)) this.showLoginOptObjView();
  }

  private onParsed(_event: number, [share]: EventArgs): void {
    this.target = STAGE_PROGRESS[LoginStageType.LoadConfig]! + share * PARSE_SHARE;
  }

  private onServerReady(): void {
    if (this.isAutoLogin && this.target === 0) LoginMgr.Ins.doConnectServer();
  }

  private onGameStart(): void {
    this._isDone = true;
    this.updateProcessBar(1);
    this.close();
  }

  private loadPreConfig(): void {
    SDKMgr.Ins.nodeRecord(ReportType.LoadPreConfig);
    ResourceManager.sInstance.load("login/config/trunk/preload_config", BytesAsset, (error, asset) => {
      if (error || !asset) {
        this.logError("preload tables", error);
        this.undo(timer(1, () => this.loadPreConfig()));
        return;
      }
      SDKMgr.Ins.nodeRecord(ReportType.LoadPreConfigDone);
      const parser = new PreloadConfigParser();
      parser.addListener(ConifgParserEventType.Complete, this.onPreConfigParsed, this);
      parser.parse(unpack(asset));
    });
  }

  private onPreConfigParsed(): void {
    SDKMgr.Ins.nodeRecord(ReportType.ParsePreConfigDone);
    this._parsePreConfigSucc = true;
    this.doLogin();
  }
}

/** Calls later, unless undone before. */
function timer(seconds: number, call: () => void): () => void {
  const id = TimeMgr.Ins.callLater(seconds, call);
  return () => TimeMgr.Ins.remove(id);
}
