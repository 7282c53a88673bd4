import { TouchDispatcher } from "@/engine/Touch";
import { port } from "@/extension/basecore/port";
import { ins } from "@/extension/basecore/state";
import { type Carries, Listener } from "@/extension/eventListener/Listener";
import { i18n } from "@/extension/language/i18n";
import { playerLanguage } from "@/extension/language/playerLanguage";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import { AgentConfig, startPorts } from "../agent/AgentConfig";
import { type AdPlace, ADV_FUNTION_NAME_TO_KEY, CLIENT_TYPE, CMD_RESULT, PerformType } from "../constant/ClientEnum";
import { onceReconnected } from "../manager/reconnect";
import { UIMgr } from "../manager/UIMgr";
import { Reports } from "../nodeRecord/Reports";
import { ReportType } from "../nodeRecord/ReportTypeEnum";
import { PopMgr } from "../popMessage/PopMgr";
import { BasePanel } from "../view/BasePanel";
import { handleUploadAnswer } from "./avatarUpload";
import { DeviceUtils } from "./DeviceUtils";
import { BaseSDK, type ISdkContext, type SdkRecord } from "./sdks/BaseSDK";
import { roleRecord } from "./sdks/roleRecord";
import { ZoneType } from "./ZoneConfig";
import { ZoneUtils } from "./ZoneUtils";

export enum SDKMgrEvents {
  LoginCB,
  SdkLoginFaild,
  LogoutCB,
  PayCB,
  sharePlatformSuccess,
  XYXCB,
  AdWatchDone,
  AdWatchFaild,
  AdLoadDone,
  bindPhoneDone,
  GoogleAppraisalCB,
  chatTranslation,
  CB_GuideComments,
}

export enum CmdType {
  CheckRecharge = "CheckRecharge",
  SaveOpenContextData = "SaveOpenContextData",
  GetUserInfo = "GetUserInfo",
  AuthUserInfo = "AuthUserInfo",
  CheckText = "CheckText",
  Collect = "Collect",
  SaveAppToDesktop = "SaveAppToDesktop",
  ApplyAddToMyApps = "ApplyAddToMyApps",
  AddRecentColorSign = "AddRecentColorSign",
  CBOpenCancelBtn = "CBOpenCancelBtn",
  BindPhoneBySdk = "BindPhoneBySdk",
  /** Sends a code to a phone that the player wants to bind. */
  SendPhoneCode = "SendPhoneCode",
  ConnectService = "ConnectService",
  CreatorAndLoadAdvertisement = "CreatorAndLoadAdvertisement",
  GoogleAppraisal = "GoogleAppraisal",
  checkImage = "checkImage",
  /** Answered when the recording has started, and again if it breaks off. */
  StartRecord = "StartRecord",
  StopRecord = "StopRecord",
  ShareRecord = "ShareRecord",
}

export interface AdRecord extends SdkRecord {
  ad_position: string | number;
  ad_key: string | number;
}

/** Functions that adapters, the session and features provide to `SDKMgr`. */
export const sdkPorts = {
  /** Creates the adapter for a client type. */
  create: port((_clientType: number) => new BaseSDK()),
  /** Called after a login at the platform. */
  onLoggedIn: port(() => {}),
  /** Returns the player's role, once he is in the game. */
  player: port((): { playerId: number; name: string; level: number } | undefined => undefined),
  trainerLevel: port(() => 0),
  /** Whether the player has a card that makes ads unnecessary. */
  isAdFree: port(() => false),
  /** Names such a card, if one is on offer. */
  adCardName: port(() => ""),
  onPhoneBound: port(() => {}),
  pushToken: port((_token: string) => {}),
  /** Called when the platform's login has failed and isn't retried by itself any more. */
  onLoginFailed: port(() => {}),
  toIdleHub: port(() => {}),
};

const LOGIN_RETRIES = 3;
/** Seconds before a share counts. An answer that comes meanwhile replaces the one before. */
const SHARE_SECONDS = 1;
/** Code of an ad that the player hasn't seen to its end: it's still loading, or was closed early. */
const AD_UNSEEN = -1;

