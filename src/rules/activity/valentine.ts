import type { Triple } from "@/config/table";
import { asOperations, type ListRule } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";

const readFlowers = ([costs, rewards]: readonly [costs: readonly Triple[], thanks: readonly Triple[]]) => ({ costs, rewards });

/** Flowers to send, as many as the player can pay for. Each gives a reward. */
export const valentine: ListRule<typeof readFlowers, { sent: number }> = ({ config }) =>
  asOperations([{ id: 1, ...config, remaining: Infinity, status: Status.CANBUY }]);
valentine.readConfig = readFlowers;
valentine.initialData = { sent: 0 };
