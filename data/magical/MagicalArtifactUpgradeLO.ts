import { dust, redTreasures, reformAttr, SECTION_LEVELS, SECTIONS } from "./treasures";

export default redTreasures.flatMap((treasure) =>
  Array.from({ length: SECTION_LEVELS * SECTIONS + 1 }, (_, level) => ({
    code: treasure.code, level, attr: reformAttr(level, treasure), costs: level ? dust(20 * level) : [],
  })),
);
