import { DUST, grown, LEVELS, RUNE, suits } from "./runes";

/** Finer runes than shops sell are made of three: one of their own kind, and two of their colour. */
const FIRST = 4;
const [CODE, TYPE_LEVEL] = [1, 2];
const [ATTACK, LIFE, DEFENCE] = [1, 2, 3];

export default suits.flatMap(({ code, type }) =>
  Array.from({ length: LEVELS - FIRST + 1 }, (_, i) => FIRST + i).map((level) => ({
    code: code(level),
    costsRune: [[CODE, [RUNE, code(level - 1), 1]], ...[1, 2].map(() => [TYPE_LEVEL, [type, level - 1, 1]])],
    attrs: grown([[ATTACK, 90], [LIFE, 700], [DEFENCE, 36]], level).map((attr, i) => [i + 1, ...attr]),
    costs: [[3, DUST, 50 * 3 ** (level - FIRST)]],
  })),
);
