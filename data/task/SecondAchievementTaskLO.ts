import { deed } from "./deeds";
import { achievements } from "./tasks";

const POINTS = 7;

export default achievements.map((task, i) => {
  const [desc, jumpModule] = deed(task.subType, task.target);
  return { ...task, jumpModule, code: 3001 + i, type: 3, name: desc, desc, rewards: [[2, POINTS, 10], [1, 1, 20]] };
});
