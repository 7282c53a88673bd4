import type { ListRule } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";
import { levelOf, pass, type PassData, type PassRow, readPass } from "./pass";
import { readTasks, type SentTasks, type TaskData, taskRows } from "./tasks";

/** Id of the last daily task. It's listed among the other tasks, too. */
export const LAST_DAILY = 200;

/** What is claimed, by the request's `id`. */
enum Claim { Level = 1, Task }

type SentTaskPass = readonly [orders: Parameters<typeof readPass>[0], tasks: SentTasks];
const readTaskPass = ([orders, tasks]: SentTaskPass, code: number) => ({ ...readPass(orders), ...readTasks(tasks, code) });

/** A pass with its own tasks. Once anything of a level is claimed, its free reward counts as claimed. */
export const taskPass: ListRule<typeof readTaskPass, PassData & TaskData, PassRow> = (context) => [
  ...pass(context).map((row) => {
    const isClaimed = row.kind === "free" && context.data.targeted.some((claim) => levelOf(claim) === row.id);
    return { ...row, args: { id: Claim.Level, code: row.id }, status: isClaimed ? Status.RECEIVED : row.status };
  }),
  ...taskRows(context).map((row): PassRow => ({ ...row, kind: "task", args: { id: Claim.Task, code: row.id } })),
];
taskPass.readConfig = readTaskPass;
taskPass.initialData = { ...pass.initialData, tasks: [] };
