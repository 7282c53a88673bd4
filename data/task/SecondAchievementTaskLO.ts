import { deed } from "./deeds";
import { achievements } from "./tasks";

const POINTS = 7;

export default achievements.map((task, i) => ({
  ...task, jumpModule: deed(task.subType)[1], code: 3001 + i, type: 3, name: task.desc, rewards: [[2, POINTS, 10], [1, 1, 20]],
}));
