import type { Rule } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";
import { levelOf, type OrderRow, pass, type PassData, type PassRow } from "./pass";
import { type TaskConfig, type TaskData, taskRows } from "./tasks";

/** Lower ids are daily tasks, higher ones others. This id counts as both. */
export const DAILY = 200;

type TaskPassConfig = readonly [orders: readonly OrderRow[], tasks: TaskConfig];
const tasksOf = ([, tasks]: TaskPassConfig): TaskConfig => tasks;

/** A pass with its own tasks. Once anything of a level is claimed, its free reward counts as claimed. */
export const taskPass: Rule<TaskPassConfig, PassData & TaskData, PassRow> = (given) => [
  ...pass(given).map((row) => {
    const isHad = row.kind === "free" && given.data.targeted.some((one) => levelOf(one) === row.id);
    return { ...row, args: { id: 1, code: row.id }, ...(isHad && { status: Status.RECEIVED }) };
  }),
  ...taskRows({ code: given.code, config: tasksOf(given.config), data: given.data }).map(
    (row): PassRow => ({ ...row, kind: "task", args: { id: 2, code: row.id } }),
  ),
];
taskPass.initialData = { ...pass.initialData, tasks: [] };
