import { redTreasures, SECTION_LEVELS, SECTIONS } from "./treasures";

const [ATTACK, ORANGE] = [1, 5];

export default redTreasures.flatMap(({ code, color }) =>
  Array.from({ length: SECTIONS }, (_, i) => i + 1).map((id) => ({
    code, id, level: id * SECTION_LEVELS, attr: [[ATTACK, 1000 * id]], costs: [id % 2 ? [ORANGE, 0, 1] : [color, 0, 1]], exSkill: [],
  })),
);
