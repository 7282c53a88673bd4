import { dust, redTreasures, reformAttr, SECTION_LEVELS, SECTIONS } from "./treasures";

export default redTreasures.flatMap((treasure) =>
  Array.from({ length: SECTION_LEVELS * SECTIONS }, (_, i) => ({
    code: treasure.code, level: i + 1, attr: reformAttr(i + 1, treasure), costs: dust(20 * (i + 1)),
  })),
);
