import type { Triple } from "@/config/table";
import { asOperations, type Row, type Rule } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";

/** Operations, by the request's `id`. */
export enum Operation { Fill = 1, Take }

export interface ChosenGiftConfig {
  /** `code` is the id of the goods sold for money, or 0 for a free pack. */
  t_allGift: readonly {
    giftType: number; code: number; buyCnt: number; name?: string; giftNumb?: number;
    /** Contents of the slots without a choice. */
    fixed?: readonly Slot[];
  }[];
  t_grandprix?: readonly { giftType: number; pos: number; rewards: readonly Triple[] }[];
}

interface Slot {
  readonly pos: number;
  readonly item: Triple;
}

export interface ChosenGiftData {
  allGift: { giftType: number; buyCnt?: number; gift?: Slot[] }[];
}

export interface ChosenGiftRow extends Row {
  /** Slots without a choice have no offers. */
  slots: { pos: number; item?: Triple; offers?: readonly Triple[] }[];
}

/** Packs with contents of the player's choice. An empty slot locks the pack; if it's paid for all the same, it gives the first offer. */
export const chosenGifts: Rule<ChosenGiftConfig, ChosenGiftData, ChosenGiftRow> = ({ config: { t_allGift, t_grandprix = [] }, data }) =>
  asOperations(t_allGift.map(({ giftType, code: goods, buyCnt: max, name, giftNumb = 0 }): ChosenGiftRow => {
    const { buyCnt: key = 0, gift } = data.allGift.find((pack) => pack.giftType === giftType) ?? {};
    const slots = Array.from({ length: giftNumb }, (_, i) => {
      const pos = i + 1;
      const item = gift?.find((slot) => slot.pos === pos)?.item;
      const offers = t_grandprix.find((slot) => slot.giftType === giftType && slot.pos === pos)?.rewards;
      return { pos, item, offers };
    });
    const openStatus = goods ? Status.CANBUY : Status.AVAILABLE;
    const offerStatus = slots.every(({ item }) => item) ? openStatus : Status.UNAVAILABLE;
    const status = key >= max ? Status.RECEIVED : offerStatus;
    const rewards = slots.flatMap(({ item, offers = [] }) => (item ? [item] : offers.slice(0, 1)));
    return {
      id: giftType, args: { id: Operation.Take, giftType }, title: name || "未配置标题", key, max, remaining: max - key, status, slots,
      rewards, ...(goods && { goods }),
    };
  }));
chosenGifts.initialData = { allGift: [] };
