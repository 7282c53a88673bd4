import type { List } from "../basecore/List";
import { MathUtils } from "./MathUtils";

export const RandomUtils = {
  getRandomInt: MathUtils.getRandomInt,

  getRandomNumber: (lower: number, upper: number): number => lower + Math.random() * (upper - lower),

  /** Returns one of the words that aren't empty. */
  getRandomWord(words: readonly string[]): string {
    const filled = words.filter(Boolean);
    return filled[MathUtils.getRandomInt(0, filled.length - 1)] ?? "";
  },

  getRandomListElm: <T>(list: List<T>): T | null => list.get(MathUtils.getRandomInt(0, list.length - 1)),
};
