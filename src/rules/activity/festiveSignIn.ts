import type { Triple } from "@/config/table";
import type { Rule } from "../activity";
import { isClaimedIn, ladder } from "./ladder";
import { daySteps } from "./signIn";
import { type TaskConfig, type TaskData, taskRows } from "./tasks";

export interface FestiveConfig {
  days: readonly Triple[];
  tasks: TaskConfig;
}

/** Daily rewards and tasks. The days are hidden rows, since the list only shows tasks. */
export const festiveSignIn: Rule<FestiveConfig, TaskData & { days: number; targeted: number[] }> = ({ code, config, data }) => [
  ...ladder(daySteps(config.days), data.days, isClaimedIn(data.targeted)).map((row) => ({ ...row, isHidden: true })),
  ...taskRows({ code, data, config: config.tasks }),
];
festiveSignIn.initialData = { days: 0, targeted: [], tasks: [] };
