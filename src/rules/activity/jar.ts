import { MathUtils } from "@/extension/utils/MathUtils";
import type { Row, Rule } from "../activity";
import { ladder, type Step } from "./ladder";
import { type TaskConfig, type TaskData, taskRows } from "./tasks";

export interface Jar {
  /** What all players together have filled. */
  centerScore: number;
  /** Bits by the steps that the player has taken. */
  centerRwd: number;
}

/** A ladder for what all players together have filled, by tasks of another activity, whose data have the figures. */
export const jar: Rule<readonly [steps: readonly Step[]], Jar> = ({ config: [steps], data }) => jarSteps(steps, data);
jar.fresh = { centerScore: 0, centerRwd: 0 };

export function jarSteps(steps: readonly Step[], { centerScore, centerRwd }: Jar): Row[] {
  const sorted = [...steps].sort(([, a], [, b]) => a - b);
  return ladder(sorted, centerScore, (id) => MathUtils.checkBit(centerRwd, id - 1), (code) => ({ center: true, code }));
}

export const jarTasks: Rule<TaskConfig, TaskData & Jar> = (given) => taskRows(given);
jarTasks.fresh = { tasks: [], centerScore: 0, centerRwd: 0 };
