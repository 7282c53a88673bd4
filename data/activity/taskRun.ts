import type { Triple } from "@/config/table";
import type { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import type { Task, TaskConfig } from "@/rules/activity/tasks";
import type { Till } from "./running";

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

/** Free rewards for `times` things to do in steps, each of which pays as much more as the first. */
export const rising = (free: Till["free"], percent: number, steps: number, times: number, goods?: Triple): Triple[][] =>
  Array.from({ length: steps }, (_, i) => free((2 * percent * (i + 1)) / (steps * (steps + 1)), times, goods));
