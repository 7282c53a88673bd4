import type { Triple } from "@/config/table";
import type { Rule } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";

interface Packets {
  /** What one can hold. */
  t_reward_n: readonly { rewards: readonly Triple[] }[];
}

interface Grabs {
  redWrapMax: number;
  redWrapNum: number;
  /** The player whose packet lies there; 0 for none. */
  playerId: number;
  day: number;
}

/** Packets that members leave for their guild: so many a day can be taken, and each holds one of several things. */
export const redWrap: Rule<Packets, Grabs> = ({ data: { redWrapMax, redWrapNum, playerId } }) => [
  { id: 1, left: redWrapMax - redWrapNum, status: redWrapNum < redWrapMax && playerId ? Status.AVAILABLE : Status.RECEIVED },
];
redWrap.fresh = { redWrapMax: 0, redWrapNum: 0, playerId: 0, day: 0 };
