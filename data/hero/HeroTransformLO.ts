import { transformTasks } from "../task/TaskLO";
import { growing, MAX_STAR, starFactor } from "./species";

const SECTION = 6;
const LAST = 5 * SECTION;
/** What each level adds, of the attributes at the last star. */
const PER_LEVEL = 0.01;

/** `progress` is the number of serums that the step to the level takes. */
export default growing.flatMap(({ code, base, color }) =>
  Array.from({ length: LAST + 1 }, (_, level) => {
    const section = level / SECTION;
    const isBreak = level > 0 && Number.isInteger(section);
    const share = PER_LEVEL * (level + Math.floor(section)) * starFactor(MAX_STAR);
    return {
      code: code(MAX_STAR), transformLevel: level, progress: level ? (isBreak ? 20 : 5) + level : 0,
      task: transformTasks, talent: isBreak ? [13020000 + section * 20 - 10, 13020000 + section * 20] : [],
      attr: level ? base.slice(0, 3).map((value, i) => [i + 1, Math.round((value * share) / 100) * 100]) : [],
      type: isBreak ? 1 : 0, starPoint: isBreak ? 5 * (color - 2) : 0,
    };
  }),
);
