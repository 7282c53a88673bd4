import type { Triple } from "@/config/table";
import type { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { claimStatus, recordOf, type Row, type Rule, type RuleInput } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";
import { isClaimedIn } from "./ladder";

/** `when` is what is counted, `target` how often, `jumpId` the feature where it's done. */
export type Task = readonly [
  code: number, target: readonly [number], rewards: readonly Triple[], when: When, title: string, unused?: null, jumpId?: number,
];
export type TaskConfig = readonly [
  rounds: number, tasks: readonly Task[],
  /** Held things that the list shows, or the maximum number of unfinished tasks shown. */
  held?: readonly (readonly [type: number, code: number])[] | number | null,
  /** Reward for completing all tasks. */
  grandPrize?: readonly unknown[],
];

export interface TaskData {
  tasks: { code: number; key: number; targeted: boolean }[];
}

type Rounds = Pick<RuleInput<TaskConfig, TaskData>, "code" | "config" | "data">;

/** Activities without rounds. Their first element means something else. */
const PLAIN: readonly number[] = [12, 20, 24, 360, 1020, 8010];
const roundsOf = ({ code, config: [rounds] }: Rounds): number => (PLAIN.includes(code) ? 1 : Number(rounds) || 1);

/** Activities where a task without a record counts as claimed when rounds are completed. */
const LOOSE: readonly number[] = [42, 7010, 19010];

/** Daily tasks of a week, which count as claimed once marked so, whatever their progress. */
const WEEKS: readonly number[] = [12, 8010];

/** Returns the tasks' rows, for use in other rules. Tasks of later rounds are locked even if done. */
export function taskRows(given: Rounds): Row[] {
  const [, all] = given.config;
  const rounds = roundsOf(given);
  const size = all.length / rounds;
  const shown = Math.min(doneRounds(given), rounds - 1);
  const before = all[shown * size - 1]?.[1][0] ?? 0;
  return all.map(([code, [target], rewards, , title, , jumpId], i) => {
    const known = recordOf(given.data.tasks, code);
    const { key = 0, targeted = false } = known ?? {};
    const round = Math.floor(i / size);
    const isDone = !!known && (key >= target || (targeted && WEEKS.includes(given.code)));
    const status = !isDone || round > shown ? Status.UNAVAILABLE : targeted ? Status.RECEIVED : Status.AVAILABLE;
    const progress = status === Status.RECEIVED ? {} : { key: Math.min(key, target) - before, max: target - before };
    return { id: code, status, rewards, title: title || "未配置标题", jumpId, ...progress, isHidden: round !== shown };
  });
}

/** Tasks in rounds of equal size. The first round that isn't fully claimed is listed. */
export const tasks: Rule<TaskConfig, TaskData> = (given) => taskRows(given);
tasks.initialData = { tasks: [] };

/** Row id above the codes of all tasks. */
const PRIZE = 10001;

/** The same, with a grand prize for claiming all tasks. Its row shows the number claimed. */
export const prizeTasks: Rule<TaskConfig, TaskData & { targeted: readonly number[] }> = (given) => {
  const rows = taskRows(given);
  const [, , , rewards] = given.config;
  if (!rewards) return rows;
  const { length: max } = rows;
  const key = rows.filter(({ status }) => status === Status.RECEIVED).length;
  const status = claimStatus(key === max, isClaimedIn(given.data.targeted)(PRIZE));
  return [...rows, { id: PRIZE, kind: "prize", rewards: rewards as Triple[], key, max, status }];
};
prizeTasks.initialData = { tasks: [], targeted: [] };

/** Returns the number of rounds fully claimed. */
export function doneRounds(given: Rounds): number {
  const { code, config: [, all], data } = given;
  const rounds = roundsOf(given);
  const size = all.length / rounds;
  const isOpen = ([id]: Task): boolean => {
    const known = recordOf(data.tasks, id);
    return known ? !known.targeted : !LOOSE.includes(code);
  };
  const open = data.tasks.length ? all.findIndex(isOpen) : 0;
  return open < 0 ? rounds : Math.floor(open / size);
}

/** Returns the first unclaimed row of each chain, or else its last. `chains` has the chain of each row. */
export function currentOfChains<T extends { status: Status }>(rows: readonly T[], chains: readonly unknown[]): T[] {
  const found = new Map<unknown, T>();
  for (const [i, row] of rows.entries()) {
    const known = found.get(chains[i]);
    if (!known || known.status === Status.RECEIVED) found.set(chains[i], row);
  }
  return [...found.values()];
}
