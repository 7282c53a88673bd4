import type { Triple } from "@/config/table";
import type { Rule } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";

interface Packets {
  /** Possible contents of a packet. */
  t_reward_n: readonly { rewards: readonly Triple[] }[];
}

interface Grabs {
  redWrapMax: number;
  redWrapNum: number;
  /** Owner of the current packet; 0 if there is none. */
  playerId: number;
  day: number;
}

/** Packets that members leave for their guild. Each player can take a number of them a day. */
export const redWrap: Rule<Packets, Grabs> = ({ data: { redWrapMax, redWrapNum, playerId } }) => [
  { id: 1, remaining: redWrapMax - redWrapNum, status: redWrapNum < redWrapMax && playerId ? Status.AVAILABLE : Status.RECEIVED },
];
redWrap.initialData = { redWrapMax: 0, redWrapNum: 0, playerId: 0, day: 0 };
