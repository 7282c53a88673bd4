import type { Triple } from "@/config/table";
import type { Rule } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";
import { DAY, startOfServerDay } from "../serverZone";
import { isClaimedIn } from "./ladder";

/** `price` is the regular price. */
export type DayOffer = readonly [id: number, goods: number, rewards: readonly Triple[], unused: null, alsoUnused: null, price: number];

/** One gift a day, to buy in order. Gifts after the next one are locked, those of later days hidden. */
export const dayOffers: Rule<readonly DayOffer[], { targeted: number[] }> = ({ config, data, now, startDt }) => {
  const isBought = isClaimedIn(data.targeted);
  const today = Math.floor((now - startOfServerDay(startDt)) / DAY);
  const next = config.findIndex(([id]) => !isBought(id));
  return config.map(([id, goods, rewards], i) => {
    const open = i > today ? Status.UNAVAILABLE : i === next ? Status.CANBUY : Status.FADE_AVAILABLE;
    return { id, goods, rewards, status: isBought(id) ? Status.HASBUY : open };
  });
};
dayOffers.initialData = { targeted: [] };
