import type { Triple } from "@/config/table";
import { MathUtils } from "@/extension/utils/MathUtils";
import type { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { asOperations, claimStatus, recordOf, type Row, type Rule } from "../activity";
import { ladder, type Step } from "./ladder";
import { currentOfChains, type TaskData } from "./tasks";

type ScoreTask = readonly [
  code: number, chain: number, target: readonly [number], title: string, score: number, jumpId?: number, when?: When,
];
type Config = readonly [
  tasks: readonly ScoreTask[], steps: readonly Step[], unused?: null,
  /** Thing whose icon represents the points. */
  point?: readonly [readonly [type: number, code: number]],
];

export interface ScoreData extends TaskData {
  score: number;
  /** Bit set of the steps claimed. */
  scoreRewardFlag: number;
}

export interface ScoreRow extends Row {
  kind: "task" | "step";
  /** Points of a task. */
  score?: number;
}

/** Chains of tasks that give points, and a ladder of rewards for the points. */
export const scores: Rule<Config, ScoreData, ScoreRow> = ({ config: [all, steps, , point], data }) => {
  const tasks = all.map(([code, , [max], title, score, jumpId]): ScoreRow => {
    const known = recordOf(data.tasks, code);
    const { key: done = 0, targeted } = known ?? {};
    const key = Math.min(done, max);
    const shown: Triple[] = point ? [[...point[0], score]] : [];
    const status = claimStatus(!!known && key >= max, key >= max && targeted);
    return { kind: "task", id: code, args: { id: 2, code }, title: title || "未配置标题", jumpId, key, max, score, shown, status };
  });
  const current = currentOfChains(tasks, all.map(([, chain]) => chain));
  const taken = (id: number): boolean => MathUtils.checkBit(data.scoreRewardFlag, id);
  return asOperations([
    ...tasks.map((row) => ({ ...row, isHidden: !current.includes(row) })),
    ...ladder(steps, data.score, taken, (code) => ({ id: 1, code })).map((row) => ({ ...row, kind: "step" }) as const),
  ]);
};
scores.initialData = { tasks: [], score: 0, scoreRewardFlag: 0 };
