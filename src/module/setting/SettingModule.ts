import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { AgentMgr, agentPorts } from "@/core/agent/AgentMgr";
import { PerformType } from "@/core/constant/ClientEnum";
import { CmdType, SDKMgr, SDKMgrEvents } from "@/core/utils/SDKMgr";
import { Language_2_LanguageType_Config, Language_2_LanguageType_Config_EN, type LanguagePair, ZoneType } from "@/core/utils/ZoneConfig";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { AudioEventType } from "@/extension/audio/AudioEventType";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { ins } from "@/extension/basecore/state";
import type { Carries } from "@/extension/eventListener/Listener";
import { type LanguageType, type LanguageVoiceType } from "@/extension/language/LanguageType";
import { playerLanguage } from "@/extension/language/playerLanguage";
import { App } from "@/platform/app";
import { host } from "@/platform/host";

export enum SettingModuleEventType {
  LanguageUpdate,
  PowerSaveIdleTimeUpdate,
}

/** Device settings, shared by all accounts. */
@RefClass
export class SettingCacheVo {
  language = -1;
  languageVoice = -1;
  bgmEnable = true;
  soundEnable = true;
  shakeEnable = true;
  /** Local accounts, the last used first. */
  accounts: string[] = [];
  hasEnterGame = false;
  /** Accounts that have answered the request for a rating. */
  showGoogleAppraisalUUIDs: string[] = [];
  /** Minutes without a touch until the power-saving cover; 0 for never. */
  powerSaveIdleTime = 10;
}

/** Languages by device code, for regions that choose by it. */
const DEVICE_LANGUAGES: Partial<Record<ZoneType, Record<string, LanguageType>>> = {
  [ZoneType.SEA]: Language_2_LanguageType_Config,
  [ZoneType.EN]: Language_2_LanguageType_Config_EN,
};
const CACHE_KEY = "SettingCacheVo";
const readCache = (): SettingCacheVo => UserCacheMgr.Ins.getGlobalData<SettingCacheVo>(CACHE_KEY) ?? new SettingCacheVo();

@RefClass
@MVCRegister
export class SettingModule extends BaseModule {
  static get Ins(): SettingModule {
    return ins(SettingModule);
  }

  declare readonly events: Carries<SettingModuleEventType>;

  /** Volumes, set at every start from the voice language. */
  bgmVolume = 0.6;
  voiceVolume = 1;
  soundVolume = 0.8;
  private readonly cache = readCache();

  /** Sets the languages once the region is known. The player's own are kept if the region offers them. */
  loadCacheData(): void {
    const { language, languageVoice } = this.cache;
    const offeredPair = ZoneUtils.Ins.getSupportLanguageList().find(({ lan }) => lan === language);
    if (!offeredPair || languageVoice < 0) {
      const { lan, voice } = offeredPair ?? (language < 0 ? this.defaultLanguages() : ZoneUtils.Ins.loadLocaLanguageInfo());
      this.cache.language = lan;
      this.cache.languageVoice = voice;
    }
    this.dispatchEvent(SettingModuleEventType.PowerSaveIdleTimeUpdate);
  }

  get language(): LanguageType {
    if (this.cache.language < 0) this.loadCacheData();
    return this.cache.language;
  }

  set language(value: LanguageType) {
    if (value === this.language) return;
    this.save({ language: value });
    SDKMgr.Ins.sdk.switchSDKLang(value, this.languageSdkLangType);
    this.dispatchEvent(SettingModuleEventType.LanguageUpdate);
  }

  get languageVoice(): LanguageVoiceType {
    if (this.cache.languageVoice < 0) this.loadCacheData();
    return this.cache.languageVoice;
  }

  set languageVoice(value: LanguageVoiceType) {
    if (value === this.languageVoice) return;
    this.save({ languageVoice: value });
    this.dispatchEvent(SettingModuleEventType.LanguageUpdate);
  }

  /** The device's code; only Chinese and Cantonese keep the country. */
  get languageCode(): string {
    const code = host.now.language?.toLowerCase() ?? "";
    return /^(zh|yue-)/.test(code) ? code : code.slice(0, 2);
  }

  get languageSdkLangType(): string {
    return ZoneUtils.Ins.getLanguageConfig(this.language)?.sdkLangType ?? "en";
  }

