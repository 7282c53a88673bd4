import { expect, test } from "vitest";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { MathLabel } from "@/extension/game/MathLabel";
import { LanguageType } from "@/extension/language/LanguageType";
import { playerLanguage } from "@/extension/language/playerLanguage";
import { characters } from "../../art/letters";
import { readTranslations } from "../../tools/tables/texts";
import { show, step } from "../support/scene";

test.each([
  [99999, "99999", "99999"],
  [150000, "150K", "15万"],
  [1e8, "100M", "1亿"],
  [123456789, "123.4M", "1.234亿"],
  [2e19, "20MT", "2000万兆"],
  [3e20, "300MT", "3亿兆"],
  [5e22, "50BT", "500亿兆"],
])("%d is %s in the west and %s in China", (value, western, chinese) => {
  ZoneUtils.Ins.init("EN");
  expect(NumberFormatUtils.formatNumStyle1(value)).toBe(western);
  ZoneUtils.Ins.init("CN");
  expect(NumberFormatUtils.formatNumStyle1(value)).toBe(chinese);
});

test.each([["CN", LanguageType.English], ["KR", LanguageType.Korea], ["JA", LanguageType.Japanese]])(
  "whoever reads English in %s reads no 万", (zone, language) => {
  ZoneUtils.Ins.init(zone);
  const undo = playerLanguage.fill(() => language);
  const text = NumberFormatUtils.formatNumStyle1(150000);
  undo();
  expect(text).toBe("150K");
});

test("the number pictures have the units of traditional Chinese, too", () => {
  const translate = readTranslations();
  const units = ["万", "亿", "兆"].map((unit) => translate(unit)!.tw);
  expect(units).toEqual(["萬", "億", "兆"]);
  expect(units.filter((unit) => !characters.includes(unit))).toEqual([]);
});

test("a number label gets its parts, with 兆 as the last unit", () => {
  const label = { prefix: "", suffix: "", value: 0 };
  NumberFormatUtils.formatNumStyleToMathValue(3e17, label, "x");
  expect(label).toEqual({ prefix: "x", suffix: "兆", value: 300000 });
  NumberFormatUtils.formatNumStyleToMathValue(50, label);
  expect(label).toEqual({ prefix: "", suffix: "", value: 50 });
});

test("a number that runs on into another unit never shows the old one with it", () => {
  const label = show({ MathLabel: {} }).getComponent(MathLabel)!;
  NumberFormatUtils.formatNumStyleToMathValue(99999, label);
  step(1);
  NumberFormatUtils.formatNumStyleToMathValue(250000, label);
  expect(label.string).toBe("25万");
  NumberFormatUtils.formatNumStyleToMathValue(350000, label);
  step(0.1);
  expect(Number.parseFloat(label.string)).toBeGreaterThan(25);
  step(1);
  expect(label.string).toBe("35万");
});

test.each([
  [0, "零"],
  [7, "七"],
  [10, "十"],
  [23, "二十三"],
  [105, "一百零五"],
  [110, "一百一十"],
  [1010, "一千零一十"],
  [20304, "二万零三百零四"],
  [100000000, "一亿"],
])("%d is %s", (value, text) => expect(NumberFormatUtils.formatToCNNum(value)).toBe(text));
