import { i18n } from "@/extension/language/i18n";
import { LanguageType } from "@/extension/language/LanguageType";
import { playerLanguage } from "@/extension/language/playerLanguage";
import { chineseNumerals } from "@/extension/utils/MathUtils";
import { Mathf } from "@/extension/utils/Mathf";
import { ZoneType } from "./ZoneConfig";
import { ZoneUtils } from "./ZoneUtils";

/** Suffixes, each with the number from which it's used. */
type Units = readonly (readonly [unit: number, suffix: string])[];

const WESTERN: Units = [[1e3, "K"], [1e6, "M"], [1e9, "B"], [1e12, "T"], [1e15, "KT"], [1e18, "MT"], [1e21, "BT"]];
const CHINESE: Units = [[1e4, "万"], [1e8, "亿"], [1e12, "兆"], [1e16, "万兆"], [1e20, "亿兆"]];
/** Languages with texts of their own that count in ten thousands. */
const EASTERN = [LanguageType.Chinese, LanguageType.ChineseTraditional];
/** Smaller numbers are written in full. */
const SHORTENED_FROM = 1e5;

/** A label with separate fields for the number and the text around it. */
export interface NumberLabel {
  prefix: string;
  suffix: string;
  value: number;
  /** The number shown while it counts up to `value`. */
  tempValue?: number;
}

/** Cuts a number after four digits. It's never rounded up, so that it doesn't show more than there is. */
const cutToFourDigits = (value: number): number => Mathf.limitFloor(value, Math.max(4 - String(Math.floor(value)).length, 0));

/** Splits a number into value and unit, as the region and language write it. */
function shorten(value: number, { shortenedFrom = SHORTENED_FROM, largestUnit = Infinity } = {}): { value: number; suffix: string } {
  if (!(value >= shortenedFrom)) return { value, suffix: "" };
  const isWestern = [ZoneType.SEA, ZoneType.EN].includes(ZoneUtils.Ins.area) || !EASTERN.includes(playerLanguage());
  const units = isWestern ? WESTERN : CHINESE;
  const [unit, suffix] = units.findLast(([size]) => size <= largestUnit && size <= value)!;
  return { value: cutToFourDigits(value / unit), suffix: isWestern ? suffix : i18n(suffix) };
}

/** Formats large numbers as short texts, as the player's region and language write them. */
export const NumberFormatUtils = {
  formatNumStyle1(value = 0, prefix = ""): string {
    const short = shorten(value);
    return `${prefix}${short.value}${short.suffix}`;
  },

  /** For places with room for little more than three digits. */
  formatRoughly(value: number): string {
    const short = shorten(value, { shortenedFrom: 1e4 });
    return short.suffix ? `${Number(short.value.toPrecision(3))}${short.suffix}` : String(value);
  },

  formatNumStyleToMathValue(value: number, target: NumberLabel | null | undefined, prefix = ""): void {
    if (!target) return;
    const short = shorten(value, { largestUnit: 1e12 });
    // An old number must not appear with a new unit.
    if (target.tempValue && short.suffix !== target.suffix) target.tempValue = short.value;
    Object.assign(target, { prefix, ...short });
  },

  formatToCNNum: chineseNumerals,
};

/** Returns the text for a player's power. */
export const powerText = (fightCap?: number): string => i18n("战力：") + NumberFormatUtils.formatNumStyle1(fightCap);
