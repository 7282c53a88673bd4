import { LanguageType as L, LanguageVoiceType as V } from "@/extension/language/LanguageType";

export enum ZoneType {
  GAT = "GAT",
  KR = "KR",
  SEA = "SEA",
  JA = "JA",
  EN = "EN",
  CN = "CN",
}

/** A game language with the voice language that goes with it. */
export interface LanguagePair {
  readonly lan: L;
  readonly voice: V;
}

export interface ZoneInfoEntry {
  /** Folder of the zone's configuration bundle. */
  config: string;
  /** Agent code of a test build that chose this zone. */
  testAgentCode: string;
  /** Store ids, by system, of a product whose currency is used for all prices. */
  referenceGoods?: Readonly<Record<string, string>>;
}

export const ZoneInfo: Record<ZoneType, ZoneInfoEntry> = {
  GAT: { config: "trunk", testAgentCode: "master" },
  KR: { config: "kr", testAgentCode: "master_kr" },
  SEA: { config: "sea", testAgentCode: "master_sea", referenceGoods: { Android: "sea.gold.android", iOS: "sea.gold.ios" } },
  JA: { config: "ja", testAgentCode: "master_ja" },
  CN: { config: "trunk", testAgentCode: "master" },
  EN: { config: "en", testAgentCode: "master_en" },
};

const offer = (...pairs: [lan: L, voice: V][]): { lanList: readonly LanguagePair[] } => ({
  lanList: pairs.map(([lan, voice]) => ({ lan, voice })),
});

/** Offered languages by zone; the first is the zone's default. */
export const ZONE_CONFIG: Record<ZoneType, { lanList: readonly LanguagePair[] }> = {
  GAT: offer([L.ChineseTraditional, V.gy], [L.ChineseTraditional, V.yy]),
  KR: offer([L.Korea, V.kr]),
  SEA: offer(
    [L.English, V.en],
    [L.Vietnam, V.vi],
    [L.Thai, V.th],
    [L.Indonesian, V.id],
    [L.Chinese, V.gy_sea],
    [L.ChineseTraditional, V.yy_sea],
  ),
  JA: offer([L.Japanese, V.ja]),
  EN: offer(
    [L.English_EN, V.en_en],
    [L.Chinese, V.cn_en],
    [L.Germany, V.de],
    [L.Spanish, V.es],
    [L.French, V.fr],
    [L.Portugal, V.pt],
    [L.Russian, V.ru],
    [L.Türkiye, V.tr],
  ),
  CN: offer([L.Chinese, V.cn]),
};

/** Languages that have texts, with their codes for the page. All others use English. */
export const TRANSLATED: Partial<Record<L, string>> = {
  [L.Chinese]: "zh-Hans", [L.ChineseTraditional]: "zh-Hant", [L.English]: "en", [L.English_EN]: "en",
};

export interface LanguageEntry {
  name: string;
  /** The language table's file; none for Chinese, whose texts are the keys. */
  lanFile: string;
  abbr: string;
  /** Label font in the SEA zone. */
  font: string;
  /** Target code of chat translation. */
  ISO: string;
  /** Code sent to the account server. */
  fengkong: string;
  sdkLangType: string;
}

const language = (name: string, lanFile: string, ISO: string, { fengkong = ISO, sdkLangType = ISO, font = "" } = {}): LanguageEntry => ({
  name,
  lanFile,
  abbr: "",
  font,
  ISO,
  fengkong,
  sdkLangType,
});

export const Language_Config: Record<L, LanguageEntry> = {
  [L.ChineseTraditional]: language("繁體", "lang_tw", "zh_tw", { fengkong: "tw" }),
  [L.Chinese]: language("简体", "", "zh_cn", { fengkong: "cn" }),
  [L.Korea]: language("한국인", "lang_kr", "ko"),
  [L.Vietnam]: language("Tiếng Việt", "lang_vi", "vi", { sdkLangType: "vn", font: "sourcehansanscn.ttf" }),
  [L.English]: language("English", "lang_en", "en"),
  [L.Thai]: language("ภาษาไทย", "lang_th", "th", { font: "stfont_0_th.ttf" }),
  [L.Indonesian]: language("Bahasa Indonesia", "lang_id", "id", { font: "stfont_0_id.ttf" }),
  [L.Japanese]: language("日语", "lang_ja", "ja", { sdkLangType: "jp" }),
  [L.English_EN]: language("English", "lang_en", "en"),
  [L.Germany]: language("Deutsch", "lang_de", "de"),
  [L.Spanish]: language("español", "lang_es", "es"),
  [L.French]: language("Français", "lang_fr", "fr"),
  [L.Portugal]: language("Português", "lang_pt", "pt"),
  [L.Russian]: language("Русский", "lang_ru", "ru"),
  [L.Türkiye]: language("Türkçe", "lang_tr", "tr"),
};

