import type { Triple } from "@/config/table";
import type { ListRule } from "../activity";
import { isClaimedIn, ladder } from "./ladder";
import { daySteps } from "./signIn";
import { readTasks, type SentTasks, type TaskData, taskRows } from "./tasks";

interface SentFestival {
  days: readonly Triple[];
  tasks: SentTasks;
}
const readFestival = ({ days, tasks }: SentFestival, code: number) => ({ days, ...readTasks(tasks, code) });

/** Daily rewards and tasks. The days are hidden rows, since the list only shows tasks. */
export const festiveSignIn: ListRule<typeof readFestival, TaskData & { days: number; targeted: number[] }> = (context) => {
  const { config, data } = context;
  const days = ladder(daySteps(config.days), data.days, isClaimedIn(data.targeted));
  return [...days.map((row) => ({ ...row, isHidden: true })), ...taskRows(context)];
};
festiveSignIn.readConfig = readFestival;
festiveSignIn.initialData = { days: 0, targeted: [], tasks: [] };
