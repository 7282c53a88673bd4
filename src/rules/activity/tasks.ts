import type { Triple } from "@/config/table";
import type { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import type { Rule } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";

/** What is counted, how often it takes, and where it's done. */
export type Task = readonly [
  code: number, target: readonly [number], rewards: readonly Triple[], when: When, title: string, unused?: null, jumpId?: number,
];
export type TaskConfig = readonly [rounds: number, tasks: readonly Task[], held?: readonly (readonly [type: number, code: number])[]];

export interface TaskData {
  tasks: { code: number; key: number; targeted: boolean }[];
}

/** Tasks in rounds of equal size, of which the first that isn't all taken is shown. */
export const tasks: Rule<TaskConfig, TaskData> = ({ config, data }) => {
  const [rounds, all] = config;
  const size = all.length / rounds;
  const shown = Math.min(doneRounds(config, data), rounds - 1);
  const before = all[shown * size - 1]?.[1][0] ?? 0;
  return all.map(([code, [target], rewards, , title, , jumpId], i) => {
    const { key = 0, targeted = false } = data.tasks.find((task) => task.code === code) ?? {};
    const status = key < target ? Status.UNAVAILABLE : targeted ? Status.RECEIVED : Status.AVAILABLE;
    const progress = status === Status.RECEIVED ? {} : { key: Math.min(key, target) - before, max: target - before };
    return { id: code, status, rewards, title, jumpId, ...progress, isHidden: Math.floor(i / size) !== shown };
  });
};

/** How many rounds have been taken, one after the other. */
export function doneRounds([rounds, all]: TaskConfig, data: TaskData): number {
  const size = all.length / rounds;
  const open = all.findIndex(([code]) => !data.tasks.find((task) => task.code === code)?.targeted);
  return open < 0 ? rounds : Math.floor(open / size);
}
