import type { Triple } from "@/config/table";
import type { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import type { Task, TaskConfig } from "@/rules/activity/tasks";
import { share } from "../hangup/stages";

/** What there is to do, further in each round. */
export type Goal = readonly [when: When, title: string, ...targets: number[]];

/**
 * Tasks in rounds, which pay `rewards`. Each round's targets lie above the last goal's one of the round before, from which
 * progress is shown: that goal is the one with the lowest.
 */
export const inRounds = (rewards: readonly (readonly Triple[])[], goals: readonly Goal[], jumpId?: number): TaskConfig => [
  rewards.length,
  rewards.flatMap((reward, round) =>
    goals.map(([when, title, ...targets], i): Task => [1001 + 10 * round + i, [targets[round]!], reward, when, title, null, jumpId]),
  ),
];

/** Chains of tasks, each with its targets one after the other. */
export const inChains = (rewards: readonly (readonly Triple[])[], goals: readonly Goal[]): TaskConfig => [
  1,
  goals.flatMap(([when, title, ...targets], i) =>
    targets.map((target, step): Task => [1001 + 10 * i + step, [target], rewards[step]!, when, title]),
  ),
];

/** The shares of an activity that runs for `days`: each step pays as much more as the first, for `times` things to do. */
export const rising = (code: number, percent: number, { steps, times, days, goods }: { steps: number; times: number; days: number; goods?: Triple }): Triple[][] =>
  Array.from({ length: steps }, (_, i) =>
    share(100000 + code, (2 * percent * (i + 1)) / (steps * (steps + 1)), { times: times / days, goods }),
  );
