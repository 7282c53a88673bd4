const DIGITS = "零一二三四五六七八九";
const UNITS = ["", "十", "百", "千"];

export const MathUtils = {
  /** Whether a bit of a whole number is set; 0 is the lowest. */
  checkBit: (value: number, bit: number): boolean => Math.floor(value / 2 ** bit) % 2 === 1,

  /** A whole number below 10000 in Chinese numerals, for labels. */
  formatNumToCharacter(value: number): string {
    if (!value) return DIGITS[0]!;
    const digits = [...String(value)].map(Number);
    const text = digits.map((digit, i) => DIGITS[digit]! + (digit ? UNITS[digits.length - 1 - i]! : "")).join("");
    return text.replace(/零+/g, "零").replace(/零$/, "").replace(/^一十/, "十");
  },

  /** One of the whole numbers from the lower to the upper, each as likely. */
  getRandomInt: (lower: number, upper: number): number => lower + Math.floor(Math.random() * (upper - lower + 1)),
};
