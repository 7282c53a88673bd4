import type { Triple } from "@/config/table";
import { type Row, type Rule, valuesOf } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";

interface NewGiftsConfig {
  /** Sold for money (`product_id`), for items (`costs`), or free. */
  t_gift_list: readonly {
    id: number; limit: number; name: string; rewards: readonly Triple[]; product_id?: number; costs?: readonly Triple[]; discount?: string;
  }[];
}

export interface NewGiftRow extends Row {
  discount?: string;
}

/** Daily gifts, each with a limit. */
export const newGifts: Rule<NewGiftsConfig, { giftMap: { id: number; num: number }[] }, NewGiftRow> = ({ config, data }) =>
  valuesOf(config.t_gift_list).map(({ id, limit, name, rewards, product_id: goods, discount, ...gift }) => {
    const costs = valuesOf(gift.costs);
    const num = data.giftMap.findLast((record) => record.id === id)?.num ?? 0;
    const isFree = !goods && !costs.length;
    const openStatus = isFree ? Status.AVAILABLE : Status.CANBUY;
    const soldOutStatus = isFree ? Status.RECEIVED : Status.HASBUY;
    return {
      id, rewards, discount, key: num, max: limit, remaining: limit - num, title: isFree ? "免费礼包" : name,
      status: num >= limit ? soldOutStatus : openStatus, ...(goods ? { goods } : { costs }),
    };
  });
newGifts.initialData = { giftMap: [] };
