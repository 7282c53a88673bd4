import { CMD_RESULT, os2Id } from "@/core/constant/ClientEnum";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { retryPause } from "@/extension/basecore/retryPause";
import { HostState } from "@/extension/basecore/state";
import { i18n } from "@/extension/language/i18n";
import { playerLanguage } from "@/extension/language/playerLanguage";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import { host } from "@/platform/host";
import { page } from "@/platform/page";
import { handleUploadAnswer } from "../avatarUpload";
import { DeviceUtils } from "../DeviceUtils";
import { SDKMgr, SDKMgrEvents } from "../SDKMgr";
import { ZoneUtils } from "../ZoneUtils";
import { BaseSDK, type SdkCallback, type SdkRecord } from "./BaseSDK";
import { roleRecord } from "./roleRecord";

/** Seconds until the first retry. */
const RETRY_SECONDS = 3;
/** A platform starts once a page, however often the client restarts in it. */
const hasStarted = new HostState(() => false);

/** Adapter for web clients. Uses the publisher's SDK object, if the page has one. */
export class H5Sdk extends BaseSDK {
  private readonly _platform = host.now.platformSdk;

  protected override connect(failures = 0): void {
    const { _platform } = this;
    if (!_platform) return this.ready();
    _platform.callJS = (name, args) => this.callJS(name, args);
    if (hasStarted.value) return this.ready();
    _platform.init({ language: playerLanguage() }, (answer) => {
      if (answer.code === 1) {
        hasStarted.value = true;
        return this.ready();
      }
      this.log("the platform is not ready", answer.code);
      TimeMgr.Ins.callLater(retryPause(failures + 1, RETRY_SECONDS), () => this.connect(failures + 1));
    });
  }

  override login(): void {
    const { _platform } = this;
    if (!_platform) return this.answer("loginCB", { err: 1, errMsg: i18n("当前页面无法登录平台账号") });
    _platform.login((answer) => this.onLogin(answer));
  }

  private onLogin(answer: SdkRecord): void {
    const { err, errMsg, cch_id, app_id, openid, token, sdkUserName, wqgid, access_token, ext } = answer;
    this.answer("loginCB", { err, errMsg, cch_id, app_id, s_uid: openid, verify_token: token, sdkUserName, wqgid, access_token, ext });
    // The answer may bring another account, which forgets those of the one before.
    SDKMgr.Ins.blockRechargeFromThirdSdk = !!answer.isBlockRecharge;
    SDKMgr.Ins.getOrderExt = answer.getOrderExt ?? {};
  }

  override loginOut(): void {
    this._platform?.loginOut?.();
  }

  override switchAccount(): void {
    this._platform?.goSwitchUser((answer) => {
      // None if the player has kept the account.
      if (answer?.openid) this.onLogin(answer);
    });
  }

  override purchase(text: string): void {
    const order = JSON.parse(text) as SdkRecord;
    const onAnswer = (answer: SdkRecord): void => this.answer("buyCB", { orderID: order.orderID, ...answer });
    if (this._platform) this._platform.purchase(order, onAnswer);
    else onAnswer({ result: CMD_RESULT.Fail });
  }

  override gameReport(report: SdkRecord): void {
    this._platform?.gameReport(report, () => {});
  }

  override share(data: SdkRecord): void {
    this._platform?.share(data, (answer) => this.answer("shareCB", answer));
  }

  override copyToClipBoard(text: string, callback?: (done: boolean) => void): void {
    const done = page.now.copy(text);
    if (callback) callback(done);
    else this.answer("copyToClipBoard", { result: done ? CMD_RESULT.Success : CMD_RESULT.Fail });
  }

  override cmd(record: SdkRecord & { type: string }, callback?: SdkCallback): void {
    if (record.type === "exitGameDialog") return this.askToLeave();
    this._platform?.cmd(record, (answer) => callback?.(answer));
  }

  /** A page has no platform that asks, so the game does. */
  private askToLeave(): void {
    const tips = { tipStr: i18n("确定要离开游戏吗？"), comfirmCB: () => this.exitGame() };
    UIMgr.Ins.open("MaintainedTipsDialogView", UILayerType.View, tips);
  }

  override restart(): void {
    page.now.reload();
  }

  override exitGame(): void {
    page.now.end();
  }

  override getOsCode(): number {
    return os2Id[DeviceUtils.Ins.getOs()] ?? 0;
  }

  override callJS(name: string, args: SdkRecord[]): void {
    const [record] = args;
    if (record?.type !== "Ads") return super.callJS(name, args);
    const { result, code = 0, error = 0, msg = "", data } = record;
    if (result === CMD_RESULT.Success) SDKMgr.Ins.dispatchEvent(SDKMgrEvents.AdWatchDone, data);
    else PopMgr.Ins.show(code === -1 ? i18n("看完广告，才能获得奖励哦") : i18n("拉起广告失败:") + [code, error, msg].join());
  }

  override openURL(address: string): boolean {
    return page.now.open(address);
  }

  override loadAds(): void {
    SDKMgr.Ins.dispatchEvent(SDKMgrEvents.AdLoadDone);
  }

  override playAds(data: SdkRecord): void {
    if (this._platform) return this._platform.loadAd({ data, info: roleRecord() }, (answer) => this.answer("Ads", { data, ...answer }));
    PopMgr.Ins.show(i18n("暂无广告"));
    this.answer("Ads", { result: CMD_RESULT.Fail });
  }

  override upLoadPhoto(): void {
    this._platform?.upLoadPhoto(handleUploadAnswer);
  }

  /** Prices on the web are in US dollars. */
  override getCurrencyCode(): void {
    ZoneUtils.Ins.setPriceCurrencyCode("USD");
  }

  override translateContent(request: SdkRecord): void {
    this._platform?.translateContent(request, (answer) => this.answer("translateContentCB", answer));
  }
}
