import { dust, grown, LEVELS, suits } from "./runes";

export default suits.flatMap(({ id, name, type, attr, code }) =>
  Array.from({ length: LEVELS }, (_, i) => i + 1).map((level) => ({
    code: code(level), type, level, attr: grown(attr, level), chipReward: [dust(level)], icon: `rune/${id}_${level}`, name, color: level + 1, cartoon: "",
    special: 0,
  })),
);
