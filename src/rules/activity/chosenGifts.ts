import type { Triple } from "@/config/table";
import { byOperation, listOf, type Rule } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";

interface Config {
  /** `code` is the goods that money buys, 0 for a free pack. */
  t_allGift: readonly { giftType: number; code: number; buyCnt: number; name?: string }[];
}

interface Data {
  allGift: readonly { giftType: number; buyCnt?: number; gift?: readonly { pos: number; item: Triple }[] }[];
}

/** Packs whose contents the player chooses. */
export const chosenGifts: Rule<Config, Data> = ({ config: { t_allGift }, data }) =>
  byOperation(t_allGift.map(({ giftType, code: goods, buyCnt: max, name: title }) => {
    const own = listOf(data.allGift).find((pack) => pack.giftType === giftType);
    const { buyCnt: key = 0, gift } = own ?? {};
    const open = goods ? Status.CANBUY : own ? Status.AVAILABLE : Status.UNAVAILABLE;
    return {
      id: giftType, args: { id: 2, giftType }, title, key, max, left: max - key, status: key >= max ? Status.RECEIVED : open,
      rewards: listOf(gift).map(({ item }) => item), ...(goods && { goods }),
    };
  }));
