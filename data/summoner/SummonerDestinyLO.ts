import { trainerSkills } from "../battle/skills";
import { gearAttr } from "./gear";

/** Nodes of one round of the path, and those that teach a skill, as long as there are more. */
const ROUND = 9;
const SKILLS = [2, 6];
const ICONS = ["attack", "life", "defence"];
/** The trainer's level when the manual opens. */
const FIRST_LEVEL = 28;

const ROUNDS = 12;

const teachesAt = (i: number): (typeof trainerSkills)[number] | undefined => {
  const skill = SKILLS.indexOf(i % ROUND);
  return skill < 0 ? undefined : trainerSkills[Math.floor(i / ROUND) * SKILLS.length + skill];
};
const nodes = Array.from({ length: ROUNDS * ROUND }, (_, i) => ({ i, teaches: teachesAt(i) }));

/** Each node costs more fine food than the one before. */
export default nodes.map(({ i, teaches }) => {
  const kind = nodes.slice(0, i).filter((one) => !one.teaches).length % ICONS.length;
  return {
    id: i + 1,
    ...(teaches
      ? { desSkill: [teaches.id], baseAttr: gearAttr(0.01, FIRST_LEVEL + i) }
      : { icon: ICONS[kind], baseAttr: [gearAttr(0.015, FIRST_LEVEL + i)[kind]] }),
    costs: [[3, 30000002, 10 * (i + 1)]],
  };
});
