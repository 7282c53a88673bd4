import { MathUtils } from "@/extension/utils/MathUtils";
import type { Row, Rule } from "../activity";
import { ladder, type Step } from "./ladder";

export interface Jar {
  centerScore?: number;
  centerRwd?: number;
}

/** What all players together have filled. The figures stand in the data of the activity in which they do. */
export const jar: Rule<readonly [steps: readonly Step[]], Jar> = ({ config: [steps], data }) => jarSteps(steps, data);

export const jarSteps = (steps: readonly Step[], { centerScore, centerRwd = 0 }: Jar): Row[] =>
  ladder(steps, centerScore, (id) => MathUtils.checkBit(centerRwd, id - 1), (code) => ({ center: true, code }));
