import type { Triple } from "@/config/table";
import type { BaseInfo_GameDef_S2C as BaseInfo } from "@/proxy/proto/GameDefProto";
import type { Fill } from "@/extension/socket/fields";
import type { Rule } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";

/** What its price falls to, in ten-thousandths, with so many buyers. */
export type Step = readonly [buyers: number, ratio: number];
export type GroupBuyConfig = readonly [
  group: readonly [id: number, costs: readonly Triple[], rewards: readonly Triple[], limit: number, steps: readonly Step[]],
  /** Presents for all, once there are so many buyers. */
  further: readonly (readonly [id: number, costs: readonly Triple[], rewards: readonly Triple[], limit: number, buyers: number])[],
];

export interface GroupBuyData {
  buyCount: number;
  baseInfos: Fill<BaseInfo>[];
  /** How often the player has had each. */
  targeted: Record<number, number>;
}

export const FULL_PRICE = 10000;
export const ratioOf = (steps: readonly Step[], buyCount: number): number =>
  steps.filter(([buyers]) => buyers <= buyCount).at(-1)?.[1] ?? FULL_PRICE;

/** A gift whose price falls with each buyer, and presents that come with them. */
export const groupBuy: Rule<GroupBuyConfig, GroupBuyData> = ({ config, data: { buyCount, targeted } }) => {
  const [[id, costs, rewards, limit, steps], further] = config;
  const ratio = ratioOf(steps, buyCount);
  const had = targeted[id] ?? 0;
  const prices = costs.map(([type, code, num]): Triple => [type, code, Math.ceil((num * ratio) / FULL_PRICE)]);
  return [
    // The price is asked for as the player has seen it: it begins anew each day.
    {
      id, args: { id, price: prices[0]![2] }, costs: prices, rewards, left: limit - had, isHidden: true,
      status: had < limit ? Status.CANBUY : Status.HASBUY,
    },
    ...further.map(([one, price, gifts, most, buyers]) => {
      const times = targeted[one] ?? 0;
      const open = price.length ? Status.CANBUY : Status.AVAILABLE;
      const status = buyCount < buyers ? Status.UNAVAILABLE : times < most ? open : Status.RECEIVED;
      const progress = { key: Math.min(buyCount, buyers), max: buyers };
      return { id: one, title: "拼团礼物", costs: price, rewards: gifts, left: most - times, status, ...progress };
    }),
  ];
};
groupBuy.fresh = { buyCount: 0, baseInfos: [], targeted: {} };
