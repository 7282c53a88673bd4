import type { Triple } from "@/config/table";
import { asOperations, type Rule } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";

/** Flowers to send, as many as the player can pay for. Each gives a reward. */
export const valentine: Rule<readonly [cost: readonly Triple[], thanks: readonly Triple[]], { sent: number }> = ({
  config: [costs, rewards],
}) => asOperations([{ id: 1, costs, rewards, left: Infinity, status: Status.CANBUY }]);
valentine.initialData = { sent: 0 };
