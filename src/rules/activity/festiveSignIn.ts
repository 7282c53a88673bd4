import type { Triple } from "@/config/table";
import { listOf, type Rule } from "../activity";
import { dayRow } from "./signIn";
import { type TaskConfig, type TaskData, taskRows } from "./tasks";

export interface FestiveConfig {
  days: readonly Triple[];
  tasks: TaskConfig;
}

/** Days that pay, and tasks beside them. Days are hidden: the list shows the tasks. */
export const festiveSignIn: Rule<FestiveConfig, TaskData & { days: number; targeted: number[] }> = ({ code, config, data }) => [
  ...config.days.map((reward, i) => ({ ...dayRow(i + 1, [reward], data.days, listOf(data.targeted).includes(i + 1)), isHidden: true })),
  ...taskRows({ code, data, config: config.tasks }),
];
