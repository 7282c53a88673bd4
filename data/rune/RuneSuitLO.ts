import { LEVELS, SUIT, suits } from "./runes";

/** Finer runes of a kind count too. */
export default suits.flatMap(({ id, code, skill }) =>
  Array.from({ length: LEVELS }, (_, i) => i + 1).map((level) => ({
    id: 10 * id + level, level, skill: [skill(level)],
    suit: [SUIT, Array.from({ length: LEVELS - level + 1 }, (_, more) => code(level + more))],
  })),
);
