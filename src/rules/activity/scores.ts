import type { Triple } from "@/config/table";
import { MathUtils } from "@/extension/utils/MathUtils";
import { recordOf, type Row, type Rule, stateOf } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";
import { among, ladder, type Step } from "./ladder";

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

/** Cakes to give away, and a ladder for them. */
export const cakes: Rule<readonly [cost: readonly Triple[], steps: readonly Step[]], { score?: number; rewardFlag?: number }> = ({
  config: [costs, steps], data: { score, rewardFlag = 0 },
}) => [
  { id: 10001, costs, status: Status.CANBUY },
  ...ladder(steps, score, (id) => MathUtils.checkBit(rewardFlag, id), (progress) => ({ id: 2, progress })),
];

export interface Jar {
  centerScore?: number;
  centerRwd?: number;
}

/** What all players together have filled. The figures stand in the data of the activity in which they do. */
export const jar: Rule<readonly [steps: readonly Step[]], Jar> = ({ config: [steps], data }) => jarSteps(steps, data);

export const jarSteps = (steps: readonly Step[], { centerScore, centerRwd = 0 }: Jar): Row[] =>
  ladder(steps, centerScore, (id) => MathUtils.checkBit(centerRwd, id - 1), (code) => ({ center: true, code }));

interface Snowman {
  readonly 0: readonly Triple[];
  readonly 10: readonly (readonly [id: number, unused: unknown, rewards: readonly Triple[], level: number])[];
}

/** A snowman whose growth pays. */
export const snowman: Rule<Snowman, { maxLevel?: number; targeted?: number[] }> = ({ config, data }) => {
  const steps = config[10].map(([id, , rewards, level]) => [id, level, rewards] as const);
  return ladder(steps, data.maxLevel, among(data.targeted), (code) => ({ code }));
};
