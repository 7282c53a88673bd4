import { AgentConfig } from "@/core/agent/AgentConfig";
import { PerformType } from "@/core/constant/ClientEnum";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import type { EventArgs } from "@/extension/eventListener/Listener";
import type { LanguageType } from "@/extension/language/LanguageType";
import { NativeCaller, NativeCallerEventType } from "@/extension/native/NativeCaller";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { page } from "@/platform/page";
import { shell } from "@/platform/shell";
import { SDKMgr } from "../SDKMgr";
import { BaseSDK, type SdkCallback, type SdkRecord } from "./BaseSDK";
import { roleRecord } from "./roleRecord";

const RESTART_SECONDS = 0.2;
/** One code for all devices, whatever their system. */
const OS_CODE = 5;

/** Adapter for native clients. Exchanges JSON records with the app, each with a `method`. */
export class NativeSdk extends BaseSDK {
  protected override connect(): void {
    NativeCaller.Ins.addListener(NativeCallerEventType.Received, (_event, [answer]) => this.answer(answer.method, answer), this);
    if (shell.now) this.send("init");
    else this.ready();
  }

  override login(): void {
    const isLoginInfoCache = SDKMgr.Ins.getPerformConfig<unknown>(PerformType.isLoginInfoCache, 1);
    const isUseSyncPause = SDKMgr.Ins.getPerformConfig<unknown>(PerformType.isUseSyncPause, 0);
    this.send("goLogin", { params: { isLoginInfoCache, isUseSyncPause } });
  }

  override loginOut(): void {
    this.send("loginOut");
  }

  override switchAccount(): void {
    this.send("switchAccount");
  }

  /** The order is JSON that already has its method. */
  override purchase(order: string): void {
    NativeCaller.Ins.call(order);
  }

  override gameReport(data: SdkRecord): void {
    this.send("gameReport", { data });
  }

  override share(data: SdkRecord): void {
    this.send("share", { data });
  }

  override copyToClipBoard(text: string, callback?: (done: boolean) => void): void {
    const isAnswer = ({ method }: SdkRecord): boolean => method === "copyToClipBoard";
    if (callback) this.awaitAnswer(isAnswer, ({ result }) => callback(result === "success"));
    this.send("copyToClipBoard", { text });
  }

  override cmd(record: SdkRecord & { type: string }, callback?: SdkCallback): void {
    const isAnswer = ({ method, type }: SdkRecord): boolean => method === "cmdCB" && type === record.type;
    if (callback) this.awaitAnswer(isAnswer, callback);
    this.send("cmd", record);
  }

  override restart(): void {
    AudioMgr.Ins.soundEnabled = false;
    AudioMgr.Ins.bgmEnabled = false;
    AudioMgr.Ins.stopAll();
    TimeMgr.Ins.callLater(RESTART_SECONDS, () => page.now.reload());
  }

  override exitGame(): void {
    this.send("exitGame");
  }

  override getOsCode(): number {
    return OS_CODE;
  }

  override openURL(url: string, openType: "sdk" | "system" | "" = "", params: SdkRecord = {}): boolean {
    this.send("openURL", { url, openType, params });
    return true;
  }

  override playAds(data: SdkRecord): void {
    this.send("loadAd", { params: { data, ...roleRecord(), agentCode: AgentConfig.Ins.AGENT_CODE } });
  }

  override upLoadPhoto({ imageType = "1", sourceType = "0" }: SdkRecord = {}): void {
    this.send("upLoadPhoto", { imageType, sourceType });
  }

  override getCurrencyCode(productId: string): void {
    this.send("getCurrencyCode", { productId });
  }

  override translateContent({ content, toLang, fromLang }: SdkRecord): void {
    this.send("translateContent", { content, toLang, fromLang });
  }

  override fullBanner(): void {
    this.send("fullBanner");
  }

  override switchSDKLang(lang: LanguageType, sdkLangType: string): void {
    this.log("switchSDKLang", lang, sdkLangType);
    this.send("switchSDKLang", { lang, sdkLangType });
  }

  override showTool({ openFlag = "0" }: SdkRecord = {}): void {
    this.send("showTool", { openFlag });
  }

  override onHide(): void {
    this.send("onHide");
  }

  override onShow(): void {
    this.send("onShow");
  }

  /** Sends a record without its undefined fields. */
  private send(method: string, record: SdkRecord = {}): void {
    NativeCaller.Ins.call(JSON.stringify({ ...record, method }));
  }

  /** Calls back with the next answer that fits. */
  private awaitAnswer(isExpected: (answer: SdkRecord) => boolean, callback: SdkCallback): void {
    const onAnswer = (_event: number, [answer]: EventArgs): void => {
      if (!isExpected(answer)) return;
      NativeCaller.Ins.removeListener(NativeCallerEventType.Received, onAnswer, this);
      callback(answer);
    };
    NativeCaller.Ins.addListener(NativeCallerEventType.Received, onAnswer, this);
  }
}
