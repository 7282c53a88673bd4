import { materials, stageAttr, STAGE_LEVELS, transformed } from "./toys";

/** The skill of the toy gets better twice. */
const SKILL_STAGES = [3, 5];

export default transformed.flatMap(({ full, exSkill = 0 }) =>
  [[], ...materials].map((costs, id) => ({
    code: full, id, level: id * STAGE_LEVELS, attr: stageAttr(id), costs: id ? [costs] : [],
    exSkill: SKILL_STAGES.includes(id) ? [exSkill + SKILL_STAGES.indexOf(id) + 1] : [],
  })),
);
