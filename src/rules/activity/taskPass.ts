import type { Rule } from "../activity";
import { type OrderRow, type PassData, passRows } from "./pass";
import { type TaskConfig, type TaskData, taskRows } from "./tasks";

/** A pass with tasks of its own, which advance it. */
export const taskPass: Rule<readonly [orders: readonly OrderRow[], tasks: TaskConfig], PassData & TaskData> = ({
  code, config: [orders, tasks], data,
}) => [
  ...passRows({ config: orders, data }).map((row) => ({ ...row, args: { id: 1, code: row.id } })),
  ...taskRows({ code, config: tasks, data }).map((row) => ({ ...row, args: { id: 2, code: row.id } })),
];
