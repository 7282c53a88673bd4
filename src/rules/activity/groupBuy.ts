import type { Triple } from "@/config/table";
import type { BaseInfo_GameDef_S2C as BaseInfo } from "@/proxy/proto/GameDefProto";
import type { Fill } from "@/extension/socket/fields";
import type { Rule } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";

/** Price from a number of buyers on, in ten-thousandths of the full one. */
export type Step = readonly [buyers: number, ratio: number];
export type GroupBuyConfig = readonly [
  group: readonly [id: number, costs: readonly Triple[], rewards: readonly Triple[], limit: number, steps: readonly Step[]],
  /** Gifts for everybody, from a number of buyers on. */
  further: readonly (readonly [id: number, costs: readonly Triple[], rewards: readonly Triple[], limit: number, buyers: number])[],
];

export interface GroupBuyData {
  buyCount: number;
  baseInfos: Fill<BaseInfo>[];
  /** Number bought or claimed by id. */
  targeted: Record<number, number>;
}

export const FULL_PRICE = 10000;
export const ratioOf = (steps: readonly Step[], buyCount: number): number =>
  steps.filter(([buyers]) => buyers <= buyCount).at(-1)?.[1] ?? FULL_PRICE;

/** A gift that gets cheaper with each buyer, and further gifts that the number of buyers unlocks. */
export const groupBuy: Rule<GroupBuyConfig, GroupBuyData> = ({ config, data: { buyCount, targeted } }) => {
  const [[id, costs, rewards, limit, steps], further] = config;
  const ratio = ratioOf(steps, buyCount);
  const had = targeted[id] ?? 0;
  const prices = costs.map(([type, code, num]): Triple => [type, code, Math.ceil((num * ratio) / FULL_PRICE)]);
  return [
    // The request names the price that the player has seen, since prices restart each day.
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
groupBuy.initialData = { buyCount: 0, baseInfos: [], targeted: {} };
