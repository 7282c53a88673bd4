import type { Triple } from "@/config/table";
import type { UnlockType_Common_Enum as UnlockType } from "@/proxy/proto/CommonProto";
import type { Row, Rule } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";

/** A pack for money, or a free one without goods. */
export type Gift<Look extends readonly unknown[] = readonly unknown[]> = readonly [
  id: number, goods: number, rewards: readonly Triple[], limit: number, resetsDaily?: number, title?: string,
  needs?: readonly [kind: UnlockType, ...values: number[]] | null,
  /** The page's matter, but for a first 1: an advertisement pays for the free pack. */
  ...look: Look,
];

export interface GiftData {
  giftL: { code: number; times: number }[];
}

export interface GiftRow extends Row {
  look: readonly unknown[];
}

const BY_AD = 1;

/** Packs, each to be had so often. */
export const gifts: Rule<readonly Gift[], GiftData, GiftRow> = ({ config, data, meets }) =>
  config.map(([id, goods, rewards, limit, , title, needs, ...look]) => {
    const times = data.giftL.find(({ code }) => code === id)?.times ?? 0;
    const isHidden = !!needs?.length && !meets(...needs);
    const open = goods ? Status.CANBUY : Status.AVAILABLE;
    return {
      id, rewards, isHidden, look, left: limit - times, key: times, max: limit, title: title || "配置无标题",
      status: isHidden ? Status.UNAVAILABLE : times >= limit ? Status.HASBUY : open,
      ...(goods ? { goods } : { isAd: look[0] === BY_AD }),
    };
  });
