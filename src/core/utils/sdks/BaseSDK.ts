import type { LanguageType } from "@/extension/language/LanguageType";
import { BaseLog } from "@/extension/log/BaseLog";

/** A record of the platform SDK, as it comes or goes. */
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export type SdkRecord = Record<string, any>;
export type SdkCallback = (answer: SdkRecord) => void;

/** Where an adapter sends the SDK's answers. */
export interface ISdkContext {
  jscb(method: string, data?: SdkRecord): void;
}

/** A host without a platform SDK: start-up goes on, the rest does nothing. */
export class BaseSDK extends BaseLog {
  protected _context: ISdkContext | undefined;

  init(context: ISdkContext): void {
    this._context = context;
    if (this.constructor === BaseSDK) context.jscb("initCB", { method: "initCB" });
  }

  login(): void {}
  loginOut(): void {}
  switchAccount(): void {}
  purchase(_order: string, _callback?: SdkCallback): void {}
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
  callJS(_name: string, _args: SdkRecord[]): void {}
  openURL(_address: string, _openType?: "sdk" | "system" | "", _params?: SdkRecord): void {}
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
}