/** The only access to the platform SDK, and to the remote feature switches. */
export class SDKMgr extends Listener implements ISdkContext {
  static get Ins(): SDKMgr {
    return ins(SDKMgr);
  }

  declare readonly events: Carries<SDKMgrEvents, {
    [SDKMgrEvents.LoginCB]: [data: SdkRecord];
    [SDKMgrEvents.SdkLoginFaild]: [reason?: string];
    [SDKMgrEvents.LogoutCB]: [data: SdkRecord];
    [SDKMgrEvents.PayCB]: [data: SdkRecord];
    [SDKMgrEvents.XYXCB]: [data: SdkRecord];
    [SDKMgrEvents.AdWatchDone]: [ad?: Partial<AdRecord>];
    [SDKMgrEvents.AdWatchFaild]: [ad?: Partial<AdRecord>];
    [SDKMgrEvents.GoogleAppraisalCB]: [code: number];
    [SDKMgrEvents.chatTranslation]: [answer: SdkRecord];
  }>;

  blockRechargeFromThirdSdk = false;
  /** What the platform's login adds to each order. */
  getOrderExt: SdkRecord = {};
  /** Reason for the last failed login, for screens that open later. */
  loginFault = "";
  private readonly performConfig = new Map<PerformType, unknown>();
  private _loginRetryTimes = LOGIN_RETRIES;
  /** Timer until the last share counts. */
  private _shareFailTimer = 0;
  private _sdkInitCB: (() => void) | undefined;
  private _adParams: AdRecord | undefined;
  private _sdk: BaseSDK | undefined;
  private readonly reports = new Reports(() => this.sdk);

  get sdk(): BaseSDK {
    return (this._sdk ??= sdkPorts.create(AgentConfig.Ins.clientType));
  }

  sdkInit(done: () => void): void {
    this._sdkInitCB = done;
    this.sdk.init(this);
  }

  /** Receives all answers of the SDK. Unknown methods are ignored. */
  jscb(method: string, data: SdkRecord = {}): void {
    const answers = this.answers as Record<string, ((data: SdkRecord) => void) | undefined>;
    if (Object.hasOwn(answers, method)) answers[method]!(data);
  }

  SaveOpenContextData(previousName?: string): void {
    this.sdk.cmd({ type: CmdType.SaveOpenContextData, ...roleRecord(), previousName });
  }

  translateContent(content: string): void {
    const toLang = ZoneUtils.Ins.getLanguageConfig(playerLanguage())?.ISO;
    if (AgentConfig.Ins.isInternalEnvironment()) {
      const answer = { method: "translateContentCB", result: "0", contentTranslated: `译文.....原文：${content}` };
      this.dispatchEvent(SDKMgrEvents.chatTranslation, answer);
    } else this.sdk.translateContent({ content, ...(toLang && { toLang }) });
  }

  /** Handles the back key: leaves the front view (at the login only a panel), returns to the main screen, or offers to end. */
  androidBackBtn(): void {
    // Counts as a touch, for which views that open by themselves wait.
    TouchDispatcher.Ins.touchedAt = Date.now();
    const views = UIMgr.Ins;
    const { frontView } = views;
    const fullScreen = views.getTopView(UILayerType.FullScreen);
    if (frontView && (frontView instanceof BasePanel || !views.isOpen("LoginView"))) views.goBack(frontView);
    else if (!frontView && fullScreen && fullScreen.name !== "HangUpView") sdkPorts.toIdleHub();
    else this.sdk.cmd({ type: "exitGameDialog" });
  }

  // Remote switches

  /** Returns a remote switch, or `fallback` if it's missing or false. */
  getPerformConfig<T>(type: PerformType, fallback: T): T {
    const cached = this.performConfig.get(type);
    // A login may still block purchases.
    if (type !== PerformType.BlockRecharge && cached != null) return cached as T;
    let value: unknown = AgentConfig.Ins.gameConfig[PerformType[type]];
    if (type === PerformType.BlockRecharge || type === PerformType.FrameRate) {
      value = (value as SdkRecord | undefined)?.[this.sdk.getOsCode()];
    }
    if (type === PerformType.BlockRecharge && this.blockRechargeFromThirdSdk) value = true;
    if (value == null || value === false) return fallback;
    this.performConfig.set(type, value);
    return value as T;
  }

