/*
 * Checks how the zone and the language decide price text, discounts, the starting text and voice,
 * and where lines break. ZoneUtils, SettingModule, SDKMgr and AgentConfig are shared instances
 * that carry state from call to call, so tests that need both set the zone first, then the
 * language, and read the result last. Device language and launch options enter through host.use,
 * which has to run before the init or load that depends on them. A new case should set every input
 * it relies on.
 */
import { expect, test } from "vitest";
import { AgentConfig } from "@/core/agent/AgentConfig";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { ZoneType } from "@/core/utils/ZoneConfig";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { layOut } from "@/engine/text";
import { LanguageType, LanguageVoiceType } from "@/extension/language/LanguageType";
import { SettingModule, SettingModuleEventType } from "@/module/setting/SettingModule";
import { host } from "@/platform/host";

// In SEA the text depends on the reported currency and the exact price: 4.99 under THB becomes
// 179, and the string "0.99" is matched as a number would be. A price of 5 has no THB figure and
// falls back to USD, as 4.99 does under EUR. The other zones keep the number and add their own
// mark before or after it.
test.each([
  [ZoneType.SEA, LanguageType.Thai, "THB", 4.99, "THB179"],
  [ZoneType.SEA, LanguageType.Thai, "THB", "0.99", "THB35"],
  [ZoneType.SEA, LanguageType.Thai, "THB", 5, "USD5"],
  [ZoneType.SEA, LanguageType.Thai, "EUR", 4.99, "USD4.99"],
  [ZoneType.EN, LanguageType.Germany, "", 9.99, "9.99 USD"],
  [ZoneType.KR, LanguageType.Korea, "", 9.99, "₩9.99"],
  [ZoneType.GAT, LanguageType.ChineseTraditional, "", 9.99, "NTD9.99"],
  [ZoneType.JA, LanguageType.Japanese, "", 120, "120円"],
  [ZoneType.CN, LanguageType.Chinese, "", 6, "6元"],
])("%s, language %i, currency %s: %s is %s", (zone, language, currency, price, text) => {
  ZoneUtils.Ins.init(zone);
  SettingModule.Ins.language = language;
  // A currency known before leaves nothing behind.
  for (const code of ["VND", currency]) SDKMgr.Ins.jscb("getCurrencyCodeCB", { currencyCode: code });
  expect(ZoneUtils.Ins.getPriceText(price)).toBe(text);
});

// The zone picks the money, not the language: EN with Chinese text still gives USD. Small amounts
// land on price points, 6 yuan on 0.99 and 648 on 99.99, while 6480 gives a plain 997. The won
// figures agree with that: 6 yuan is 1200, and 997 × 1200 = 1196400.
test.each([
  [ZoneType.EN, LanguageType.Chinese, [0, 6, 68, 648, 6480], ["0 USD", "0.99 USD", "9.99 USD", "99.99 USD", "997 USD"]],
  [ZoneType.KR, LanguageType.Korea, [0, 6, 648, 6480], ["₩0", "₩1200", "₩120000", "₩1196400"]],
  [ZoneType.JA, LanguageType.Japanese, [6], ["160円"]],
  [ZoneType.GAT, LanguageType.ChineseTraditional, [6], ["NTD33"]],
  [ZoneType.CN, LanguageType.Chinese, [6, 648], ["6元", "648元"]],
])("in %s prices in yuan are written in the zone's money, as its goods are priced", (zone, language, prices, texts) => {
  ZoneUtils.Ins.init(zone);
  SettingModule.Ins.language = language;
  expect(prices.map((yuan) => ZoneUtils.Ins.getPriceText(ZoneUtils.Ins.fromYuan(yuan)))).toEqual(texts);
});

// The argument is the percentage still to be paid. 75 reads as 7.5 tenths in Chinese, and as 100 -
// 75 = 25 percent off in Traditional Chinese.
test("discounts are written as the language does", () => {
  const texts = [LanguageType.Chinese, LanguageType.ChineseTraditional].map((language) => {
    SettingModule.Ins.language = language;
    return ZoneUtils.Ins.getDiscount(75);
  });
  expect(texts).toEqual(["7.5折", "-25%"]);
});

