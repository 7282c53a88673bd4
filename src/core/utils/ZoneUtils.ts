import { useWordRule, WordRule } from "@/engine/text";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { ins } from "@/extension/basecore/state";
import { i18n } from "@/extension/language/i18n";
import { LanguageType, LanguageVoiceType } from "@/extension/language/LanguageType";
import { playerLanguage, regionFont } from "@/extension/language/playerLanguage";
import { host } from "@/platform/host";
import { AgentConfig } from "../agent/AgentConfig";
import { UserCacheMgr } from "../userCache/UserCacheMgr";
import {
  Language_Config, Language_Default_Config, Language_Voice_Config, type LanguageEntry, type LanguagePair, priceFromYuan, type PriceTable,
  SEA_PRICES, type VoiceEntry, ZONE_CONFIG, ZoneInfo, type ZoneInfoEntry, ZoneType,
} from "./ZoneConfig";

const CACHE_KEY = "ZoneCacheVo";

/** The zone chosen on the device. */
@RefClass
export class ZoneCacheVo {
  localZone = "";
}

/** The region that the client runs in, with its languages and prices. */
export class ZoneUtils {
  static get Ins(): ZoneUtils {
    return ins(ZoneUtils);
  }

  private _area = ZoneType.GAT;
  private _cache = new ZoneCacheVo();
  private _currencyMap: PriceTable = {};
  private _price_currency_code = "";

  /** Sets the zone. An unknown one is ignored. */
  init(zone: string): void {
    this._cache = UserCacheMgr.Ins.getGlobalData<ZoneCacheVo>(CACHE_KEY) ?? new ZoneCacheVo();
    const chosen = (host.now.agent?.zoneSelect && this._cache.localZone) || zone;
    if (Object.hasOwn(ZoneType, chosen)) this._area = chosen as ZoneType;
  }

  get area(): ZoneType {
    return this._area;
  }

  set area(zone: ZoneType) {
    this._area = zone;
  }

  getZoneInfo(): ZoneInfoEntry {
    return ZoneInfo[this._area];
  }

  getSupportLanguageList(): readonly LanguagePair[] {
    const { lanList } = ZONE_CONFIG[this._area];
    if (!AgentConfig.Ins.isInternalEnvironment()) return lanList;
    return [...lanList, { lan: LanguageType.Chinese, voice: LanguageVoiceType.yy }];
  }

  getLanguageConfig(language: LanguageType): LanguageEntry {
    return Language_Config[language];
  }

  /** The player's language, as the servers name it. */
  get languageForServers(): string {
    return this.getLanguageConfig(playerLanguage()).fengkong;
  }

  getLanguageVoiceConfig(voice: LanguageVoiceType): VoiceEntry {
    return Language_Voice_Config[voice];
  }

  /** The zone's pair for the device's language, or its first. */
  loadLocaLanguageInfo(): LanguagePair {
    const { lanList } = ZONE_CONFIG[this._area];
    const wanted = Language_Default_Config[host.now.language?.toLowerCase() ?? ""];
    return lanList.find(({ lan, voice }) => lan === wanted?.lan && voice === wanted.voice) ?? lanList[0]!;
  }

  saveLocalZone(zone: string): void {
    this._cache.localZone = zone;
    UserCacheMgr.Ins.saveGlobalData(CACHE_KEY, this._cache);
  }

  /** Sets the currency of prices. Those without local prices use US dollars. */
  setPriceCurrencyCode(code: string): void {
    this._price_currency_code = code;
    this.setCurrencyMap(SEA_PRICES[code] ?? {});
  }

  setCurrencyMap(prices: PriceTable): void {
    this._currencyMap = prices;
  }

  getPriceText(price: number | string): string {
    return this.getPriceTextByString(price);
  }

  /** Converts a price in yuan to the player's money. Sums would lose their order. */
  fromYuan(yuan: number): number {
    return priceFromYuan(yuan, this._area, playerLanguage());
  }

  getPriceTextByString(price: number | string): string {
    if (this._area === ZoneType.SEA) {
      const local = this._currencyMap[String(Number(price))];
      return local ? this._price_currency_code + local : `USD${price}`;
    }
    if (this._area === ZoneType.EN) return `${price} USD`;
    switch (playerLanguage()) {
      case LanguageType.English:
        return `USD${price}`;
      case LanguageType.Japanese:
        return `${price}円`;
      case LanguageType.ChineseTraditional:
        return `NTD${price}`;
      case LanguageType.Korea:
        return `₩${price}`;
      default:
        return `${price}元`;
    }
  }

  /** `value`: the percentage of the full price that is paid. */
  getDiscount(value: number): string {
    return playerLanguage() === LanguageType.Chinese ? value / 10 + i18n("折") : `-${100 - value}%`;
  }

  currencyConversion(price: number): { price: number; IAPSuffix: string } {
    return { price, IAPSuffix: "NTD" };
  }

  /** Sets the language's rule for line breaks in labels. */
  setLabelShifter(language: LanguageType): void {
    useWordRule(language === LanguageType.Korea ? WordRule.Korean : WordRule.Common);
  }

  getPtIdBySid_EN(serverId: number | string): number {
    return Math.floor(Number(serverId) / 10000);
  }
}

regionFont.fill(() => (ZoneUtils.Ins.area === ZoneType.SEA ? ZoneUtils.Ins.getLanguageConfig(playerLanguage()).font : ""));
