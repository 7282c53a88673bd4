import { redTreasures, SECTION_LEVELS, SECTIONS, STAR_SECTIONS } from "./treasures";

const [ATTACK, ORANGE] = [1, 5];

/** The last section before a star takes one of the treasure's own quality. */
export default redTreasures.flatMap(({ code, color }) =>
  Array.from({ length: SECTIONS + 1 }, (_, id) => ({
    code, id, level: id * SECTION_LEVELS, attr: [[ATTACK, 400 * id]], costs: id ? [[id % STAR_SECTIONS ? ORANGE : color, 0, 1]] : [], exSkill: [],
  })),
);