  isModuleBlock(moduleId: number): boolean {
    return this.getListConfig(PerformType.BlockModules).includes(moduleId);
  }

  /** Returns a switch's ids. A single one, or 0 for none, may come without a list. */
  getListConfig(type: PerformType): number[] {
    return [this.getPerformConfig<number | number[]>(type, [])].flat();
  }

  /** Whether an app store is reviewing the game, which then shows less. */
  get isInReview(): boolean {
    return !!this.getPerformConfig(PerformType.isSh, 0);
  }

  /** Whether battles show developers' buttons. */
  get hasDeveloperButtons(): boolean {
    return this.getPerformConfig<number>(PerformType.OpenGM, 0) === 1 && this.getPerformConfig(PerformType.LockGM, 0) === 0;
  }

  clearCache(): void {
    this.performConfig.clear();
  }

  /** Height of the buttons that the app around a mini-game shows over the main screen. */
  get appBarHeight(): number {
    const isShown = DeviceUtils.Ins.IsXyx && this.getPerformConfig<number>(PerformType.XYXUIFit, 1) === 1;
    return isShown ? DeviceUtils.Ins.xyxBarHeight : 0;
  }

  // Ads

  /** Whether ads can be watched. */
  get hasAds(): boolean {
    return this.getPerformConfig<number>(PerformType.AdvFunction, 0) === 1;
  }

  /** Names the card that makes ads unnecessary, or "" if the player has one. */
  get adCardTip(): string {
    return this.hasAds && !sdkPorts.isAdFree() ? sdkPorts.adCardName() : "";
  }

  /** Sets what the ads of a place give. Belongs in controllers: so an ad pays even if its screen has closed or the connection was lost. */
  onAdWatched(place: AdPlace, pay: () => void): void {
    this.addListener(SDKMgrEvents.AdWatchDone, (_event, [ad]) => {
      if (ad?.ad_position !== place) return;
      if (SocketMgr.Ins.isConnecting && !UIMgr.Ins.isOpen("NetRecontentView")) pay();
      else onceReconnected(pay);
    });
  }

  watchAd(place: AdPlace): void {
    this.playAds({ ad_position: place, ad_key: ADV_FUNTION_NAME_TO_KEY[place] });
  }

  playAds(record: AdRecord): void {
    this._adParams = record;
    const isInternal = AgentConfig.Ins.isInternalEnvironment();
    const isAdFree = sdkPorts.isAdFree();
    if (isInternal && isAdFree) PopMgr.Ins.addMidMsg(i18n("尊享免广告权限"));
    if (isInternal || isAdFree) return this.dispatchEvent(SDKMgrEvents.AdWatchDone, record);
    this.nodeRecord(ReportType.RequestAds, record);
    this.sdk.playAds(record);
  }

  // Reports

  nodeRecord(id: number, data?: SdkRecord): void {
    this.reports.send(id, data);
  }

  customReportError(message: string, details: string): void {
    this.reports.sendError(message, details);
  }

  startWatchError(): void {
    this.reports.watchErrors();
  }

  clear(): void {
    this.reports.clear();
    TimeMgr.Ins.remove(this._shareFailTimer);
  }

  dispose(): void {
    this.reports.dispose();
  }

  // The SDK's answers

