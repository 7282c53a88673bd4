import type { Triple } from "@/config/table";
import { MathUtils } from "@/extension/utils/MathUtils";
import type { Rule } from "../activity";
import { drawLadder, type DrawSteps } from "./ladder";
import { any, type Const, type Cost, tries } from "./tries";

interface BlindBoxes extends Const<{ cost?: Cost; round?: number }> {
  /** The grand prizes, of which players choose one, each with how many there are. */
  t_wish: readonly { wishrewards: readonly Triple[]; wishcnt: number }[];
  /** The chosen one comes by chance, or at the latest after so many draws. */
  t_wishcnt: readonly [{ baodicnt: number; weight: number }];
  /** `see` tells how likely each is; the grand prizes have no weight here. */
  t_jackpot: readonly { reward: readonly Triple[]; weight: number; see: string }[];
  t_reward: DrawSteps;
}

/** What a request does, its `id`; without one it opens boxes. */
export enum Do { Wish = 3, Claim }

export interface BlindBoxData {
  accCnt: number;
  /** Bits by the steps that have been taken. */
  accCntItems: number;
  /** Draws since the last grand prize. */
  grandPrixCnt: number;
  /** From 1; 0 for none. */
  wishRewardId: number;
  wishItemCnt: { wishcnt: number }[];
}

/** Before any has been won there may be no count. */
export const wishesLeft = ({ wishItemCnt }: Pick<BlindBoxData, "wishItemCnt">): number =>
  wishItemCnt.reduce((sum, { wishcnt = 0 }) => sum + wishcnt, wishItemCnt.length ? 0 : Infinity);

/** Boxes with anything in them, and at times the prize that the player has wished for. */
export const blindBox: Rule<BlindBoxes, BlindBoxData> = ({ config: { t_const, t_reward }, data }) => [
  ...(t_const.cost && wishesLeft(data) ? tries(any(t_const.cost)) : []),
  ...drawLadder(t_reward, data.accCnt, (step) => MathUtils.checkBit(data.accCntItems, step)),
];
blindBox.fresh = { accCnt: 0, accCntItems: 0, grandPrixCnt: 0, wishRewardId: 0, wishItemCnt: [] };
