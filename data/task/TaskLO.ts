import { daily, weekly } from "./tasks";

const [DAILY_POINTS, WEEKLY_POINTS] = [8, 10];

/** Ten idle minutes' worth of food, and points for the boxes. */
const rows = (type: number, points: number, tasks: typeof daily) =>
  tasks.map((task, i) => ({
    ...task, code: type * 1000 + i + 1, type, name: task.desc, rewards: [type === 1 ? [3, 30000001, 20] : [3, 30000002, 20], [2, points, 10]],
  }));

export default [...rows(1, DAILY_POINTS, daily), ...rows(2, WEEKLY_POINTS, weekly)];
