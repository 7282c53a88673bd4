import { trainerSkills } from "../battle/skills";
import { gearAttr } from "./gear";

/** Nodes of one round of the path, and those that teach a skill. */
const ROUND = 9;
const SKILLS = [2, 6];
const ICONS = ["attack", "life", "defence"];
/** The trainer's level when the manual opens. */
const FIRST_LEVEL = 28;

const nodes = Array.from({ length: 4 * ROUND }, (_, i) => ({ i, skill: SKILLS.indexOf(i % ROUND) }));

/** Each node costs more fine food than the one before. */
export default nodes.map(({ i, skill }) => {
  const kind = nodes.slice(0, i).filter((one) => one.skill < 0).length % ICONS.length;
  const teaches = trainerSkills[Math.floor(i / ROUND) * SKILLS.length + skill];
  return {
    id: i + 1,
    ...(skill < 0
      ? { icon: ICONS[kind], baseAttr: [gearAttr(0.015, FIRST_LEVEL + i)[kind]] }
      : { desSkill: [teaches!.id], baseAttr: gearAttr(0.01, FIRST_LEVEL + i) }),
    costs: [[3, 30000002, 10 * (i + 1)]],
  };
});
