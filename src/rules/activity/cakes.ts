import type { Triple } from "@/config/table";
import { MathUtils } from "@/extension/utils/MathUtils";
import { asOperations, type ListRule } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";
import { ladder, readStep, type SentStep } from "./ladder";

type SentCakes = readonly [costs: readonly Triple[], steps: readonly SentStep[]];
const readCakes = ([costs, steps]: SentCakes) => ({ costs, steps: steps.map(readStep) });

/** Operations, by the request's `id`. */
export enum Operation { Give = 1, Claim }

export interface CakeData {
  score: number;
  /** Bit set of the steps claimed. */
  rewardFlag: number;
}

/** Row id above those of all steps. */
const CAKE = 10001;

/** Cakes to give away, as many as the player holds, and a ladder of rewards for them. */
export const cakes: ListRule<typeof readCakes, CakeData> = ({ config: { costs, steps }, data: { score, rewardFlag } }) =>
  asOperations([
    { id: CAKE, args: { id: Operation.Give }, costs: costs.slice(0, 1), remaining: Infinity, status: Status.CANBUY },
    ...ladder(steps, score, (id) => MathUtils.checkBit(rewardFlag, id), (progress) => ({ id: Operation.Claim, progress })),
  ]);
cakes.readConfig = readCakes;
cakes.initialData = { score: 0, rewardFlag: 0 };