export interface VoiceEntry {
  name: string;
  dir: string;
  bgmVolume: number;
}

const voice = (name: string, dir: string, bgmVolume = 0.6): VoiceEntry => ({ name, dir, bgmVolume });
const packaged = "resources/audio/sound/voices";

export const Language_Voice_Config: Record<V, VoiceEntry> = {
  [V.yy]: voice("粵語", `${packaged}/yueyu`),
  [V.gy]: voice("國語", `${packaged}/guoyu`),
  [V.kr]: voice("韩语", `${packaged}/kr`, 0.4),
  [V.vi]: voice("Tiếng Việt", "voices/vi"),
  [V.ja]: voice("日语", `${packaged}/ja`),
  [V.cn]: voice("普通话", ""),
  [V.en]: voice("English", "voices/enus"),
  [V.th]: voice("ภาษาไทย", "voices/th"),
  [V.id]: voice("Bahasa Indonesia", "voices/id"),
  [V.gy_sea]: voice("普通话", "voices/guoyu"),
  [V.yy_sea]: voice("粵語", "voices/yueyu"),
  [V.cn_en]: voice("普通话", "voices/guoyu_en"),
  [V.en_en]: voice("English", "voices/en_en"),
  [V.de]: voice("Deutsch", "voices/de_en"),
  [V.es]: voice("español", "voices/es_en"),
  [V.fr]: voice("Français", "voices/fr_en"),
  [V.pt]: voice("Português", "voices/pt_en"),
  [V.ru]: voice("Русский", "voices/ru_en"),
  [V.tr]: voice("Türkçe", "voices/tr_en"),
};

/** Languages by system code, in the order in which they are searched. */
export const Language_2_LanguageType_Config: Record<string, L> = {
  vi: L.Vietnam,
  th: L.Thai,
  id: L.Indonesian,
  in: L.Indonesian,
  "zh-hant-tw": L.ChineseTraditional,
  zh_hant_tw: L.ChineseTraditional,
  "zh-hant-hk": L.ChineseTraditional,
  zh_hant_hk: L.ChineseTraditional,
  "zh-hant-mo": L.ChineseTraditional,
  zh_hant_mo: L.ChineseTraditional,
  "zh-hans-tw": L.ChineseTraditional,
  zh_hans_tw: L.ChineseTraditional,
  "zh-hans-hk": L.ChineseTraditional,
  zh_hans_hk: L.ChineseTraditional,
  "yue-hant-cn": L.ChineseTraditional,
  "zh-tw": L.ChineseTraditional,
  zh_tw: L.ChineseTraditional,
  "zh-hk": L.ChineseTraditional,
  zh_hk: L.ChineseTraditional,
  hant: L.ChineseTraditional,
  "zh-hans-cn": L.Chinese,
  zh_hans_cn: L.Chinese,
  "zh-cn": L.Chinese,
  zh_cn: L.Chinese,
  hans: L.Chinese,
  zh: L.ChineseTraditional,
};

export const Language_2_LanguageType_Config_EN: Record<string, L> = {
  en: L.English_EN,
  de: L.Germany,
  es: L.Spanish,
  fr: L.French,
  pt: L.Portugal,
  ru: L.Russian,
  tr: L.Türkiye,
  zh: L.Chinese,
};

const mandarin: LanguagePair = { lan: L.ChineseTraditional, voice: V.gy };
const cantonese: LanguagePair = { lan: L.ChineseTraditional, voice: V.yy };

