import type { Triple } from "@/config/table";
import { MathUtils } from "@/extension/utils/MathUtils";
import type { Rule } from "../activity";
import { ladder, type Step } from "./ladder";
import { tries } from "./tries";

/** Cakes to give away, and a ladder for them. */
export const cakes: Rule<readonly [cost: readonly Triple[], steps: readonly Step[]], { score?: number; rewardFlag?: number }> = ({
  config: [costs, steps], data: { score, rewardFlag = 0 },
}) => [
  ...tries(costs),
  ...ladder(steps, score, (id) => MathUtils.checkBit(rewardFlag, id), (progress) => ({ id: 2, progress })),
];