  get languageFengkongFlag(): string {
    return ZoneUtils.Ins.languageForServers;
  }

  get bgmEnable(): boolean {
    return this.cache.bgmEnable;
  }

  set bgmEnable(value: boolean) {
    this.save({ bgmEnable: value });
    AudioMgr.Ins.bgmEnabled = value;
  }

  get soundEnable(): boolean {
    return this.cache.soundEnable;
  }

  set soundEnable(value: boolean) {
    this.save({ soundEnable: value });
    AudioMgr.Ins.soundEnabled = value;
  }

  get shakeEnable(): boolean {
    return this.cache.shakeEnable;
  }

  set shakeEnable(value: boolean) {
    this.save({ shakeEnable: value });
  }

  get powerSaveIdleTime(): number {
    return this.cache.powerSaveIdleTime;
  }

  set powerSaveIdleTime(value: number) {
    this.save({ powerSaveIdleTime: value });
    this.dispatchEvent(SettingModuleEventType.PowerSaveIdleTimeUpdate);
  }

  /** This tab's, then those that others have added since the start. A change of language loads the page anew with the first one. */
  get accounts(): string[] {
    return [...new Set([...this.cache.accounts, ...readCache().accounts])];
  }

  addAccountRecord(account: string): void {
    this.save({ accounts: [...new Set([account, ...this.accounts])] });
  }

  forgetAccount(account: string): void {
    this.save({ accounts: this.accounts.filter((other) => other !== account) });
  }

  get hasEnterGame(): boolean {
    return this.cache.hasEnterGame;
  }

  override onEnterGame(): void {
    AudioMgr.Ins.addListener(AudioEventType.VibrateShort, this._vibrateShort, this);
    SDKMgr.Ins.addListener(SDKMgrEvents.GoogleAppraisalCB, this.onGoogleAppraisalCB, this);
    this.doEnterGameRecord();
  }

  doEnterGameRecord(): void {
    if (!this.hasEnterGame) this.save({ hasEnterGame: true });
  }

  get isGoogleAppraisal(): boolean {
    return this.cache.showGoogleAppraisalUUIDs.includes(AgentMgr.Ins.account);
  }

  /** Asks for a rating in the store, until the account has answered. */
  goGoogleAppraisalDone(): void {
    if (SDKMgr.Ins.getPerformConfig<number>(PerformType.GoogleAppraisal, 1) !== 1 || this.isGoogleAppraisal) return;
    SDKMgr.Ins.sdk.cmd({
      type: CmdType.GoogleAppraisal,
      data: { limitRate: "4", title: "", message: "", cancelTitle: "", confirmTitle: "" },
    });
  }

  onGoogleAppraisalCB(_event: number, [code]: [number?]): void {
    if (code != null) this.markGoogleAppraisalDone();
  }

  markGoogleAppraisalDone(): void {
    if (this.isGoogleAppraisal) return;
    this.save({ showGoogleAppraisalUUIDs: [...this.cache.showGoogleAppraisalUUIDs, AgentMgr.Ins.account] });
  }

  private _vibrateShort(): void {
    if (this.shakeEnable) App.Ins.vibrate();
  }

  private save(values: Partial<SettingCacheVo>): void {
    Object.assign(this.cache, { accounts: this.accounts }, values);
    UserCacheMgr.Ins.saveGlobalData(CACHE_KEY, this.cache);
  }

  /** The device's languages where the region offers several, else the region's first. */
  private defaultLanguages(): LanguagePair {
    const { languageCode } = this;
    const languages = DEVICE_LANGUAGES[ZoneUtils.Ins.area] ?? {};
    const similarCode = Object.keys(languages).find((code) => languageCode.includes(code)) ?? "";
    const language = languages[languageCode] ?? languages[similarCode];
    return ZoneUtils.Ins.getSupportLanguageList().find(({ lan }) => lan === language) ?? ZoneUtils.Ins.loadLocaLanguageInfo();
  }
}

playerLanguage.fill(() => SettingModule.Ins.language);
agentPorts.addAccountRecord.fill((account) => SettingModule.Ins.addAccountRecord(account));
agentPorts.lastAccount.fill(() => SettingModule.Ins.accounts[0] ?? "");
