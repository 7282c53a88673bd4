import type { Triple } from "@/config/table";
import type { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import type { SentTask, SentTasks } from "@/rules/activity/tasks";
import { deed } from "../task/deeds";
import type { Till } from "./running";

/** What there is to do, further in each round. */
export type Goal = readonly [when: When, ...targets: number[]];

/** Its title says how much is `asked`. */
export function task(code: number, when: When, target: number, rewards: readonly Triple[], asked = target): SentTask {
  const [title, feature] = deed(when, asked);
  return [code, [target], rewards, when, title, null, feature];
}

/**
 * Tasks in rounds, which pay `rewards`. Each round's targets lie above the last goal's one of the round before, from which
 * progress is shown: that goal is the one with the lowest.
 */
export const inRounds = (rewards: readonly (readonly Triple[])[], goals: readonly Goal[]): SentTasks => [
  rewards.length,
  rewards.flatMap((reward, round) => {
    const before = round && goals.at(-1)![round] as number;
    return goals.map(([when, ...targets], i) => {
      const target = targets[round]!;
      if (target <= before) throw new Error(`the last goal isn't the lowest: round ${round + 1} asks for nothing`);
      return task(1001 + 10 * round + i, when, target, reward, target - before);
    });
  }),
];

/** Chains of tasks, each with its targets one after the other. */
export const inChains = (rewards: readonly (readonly Triple[])[], goals: readonly Goal[]): SentTasks => [
  1,
  goals.flatMap(([when, ...targets], i) => targets.map((target, step) => task(1001 + 10 * i + step, when, target, rewards[step]!))),
];

/** Free rewards for `times` things to do in steps, each of which pays as much more as the first. */
export const rising = (free: Till["free"], percent: number, steps: number, times: number, goods?: Triple): Triple[][] =>
  Array.from({ length: steps }, (_, i) => free((2 * percent * (i + 1)) / (steps * (steps + 1)), times, goods));
