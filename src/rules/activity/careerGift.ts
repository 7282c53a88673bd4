import type { Triple } from "@/config/table";
import type { Rule } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";
import { isClaimedIn } from "./ladder";

export type CareerGift = readonly [id: number, goods: number, rewards: readonly Triple[]];

export interface CareerGiftData {
  targeted: number[];
  /** Locked until the first recharge is bought. */
  isLocked?: boolean;
}

/** Gifts to buy in order, after the first recharge. */
export const careerGift: Rule<readonly CareerGift[], CareerGiftData> = ({ config, data: { targeted, isLocked } }) => {
  const isBought = isClaimedIn(targeted);
  const next = config.findIndex(([id]) => !isBought(id));
  return config.map(([id, goods, rewards], i) => {
    const open = i === next && !isLocked ? Status.CANBUY : Status.UNAVAILABLE;
    return { id, goods, rewards, status: isBought(id) ? Status.HASBUY : open };
  });
};
careerGift.initialData = { targeted: [] };
