import type { Triple } from "@/config/table";
import type { ListRule } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";
import { isClaimedIn } from "./ladder";

type SentGift = readonly [id: number, goods: number, rewards: readonly Triple[]];
const readGifts = (sent: readonly SentGift[]) => sent.map(([id, goods, rewards]) => ({ id, goods, rewards }));

export interface CareerGiftData {
  targeted: number[];
  /** Locked until the first recharge is bought. */
  isLocked?: boolean;
}

/** Gifts to buy in order, after the first recharge. */
export const careerGift: ListRule<typeof readGifts, CareerGiftData> = ({ config: gifts, data: { targeted, isLocked } }) => {
  const isBought = isClaimedIn(targeted);
  const next = gifts.findIndex(({ id }) => !isBought(id));
  return gifts.map((gift, i) => {
    const unboughtStatus = i === next && !isLocked ? Status.CANBUY : Status.UNAVAILABLE;
    return { ...gift, status: isBought(gift.id) ? Status.HASBUY : unboughtStatus };
  });
};
careerGift.readConfig = readGifts;
careerGift.initialData = { targeted: [] };
