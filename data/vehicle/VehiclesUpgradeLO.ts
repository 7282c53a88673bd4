import { grown, LEVELS, OIL, timesOf } from "./vehicles";

const levels = Array.from({ length: LEVELS }, (_, level) => Array.from({ length: timesOf(level) }, () => level)).flat();

/** The first step is there from the beginning; the last one reaches the last level. */
export default [...levels.slice(1), LEVELS].map((level, i, { length }) => ({
  level: i + 1, costs: i + 1 < length ? [[3, OIL, 5 * (level + 1)]] : [], attr: grown(0.04, i / (length - 1)), starLevel: 0,
}));
