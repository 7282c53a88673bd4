import type { Triple } from "@/config/table";
import { MathUtils } from "@/extension/utils/MathUtils";
import type { Rule } from "../activity";
import { drawLadder, type DrawSteps } from "./ladder";
import { type Const, type Cost, oneUnit, tries } from "./tries";

interface BlindBoxes extends Const<{ cost?: Cost; round?: number }> {
  /** The grand prizes, of which the player chooses one, and how many of each can be won. */
  t_wish: readonly { wishrewards: readonly Triple[]; wishcnt: number }[];
  /** Weight of the chosen grand prize, and the number of draws after which it's certain. */
  t_wishcnt: readonly [{ baodicnt: number; weight: number }];
  /** `see` is the displayed probability. Grand prizes have no weight here. */
  t_jackpot: readonly { reward: readonly Triple[]; weight: number; see: string | number }[];
  t_reward: DrawSteps;
}

/** Operations, by the request's `id`. */
export enum Operation { One = 1, Ten, Wish, Claim }

export interface BlindBoxData {
  accCnt: number;
  /** Bit set of the steps claimed. */
  accCntItems: number;
  /** Draws since the last grand prize. */
  grandPrixCnt: number;
  /** Place of the chosen grand prize, from 1; 0 for none. */
  wishRewardId: number;
  wishItemCnt: { wishcnt: number }[];
}

/** Returns how many grand prizes can still be won; Infinity before the server sends counts. */
export function wishesLeft({ wishItemCnt }: Pick<BlindBoxData, "wishItemCnt">): number {
  if (!wishItemCnt.length) return Infinity;
  return wishItemCnt.reduce((sum, { wishcnt = 0 }) => sum + wishcnt, 0);
}

/** Boxes to draw, with a chance of the chosen grand prize, and a ladder of rewards for draws. */
export const blindBox: Rule<BlindBoxes, BlindBoxData> = ({ config: { t_const, t_reward }, data }) => [
  ...(t_const.cost && wishesLeft(data) ? tries(oneUnit(t_const.cost)) : []),
  ...drawLadder(t_reward, data.accCnt, (step) => MathUtils.checkBit(data.accCntItems, step)),
];
blindBox.initialData = { accCnt: 0, accCntItems: 0, grandPrixCnt: 0, wishRewardId: 0, wishItemCnt: [] };
