import { MathUtils } from "@/extension/utils/MathUtils";
import { recordOf, type Row, type Rule, stateOf } from "../activity";
import { ladder, type Step } from "./ladder";

type ScoreTask = readonly [code: number, chain: number, target: readonly [number], title: string, score: number, jumpId?: number];

interface ScoreData {
  tasks?: { code: number; key: number; targeted?: boolean }[];
  score?: number;
  /** Bits by the steps that have been taken. */
  scoreRewardFlag?: number;
}

/** Tasks for points, and a ladder for these. */
export const scores: Rule<readonly [tasks: readonly ScoreTask[], steps: readonly Step[]], ScoreData> = ({ config: [all, steps], data }) => [
  ...all.map(([code, , [max], title, , jumpId]): Row => {
    const { key = 0, targeted } = recordOf(data.tasks, code) ?? {};
    return { id: code, args: { id: 2, code }, title, jumpId, key, max, status: stateOf(key >= max, targeted) };
  }),
  ...ladder(steps, data.score, (id) => MathUtils.checkBit(data.scoreRewardFlag ?? 0, id), (code) => ({ id: 1, code })),
];
