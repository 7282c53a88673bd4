import { dust, grown, LEVELS, suits } from "./runes";

/** The glow of the finest runes, by type. */
const GLOWS = ["", "glow_red", "glow_green", "glow_blue"];

export default suits.flatMap(({ id, name, type, attr, code }) =>
  Array.from({ length: LEVELS }, (_, i) => i + 1).map((level) => ({
    code: code(level), type, level, attr: grown(attr, level), chipReward: [dust(level)], icon: `rune/${id}_${level}`, name, color: level + 1,
    cartoon: level > 4 ? GLOWS[type]! : "", special: 0,
  })),
);
