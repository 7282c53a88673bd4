import { LanguageType } from "../language/LanguageType";
import { playerLanguage } from "../language/playerLanguage";

const DIGITS = "零一二三四五六七八九";
const PLACES = ["", "十", "百", "千"];
const MYRIADS = ["", "万", "亿", "兆"];
const CHINESE: readonly LanguageType[] = [LanguageType.Chinese, LanguageType.ChineseTraditional];

/** A whole number in Chinese numerals: 二十三, 一百零五. */
export function chineseNumerals(value: number): string {
  if (!value) return DIGITS[0]!;
  const digits = [...String(Math.floor(Math.abs(value)))].map(Number);
  let text = "";
  digits.forEach((digit, i) => {
    const place = digits.length - 1 - i;
    if (digit) text += DIGITS[digit]! + PLACES[place % 4]!;
    else if (!text.endsWith(DIGITS[0]!)) text += DIGITS[0];
    // Every four digits are followed by their unit, unless they are all 0.
    if (place % 4 || !place) return;
    text = text.replace(/零$/, "");
    const lastFour = digits.slice(Math.max(i - 3, 0), i + 1);
    if (lastFour.some((lastDigit) => lastDigit > 0)) text += MYRIADS[place / 4];
  });
  return text.replace(/零$/, "").replace(/^一十/, "十");
}

export const MathUtils = {
  /** Whether a bit of a whole number is set; 0 is the lowest. */
  checkBit: (value: number, bit: number): boolean => Math.floor(value / 2 ** bit) % 2 === 1,

  /** Formats a whole number for labels, in Chinese numerals if the player's language is Chinese. */
  formatNumToCharacter: (value: number): string => (CHINESE.includes(playerLanguage()) ? chineseNumerals(value) : String(value)),

  /** Returns a random whole number from `lower` to `upper`, both included. */
  getRandomInt: (lower: number, upper: number): number => lower + Math.floor(Math.random() * (upper - lower + 1)),
};
