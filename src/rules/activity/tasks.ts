import { ActivityTaskLO } from "@/config/activity";
import type { Triple } from "@/config/table";
import { Json } from "@/extension/basecore/Json";
import type { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { claimStatus, findByCode, listOf, type ListRule, type Row, type RuleInput } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";
import type { Rows } from "../rows";
import { isClaimedIn } from "./ladder";

/** `when` is what is counted, `target` how often, `jumpId` the feature where it's done. */
export type SentTask = readonly [
  code: number, target: readonly [number], rewards: readonly Triple[], when: When, title: string, unused?: null, jumpId?: number,
];
export type SentTasks = readonly [
  rounds: number, tasks: readonly SentTask[],
  /** Held things that the list shows, the maximum number of unfinished tasks shown, or whether the grand prize is. */
  extra?: readonly (readonly [type: number, code: number])[] | number | null,
  /** Reward for completing all tasks. Settings without one may have anything in its place. */
  grandPrize?: readonly unknown[],
];

/** The target of tasks that come without one: they are never done. */
export const UNREACHABLE = NaN;

export const readTask = ([code, [target] = [UNREACHABLE], rewards, when, title, , jumpId]: SentTask) => (
  { code, target, rewards, when, title, jumpId }
);
export type Task = ReturnType<typeof readTask>;

/** Activities without rounds. Their first element means something else. */
const WITHOUT_ROUNDS: readonly number[] = [12, 20, 24, 360, 1020, 8010];

export const readTasks = ([rounds, tasks, extra, grandPrize]: SentTasks, code: number) => ({
  rounds: WITHOUT_ROUNDS.includes(code) ? 1 : Number(rounds) || 1,
  tasks: listOf(tasks).map(readTask),
  // Each activity reads `extra` in one of three ways.
  held: listOf(extra as readonly (readonly [type: number, code: number])[]),
  mostOpen: typeof extra === "number" && extra > 0 ? extra : Infinity,
  showsPrize: !!extra,
  grandPrize,
});

export interface TaskData {
  tasks: { code: number; key: number; targeted: boolean }[];
}

type TaskState = Pick<RuleInput<{ rounds: number; tasks: readonly Task[] }, TaskData>, "code" | "config" | "data">;

/** Activities in which a round is complete even if tasks have no record. */
const NEED_NO_RECORDS: readonly number[] = [42, 7010, 19010];

/** Daily tasks of a week, which count as claimed once marked so, whatever their progress. */
const DAILY_TASKS: readonly number[] = [12, 8010];

/** Activities whose tasks still show their progress once they are claimed. */
const TELL_CLAIMED: readonly number[] = [386, 1386];

/** Returns the tasks' rows, for use in other rules. Tasks of later rounds are locked even if done. */
export function taskRows(state: TaskState): Row[] {
  const { code: activity, config: { rounds, tasks }, data } = state;
  const roundSize = tasks.length / rounds;
  const currentRound = Math.min(doneRounds(state), rounds - 1);
  /** The round's progress is counted from the last target of the previous one. */
  const previousTarget = tasks[currentRound * roundSize - 1]?.target ?? 0;
  return tasks.map(({ code, target, rewards, title, jumpId }, i) => {
    const record = findByCode(data.tasks, code);
    const { key = 0, targeted = false } = record ?? {};
    const round = Math.floor(i / roundSize);
    const isDone = key >= target || (targeted && DAILY_TASKS.includes(activity));
    const isReached = !!record && isDone && round <= currentRound;
    const status = claimStatus(isReached, isReached && targeted);
    // Tasks that count something else may ask for less than that.
    const start = target > previousTarget ? previousTarget : 0;
    const hidesProgress = status === Status.RECEIVED && !TELL_CLAIMED.includes(activity);
    const progress = hidesProgress ? {} : { key: Math.max(Math.min(key, target) - start, 0), max: target - start };
    return { id: code, status, rewards, title: title || "未配置标题", jumpId, ...progress, isHidden: round !== currentRound };
  });
}

/** Tasks in rounds of equal size. The first round that isn't fully claimed is listed. */
export const tasks: ListRule<typeof readTasks, TaskData> = (context) => taskRows(context);
tasks.readConfig = readTasks;
tasks.initialData = { tasks: [] };

const tasksOf = (tables: Rows): Task[] =>
  tables(ActivityTaskLO).all.map(({ code, taskSubType: when, target, rewards, desc: title }) => (
    { code, target: Number(Json.parse(target)), rewards, when, title, jumpId: undefined }
  ));

/** The same, except that settings without tasks leave them to a table. */
export const challenges: ListRule<typeof readTasks, TaskData> = ({ code, config, data, tables }) =>
  taskRows({ code, data, config: config.tasks.length ? config : { rounds: 1, tasks: tasksOf(tables) } });
challenges.readConfig = (sent, code) => readTasks(listOf(sent) as unknown as SentTasks, code);
challenges.initialData = { tasks: [] };

/** Row id above the codes of all tasks. */
const PRIZE = 10001;

/** The same, with a grand prize for claiming all tasks. Its row shows the number claimed. */
export const prizeTasks: ListRule<typeof readTasks, TaskData & { targeted: readonly number[] }> = (context) => {
  const rows = taskRows(context);
  const grandPrize = listOf(context.config.grandPrize);
  if (!grandPrize.length) return rows;
  const { length: max } = rows;
  const key = rows.filter(({ status }) => status === Status.RECEIVED).length;
  const status = claimStatus(key === max, isClaimedIn(context.data.targeted)(PRIZE));
  return [...rows, { id: PRIZE, kind: "prize", rewards: grandPrize as Triple[], key, max, status }];
};
prizeTasks.readConfig = readTasks;
prizeTasks.initialData = { tasks: [], targeted: [] };

/** Returns the number of rounds fully claimed. */
export function doneRounds({ code: activity, config: { rounds, tasks }, data }: TaskState): number {
  const isUnclaimed = ({ code }: Task): boolean => {
    const record = findByCode(data.tasks, code);
    return record ? !record.targeted : !NEED_NO_RECORDS.includes(activity);
  };
  const firstUnclaimed = data.tasks.length ? tasks.findIndex(isUnclaimed) : 0;
  return firstUnclaimed < 0 ? rounds : Math.floor(firstUnclaimed / (tasks.length / rounds));
}

/** Returns the first unclaimed row of each chain, or else its last. `chains` has the chain of each row. */
export function currentOfChains<T extends { status: Status }>(rows: readonly T[], chains: readonly unknown[]): T[] {
  const rowsByChain = new Map<unknown, T>();
  for (const [i, row] of rows.entries()) {
    const previousRow = rowsByChain.get(chains[i]);
    if (!previousRow || previousRow.status === Status.RECEIVED) rowsByChain.set(chains[i], row);
  }
  return [...rowsByChain.values()];
}
