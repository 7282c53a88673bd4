import { type ListRule, parseList } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";
import { readStep, type SentStep } from "./ladder";

const readSteps = (sent: readonly SentStep[]) => sent.map(readStep);

export interface RechargePagesData {
  amount: number;
  /** A list as JSON. */
  rewardTargeted: string;
}

/** Rewards for the total spent, three to a page. */
export const rechargePages: ListRule<typeof readSteps, RechargePagesData> = ({ config: steps, data: { amount, rewardTargeted } }) => {
  const claimedIds = parseList<number>(rewardTargeted);
  return steps.map(({ id, max, rewards }) => {
    const openStatus = amount < max ? Status.GO_RECHARGE : Status.AVAILABLE;
    return { id, rewards, key: Math.min(amount, max), max, status: claimedIds.includes(id) ? Status.RECEIVED : openStatus };
  });
};
rechargePages.readConfig = readSteps;
rechargePages.initialData = { amount: 0, rewardTargeted: "[]" };
