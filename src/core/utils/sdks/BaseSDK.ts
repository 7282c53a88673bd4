import type { LanguageType } from "@/extension/language/LanguageType";
import { BaseLog } from "@/extension/log/BaseLog";
import type { SdkCallback, SdkRecord } from "@/platform/host";

export type { SdkCallback, SdkRecord };

/** Where an adapter sends the SDK's answers. */
export interface ISdkContext {
  jscb(method: string, data?: SdkRecord): void;
}

/** Adapter for hosts without a platform SDK. Only the start-up does something. */
export class BaseSDK extends BaseLog {
  protected _context: ISdkContext | undefined;

  init(context: ISdkContext): void {
    this._context = context;
    this.connect();
  }

  login(): void {}
  loginOut(): void {}
  switchAccount(): void {}
  /** The platform answers with "buyCB". */
  purchase(_order: string): void {
    this.answer("buyCB", { result: "fail" });
  }
  gameReport(_report: SdkRecord): void {}
  share(_data: SdkRecord): void {}
  copyToClipBoard(_text: string, callback?: (done: boolean) => void): void {
    callback?.(false);
  }
  addShortcut(): void {}
  cmd(_record: SdkRecord & { type: string }, _callback?: SdkCallback): void {}
  restart(): void {}
  exitGame(): void {}
  getOsCode(): number {
    return 0;
  }
  /** Called by the page or app around the game. */
  callJS(name: string, [record]: SdkRecord[]): void {
    this.answer(name, record);
  }
  /** Returns false if the browser refuses. */
  openURL(_address: string, _openType?: "sdk" | "system" | "", _params?: SdkRecord): boolean {
    return false;
  }
  loadAds(): void {}
  playAds(_record: SdkRecord): void {}
  upLoadPhoto(_options?: SdkRecord): void {}
  getCurrencyCode(_productId: string): void {}
  translateContent(_request: { content: string; toLang?: string; fromLang?: string }): void {}
  fullBanner(): void {}
  switchSDKLang(_language: LanguageType, _sdkLangType: string): void {}
  showTool(_options: SdkRecord): void {}
  onHide(): void {}
  onShow(): void {}

  /** Starts the platform's SDK; `ready` must follow. */
  protected connect(): void {
    this.ready();
  }

  protected ready(): void {
    this.answer("initCB", { method: "initCB" });
  }

  protected answer(method: string, record?: SdkRecord): void {
    this._context?.jscb(method, record);
  }
}