test("the device's zone counts where the launch allows a choice, and an unknown one never", () => {
  ZoneUtils.Ins.saveLocalZone(ZoneType.EN);
  const started = (zone: string, zoneSelect: boolean): ZoneType => {
    host.use({ agent: { zoneSelect } });
    ZoneUtils.Ins.init(zone);
    return ZoneUtils.Ins.area;
  };
  // The calls run left to right. "toString" is a name every plain object inherits, so a careless
  // key lookup would accept it as a zone; the area has to remain KR. With zoneSelect on, the saved
  // EN wins over the KR passed in.
  expect([started("KR", false), started("toString", false), started("KR", true)]).toEqual([ZoneType.KR, ZoneType.KR, ZoneType.EN]);
});

test("a zone offers the pair of the device's language, or its first; test builds one more", () => {
  host.use({ language: "zh-HK" });
  const pairs = [ZoneType.GAT, ZoneType.KR].map((zone) => {
    ZoneUtils.Ins.area = zone;
    return ZoneUtils.Ins.loadLocaLanguageInfo();
  });
  // GAT has a pair for zh-HK, while KR has none for Chinese and gives its first.
  expect(pairs).toEqual([
    { lan: LanguageType.ChineseTraditional, voice: LanguageVoiceType.yy },
    { lan: LanguageType.Korea, voice: LanguageVoiceType.kr },
  ]);
  ZoneUtils.Ins.area = ZoneType.SEA;
  AgentConfig.Ins.AGENT_CODE = "master_sea";
  expect(ZoneUtils.Ins.getSupportLanguageList()).toHaveLength(7);
});

test.each<[ZoneType, device: string, language: LanguageType, voice: LanguageVoiceType]>([
  [ZoneType.SEA, "vi-VN", LanguageType.Vietnam, LanguageVoiceType.vi],
  [ZoneType.SEA, "zh-Hans-SG", LanguageType.Chinese, LanguageVoiceType.gy_sea],
  [ZoneType.SEA, "fr-FR", LanguageType.English, LanguageVoiceType.en],
  [ZoneType.EN, "de-AT", LanguageType.Germany, LanguageVoiceType.de],
  [ZoneType.EN, "zh-TW", LanguageType.Chinese, LanguageVoiceType.cn_en],
  [ZoneType.GAT, "zh-HK", LanguageType.ChineseTraditional, LanguageVoiceType.yy],
  [ZoneType.GAT, "en-US", LanguageType.ChineseTraditional, LanguageVoiceType.gy],
])("in %s a device that speaks %s begins with text %i and voice %i", (zone, language, ...expected) => {
  // The rest parameter gathers the last two columns into one array, ready to compare with the
  // language and voice pair.
  host.use({ language });
  ZoneUtils.Ins.area = zone;
  SettingModule.Ins.loadCacheData();
  expect([SettingModule.Ins.language, SettingModule.Ins.languageVoice]).toEqual(expected);
});

test("a language stays until a zone doesn't offer it, and only another one counts as a change", () => {
  const changes: unknown[] = [];
  const settings = SettingModule.Ins;
  ZoneUtils.Ins.area = ZoneType.SEA;
  settings.loadCacheData();
  // Listening starts after the first load, so only the assignments and the second load could add
  // entries. Thai is set twice but must be recorded once, and the callback reads the new value
  // from settings, so it has to be stored before the event goes out.
  settings.addListener(SettingModuleEventType.LanguageUpdate, () => changes.push(settings.language));
  for (const language of [LanguageType.Thai, LanguageType.Thai]) settings.language = language;
  settings.loadCacheData();
  expect([changes, settings.language]).toEqual([[LanguageType.Thai], LanguageType.Thai]);
  ZoneUtils.Ins.area = ZoneType.KR;
  settings.loadCacheData();
  expect([settings.language, settings.languageVoice]).toEqual([LanguageType.Korea, LanguageVoiceType.kr]);
});

test("Korean lines break between words", () => {
  const lines = (language: LanguageType): string[] => {
    // layOut is given no language, so the break rule set here must reach it through shared state.
    // At the same width, Chinese rules split the second word after its first syllable, while
    // Korean rules move the whole word down and drop the space at the break.
    ZoneUtils.Ins.setLabelShifter(language);
    return layOut([{ text: "강아지 영웅들", style: { size: 20 } }], { maxWidth: 110 }).runs.map((run) => run.text);
  };
  expect(lines(LanguageType.Chinese)).toEqual(["강아지 영", "웅들"]);
  expect(lines(LanguageType.Korea)).toEqual(["강아지", "영웅들"]);
});
