import type { List } from "../basecore/List";
import { MathUtils } from "./MathUtils";

export const RandomUtils = {
  getRandomInt: MathUtils.getRandomInt,

  getRandomNumber: (lower: number, upper: number): number => lower + Math.random() * (upper - lower),

  getRandomListElm: <T>(list: List<T>): T | null => list.get(MathUtils.getRandomInt(0, list.length - 1)),
};
