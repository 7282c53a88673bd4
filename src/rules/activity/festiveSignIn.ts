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
export const festiveSignIn: ListRule<typeof readFestival, TaskData & { days: number; targeted: number[] }> = (given) => [
  ...ladder(daySteps(given.config.days), given.data.days, isClaimedIn(given.data.targeted)).map((row) => ({ ...row, isHidden: true })),
  ...taskRows(given),
];
festiveSignIn.readConfig = readFestival;
festiveSignIn.initialData = { days: 0, targeted: [], tasks: [] };
