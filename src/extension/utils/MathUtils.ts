import { LanguageType } from "../language/LanguageType";
import { playerLanguage } from "../language/playerLanguage";

const DIGITS = "零一二三四五六七八九";
const UNITS = ["", "十", "百", "千"];
const READ_BY: readonly LanguageType[] = [LanguageType.Chinese, LanguageType.ChineseTraditional];

export const MathUtils = {
  /** Whether a bit of a whole number is set; 0 is the lowest. */
  checkBit: (value: number, bit: number): boolean => Math.floor(value / 2 ** bit) % 2 === 1,

  /** A whole number below 10000 for labels: in Chinese numerals for who reads them. */
  formatNumToCharacter(value: number): string {
    if (!READ_BY.includes(playerLanguage())) return String(value);
    if (!value) return DIGITS[0]!;
    const digits = [...String(value)].map(Number);
    const text = digits.map((digit, i) => DIGITS[digit]! + (digit ? UNITS[digits.length - 1 - i]! : "")).join("");
    return text.replace(/零+/g, "零").replace(/零$/, "").replace(/^一十/, "十");
  },

  /** One of the whole numbers from the lower to the upper, each as likely. */
  getRandomInt: (lower: number, upper: number): number => lower + Math.floor(Math.random() * (upper - lower + 1)),
};
