import type { Triple } from "@/config/table";
import { MathUtils } from "@/extension/utils/MathUtils";
import type { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { asOperations, claimStatus, findByCode, listOf, type ListRule, type Row } from "../activity";
import { ladder, readStep, type SentStep } from "./ladder";
import { currentOfChains, type TaskData } from "./tasks";

type SentTask = readonly [
  code: number, chain: number, target: readonly [number], title: string, score: number, jumpId?: number, when?: When,
];
type SentScores = readonly [
  tasks: readonly SentTask[], steps: readonly SentStep[], unused?: null,
  /** Thing whose icon represents the points. */
  point?: readonly [readonly [type: number, code: number]],
];

const readScores = ([tasks, steps, , point]: SentScores) => ({
  tasks: tasks.map(([code, chain, [target], title, score, jumpId, when]) => ({ code, chain, target, title, score, jumpId, when })),
  steps: listOf(steps).map(readStep),
  /** Pictures of the chests, closed and open. */
  looks: listOf(steps).map(([_id, _max, _rewards, look]) => (look || undefined) as readonly [closed: string, open: string] | undefined),
  point: point?.[0],
});

/** What is claimed, by the request's `id`. */
enum Claim { Step = 1, Task }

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
export const scores: ListRule<typeof readScores, ScoreData, ScoreRow> = ({ config: { tasks, steps, point }, data }) => {
  const rows = tasks.map(({ code, target: max, title, score, jumpId }): ScoreRow => {
    const record = findByCode(data.tasks, code);
    const key = Math.min(record?.key ?? 0, max);
    const shown: Triple[] = point ? [[...point, score]] : [];
    const isDone = !!record && key >= max;
    const status = claimStatus(isDone, isDone && record.targeted);
    return { kind: "task", id: code, args: { id: Claim.Task, code }, title: title || "未配置标题", jumpId, key, max, score, shown, status };
  });
  const currentRows = currentOfChains(rows, tasks.map(({ chain }) => chain));
  const isClaimed = (id: number): boolean => MathUtils.checkBit(data.scoreRewardFlag, id);
  return asOperations([
    ...rows.map((row) => ({ ...row, isHidden: !currentRows.includes(row) })),
    ...ladder(steps, data.score, isClaimed, (code) => ({ id: Claim.Step, code })).map((row) => ({ ...row, kind: "step" }) as const),
  ]);
};
scores.readConfig = readScores;
scores.initialData = { tasks: [], score: 0, scoreRewardFlag: 0 };