export const Language_Default_Config: Record<string, LanguagePair> = {
  "zh-tw": mandarin,
  zh_tw: mandarin,
  "zh-hans-tw": mandarin,
  zh_hans_tw: mandarin,
  "zh-hk": cantonese,
  zh_hk: cantonese,
  "zh-hans-hk": cantonese,
  zh_hans_hk: cantonese,
};

export const LanguageTYpe_2_LanguageShow_Config_SEA: Partial<Record<L, string>> = {
  [L.English]: "EN",
  [L.Vietnam]: "VN",
  [L.Thai]: "TH",
  [L.Indonesian]: "ID",
  [L.Chinese]: "CN",
  [L.ChineseTraditional]: "CN",
};

/** Server groups of the EN zone, by language. */
export const Language_2_PtId_Config_EN: Partial<Record<L, number>> = {
  [L.Chinese]: 0,
  [L.French]: 1,
  [L.Germany]: 2,
  [L.Russian]: 3,
  [L.Portugal]: 4,
  [L.Spanish]: 5,
  [L.Türkiye]: 6,
  [L.English_EN]: 7,
};

/** Local amounts by price point in US dollars. */
export type PriceTable = Record<string, string>;

/** Price points of the stores, in US dollars. */
export const PRICE_POINTS = "0.29 0.49 0.99 1.99 4.99 9.99 12.99 14.99 19.99 24.99 29.99 39.99 49.99 59.99 99.99".split(" ");
const prices = (local: string): PriceTable => Object.fromEntries(local.split(" ").map((amount, i) => [PRICE_POINTS[i]!, amount]));

const amounts = (text: string): readonly number[] => text.split(" ").map(Number);

/** The same price points by the player's language, outside the zones that pay in dollars. Languages without an entry pay in yuan. */
export const LOCAL_PRICE_POINTS: Partial<Record<L, readonly number[]>> = {
  [L.English]: PRICE_POINTS.map(Number),
  [L.ChineseTraditional]: amounts("10 15 33 70 170 330 430 490 670 830 990 1290 1690 1990 3300"),
  [L.Japanese]: amounts("50 80 160 320 800 1600 2000 2400 3200 4000 4800 6400 8000 9800 16000"),
  [L.Korea]: amounts("400 600 1200 2500 5900 12000 15000 18000 24000 30000 36000 48000 60000 72000 120000"),
};

const YUAN_PER_DOLLAR = 6.5;
const DOLLAR_ZONES: readonly ZoneType[] = [ZoneType.SEA, ZoneType.EN];

/** Converts a price in yuan to a region's money: to the nearest price point, and above the last one to whole dollars. */
export function priceFromYuan(yuan: number, zone: ZoneType, language: L): number {
  const localPoints = LOCAL_PRICE_POINTS[DOLLAR_ZONES.includes(zone) ? L.English : language];
  if (!yuan || !localPoints) return yuan;
  const dollars = yuan / YUAN_PER_DOLLAR;
  const highestPoint = Number(PRICE_POINTS.at(-1));
  if (dollars > highestPoint + 1) return Math.round(dollars) * Math.round(localPoints.at(-1)! / highestPoint);
  const distances = PRICE_POINTS.map((point) => Math.abs(Number(point) - dollars));
  const nearest = distances.indexOf(Math.min(...distances));
  return localPoints[nearest]!;
}

export const SEA_PRICES: Record<string, PriceTable> = {
  VND: prices("7000 13000 25000 50000 129000 249000 329000 379000 499000 649000 779000 999000 1299000 1499000 2499000"),
  MYR: prices("1.5 2.5 4.9 9.9 24.9 49.9 64.9 74.9 98.9 119.9 149.9 194.9 244.9 294.9 494.9"),
  IDR: prices("4500 8500 16000 32000 79000 159000 209000 249000 329000 399000 479000 639000 799000 959000 1599000"),
  PHP: prices("15 29 55 110 285 559 719 839 1150 1400 1700 2200 2800 3350 5650"),
  THB: prices("10 19 35 69 179 359 479 549 729 899 1100 1450 1800 2200 3600"),
  SGD: prices("0.48 0.68 1.38 2.78 6.98 14.98 17.98 21.98 28.98 34.98 44.98 55.98 68.98 85.98 145.98"),
};