  private readonly answers = {
    loginCB: (data: SdkRecord) => {
      const hasFailed = data.err || (AgentConfig.Ins.clientType === CLIENT_TYPE.Android && !data.s_uid);
      if (hasFailed) this.onLoginFailed(data.errMsg);
      else this.onLoggedIn(data);
    },
    buyCB: (data: SdkRecord) => this.dispatchEvent(SDKMgrEvents.PayCB, data),
    logoutCB: (data: SdkRecord) => this.dispatchEvent(SDKMgrEvents.LogoutCB, data),
    initCB: () => {
      const done = this._sdkInitCB;
      this._sdkInitCB = undefined;
      this.reports.platformReady();
      done?.();
    },
    copyToClipBoard: ({ result }: SdkRecord) => {
      PopMgr.Ins.show(result === CMD_RESULT.Success ? i18n("复制成功") : i18n("复制失败"));
    },
    shareCB: ({ result }: SdkRecord) => {
      TimeMgr.Ins.remove(this._shareFailTimer);
      this._shareFailTimer = TimeMgr.Ins.callLater(SHARE_SECONDS, () => {
        if (result === CMD_RESULT.Success) this.dispatchEvent(SDKMgrEvents.sharePlatformSuccess);
      });
    },
    onXyxStatusCB: (data: SdkRecord) => this.dispatchEvent(SDKMgrEvents.XYXCB, data),
    Ads: ({ result, code, error, msg, data }: SdkRecord) => {
      if (result === CMD_RESULT.Success) {
        if (code === AD_UNSEEN) return PopMgr.Ins.show(i18n("广告加载中..."));
        this.nodeRecord(ReportType.PlayAdsFinish, data);
        return this.dispatchEvent(SDKMgrEvents.AdWatchDone, data);
      }
      this.nodeRecord(ReportType.RequestAdsFail, this._adParams);
      this.dispatchEvent(SDKMgrEvents.AdWatchFaild, this._adParams);
      if (code === AD_UNSEEN) PopMgr.Ins.show(i18n("看完广告，才能获得奖励哦"));
      else this.log("ad failed", code, error, msg);
    },
    BindPhone: ({ result, failCode }: SdkRecord) => {
      if (result !== CMD_RESULT.Success) return PopMgr.Ins.show(failCode === 1 ? i18n("取消绑定") : i18n("绑定失败"));
      sdkPorts.onPhoneBound();
      this.dispatchEvent(SDKMgrEvents.bindPhoneDone);
      PopMgr.Ins.show(i18n("绑定成功，即可领取奖励"));
    },
    pressBackCb: () => this.androidBackBtn(),
    firebaseCB: ({ token }: SdkRecord) => {
      if (ZoneUtils.Ins.area === ZoneType.KR) sdkPorts.pushToken(token);
    },
    GoogleAppraisalCB: ({ code }: SdkRecord) => this.dispatchEvent(SDKMgrEvents.GoogleAppraisalCB, code),
    upLoadPhoto: handleUploadAnswer,
    getCurrencyCodeCB: ({ currencyCode }: SdkRecord) => ZoneUtils.Ins.setPriceCurrencyCode(currencyCode || "USD"),
    ApplyNotificationCB: ({ result }: SdkRecord) => {
      PopMgr.Ins.show(result === CMD_RESULT.Success ? i18n("权限申请成功") : i18n("权限申请失败"));
    },
    translateContentCB: (data: SdkRecord) => this.dispatchEvent(SDKMgrEvents.chatTranslation, data),
  };

  private onLoggedIn(data: SdkRecord): void {
    this._loginRetryTimes = LOGIN_RETRIES;
    sdkPorts.onLoggedIn();
    this.dispatchEvent(SDKMgrEvents.LoginCB, data);
    const goods = ZoneUtils.Ins.getZoneInfo().referenceGoods?.[DeviceUtils.Ins.getOs()];
    if (goods) this.sdk.getCurrencyCode(goods);
  }

  /** Tries again some times, then leaves it to the player. */
  private onLoginFailed(reason?: string): void {
    if (this._loginRetryTimes > 0) {
      this._loginRetryTimes--;
      return this.sdk.login();
    }
    this._loginRetryTimes = LOGIN_RETRIES;
    this.loginFault = reason ?? "";
    sdkPorts.onLoginFailed();
    this.dispatchEvent(SDKMgrEvents.SdkLoginFaild, reason);
  }
}

startPorts.onSwitchesRequested.fill(() => SDKMgr.Ins.clearCache());
