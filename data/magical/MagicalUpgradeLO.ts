import { allTreasures, expOf, levelAttr, LEVELS } from "./treasures";

export default allTreasures.flatMap((treasure) =>
  Array.from({ length: LEVELS }, (_, i) => ({ code: treasure.code, level: i + 1, attr: levelAttr(i + 1, treasure), exp: expOf(i + 1) })),
);
