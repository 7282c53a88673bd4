import { FOSTER_ITEM, growing, levels, MAX_STAR } from "./species";

const LEVELS = 5;

/** Only red heroes have potential. Caps are points; a level's bonus is in hundredths. */
export default growing
  .filter(({ color }) => color === 6)
  .flatMap(({ code }) =>
    levels(LEVELS).map((level) => ({
      code: code(MAX_STAR), level,
      fosterCosts: [[3, FOSTER_ITEM, 10 + 5 * level]],
      fosterAttr: [[1, 500 * level], [2, 4000 * level], [3, 200 * level], [4, 5 * level]],
      attrRange: [[5, 15], [40, 120], [2, 6], [0, 1]],
      upgradeCosts: level < LEVELS ? [[3, FOSTER_ITEM, 200 * level]] : [],
      upgradeAttr: level > 1 ? [[1, 50000 * (level - 1)], [2, 400000 * (level - 1)], [3, 20000 * (level - 1)]] : [],
    })),
  );
