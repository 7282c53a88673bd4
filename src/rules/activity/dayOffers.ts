import type { Triple } from "@/config/table";
import type { ListRule } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";
import { DAY, startOfServerDay } from "../serverZone";
import { isClaimedIn } from "./ladder";

/** `price` is the regular price. */
type SentOffer = readonly [id: number, goods: number, rewards: readonly Triple[], unused: null, alsoUnused: null, price: number];
const readOffers = (sent: readonly SentOffer[]) => sent.map(([id, goods, rewards, , , price]) => ({ id, goods, rewards, price }));

/** One gift a day, to buy in order. Gifts after the next one are locked, those of later days hidden. */
export const dayOffers: ListRule<typeof readOffers, { targeted: number[] }> = ({ config, data, now, startDt }) => {
  const isBought = isClaimedIn(data.targeted);
  const today = Math.floor((now - startOfServerDay(startDt)) / DAY);
  const nextIndex = config.findIndex(({ id }) => !isBought(id));
  return config.map(({ id, goods, rewards }, i) => {
    if (isBought(id)) return { id, goods, rewards, status: Status.HASBUY };
    const openStatus = i === nextIndex ? Status.CANBUY : Status.FADE_AVAILABLE;
    return { id, goods, rewards, status: i > today ? Status.UNAVAILABLE : openStatus };
  });
};
dayOffers.readConfig = readOffers;
dayOffers.initialData = { targeted: [] };
