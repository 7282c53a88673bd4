import { TRANSFORM_ITEM } from "../hero/species";
import { deed } from "./deeds";
import { daily, weekly } from "./tasks";

const [DAILY_POINTS, WEEKLY_POINTS, PASS_EXP] = [8, 10, 4];
const TRANSFORM_STAGE = 30;

/** Ten idle minutes' worth of food, points for the boxes, and each day what advances a pass. */
const rows = (type: number, points: number, tasks: typeof daily) =>
  tasks.map(({ cogs, ...task }, i) => {
    const prize = cogs ? [3, TRANSFORM_ITEM, cogs] : type === 1 ? [3, 30000001, 20] : [3, 30000002, 20];
    const rewards = [prize, [2, points, 10], ...(type === 1 ? [[2, PASS_EXP, 10]] : [])];
    const [desc, jumpModule] = deed(task.subType, task.target);
    return { ...task, jumpModule, code: type * 1000 + i + 1, type, name: desc, desc, level: cogs ? TRANSFORM_STAGE : 0, rewards };
  });

const all = [...rows(1, DAILY_POINTS, daily), ...rows(2, WEEKLY_POINTS, weekly)];

export const transformTasks = all.filter(({ level }) => level).map(({ code }) => code);

export default all;
