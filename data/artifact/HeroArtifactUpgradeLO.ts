import { COTTON, levelAttr, STAGE_LEVELS, STAGES, transformed } from "./toys";

export default transformed.flatMap((toy) =>
  Array.from({ length: STAGES * STAGE_LEVELS + 1 }, (_, level) => ({
    code: toy.full, level, attr: levelAttr(toy, level), costs: level ? [[3, COTTON, 2 * Math.ceil(level / STAGE_LEVELS)]] : [],
  })),
);
