import { MathUtils } from "@/extension/utils/MathUtils";
import type { ListRule, Row } from "../activity";
import { ladder, readStep, type SentStep, type Step } from "./ladder";
import { readTasks, type TaskData, taskRows } from "./tasks";

export interface Jar {
  /** Total of all players. */
  centerScore: number;
  /** Bit set of the steps that the player has claimed. */
  centerRwd: number;
}

const readJar = ([steps]: readonly [steps: readonly SentStep[]]) => ({ steps: steps.map(readStep) });

/** A ladder for the total of all players. Its data, and the tasks that raise the total, belong to another activity. */
export const jar: ListRule<typeof readJar, Jar> = ({ config: { steps }, data }) => jarSteps(steps, data);
jar.readConfig = readJar;
jar.initialData = { centerScore: 0, centerRwd: 0 };

export function jarSteps(steps: readonly Step[], { centerScore, centerRwd }: Jar): Row[] {
  const sorted = [...steps].sort((a, b) => a.max - b.max);
  return ladder(sorted, centerScore, (id) => MathUtils.checkBit(centerRwd, id - 1), (code) => ({ center: true, code }));
}

export const jarTasks: ListRule<typeof readTasks, TaskData & Jar> = (context) => taskRows(context);
jarTasks.readConfig = readTasks;
jarTasks.initialData = { tasks: [], centerScore: 0, centerRwd: 0 };
