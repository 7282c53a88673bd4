import type { Triple } from "@/config/table";
import type { BaseInfo_GameDef_S2C as BaseInfo } from "@/proxy/proto/GameDefProto";
import type { Fill } from "@/extension/socket/fields";
import { listOf, type ListRule } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";

/** Price from a number of buyers on, in ten-thousandths of the full one. */
type SentStep = readonly [buyers: number, ratio: number];
type SentGroupBuy = readonly [
  group: readonly [id: number, costs: readonly Triple[], rewards: readonly Triple[], limit: number, steps: readonly SentStep[]],
  /** Gifts for everybody, from a number of buyers on. */
  further: readonly (readonly [id: number, costs: readonly Triple[], rewards: readonly Triple[], limit: number, buyers: number])[],
];

const readGroupBuy = ([[id, costs, rewards, limit, steps], further]: SentGroupBuy) => ({
  group: { id, costs, rewards, limit, steps: steps.map(([buyers, ratio]) => ({ buyers, ratio })) },
  further: listOf(further).map(([id, costs, rewards, limit, buyers]) => ({ id, costs: listOf(costs), rewards, limit, buyers })),
});

export interface GroupBuyData {
  buyCount: number;
  baseInfos: Fill<BaseInfo>[];
  /** Number bought or claimed by id. */
  targeted: Record<number, number>;
}

export const FULL_PRICE = 10000;
export const ratioOf = (steps: readonly { buyers: number; ratio: number }[], buyCount: number): number =>
  steps.findLast(({ buyers }) => buyers <= buyCount)?.ratio ?? FULL_PRICE;

/** A gift that gets cheaper with each buyer, and further gifts that the number of buyers unlocks. */
export const groupBuy: ListRule<typeof readGroupBuy, GroupBuyData> = ({ config, data: { buyCount, targeted } }) => {
  const { group: { id, costs, rewards, limit, steps }, further } = config;
  const ratio = ratioOf(steps, buyCount);
  const boughtCount = targeted[id] ?? 0;
  const prices = costs.map(([type, code, num]): Triple => [type, code, Math.ceil((num * ratio) / FULL_PRICE)]);
  return [
    // The request names the price that the player has seen, since prices restart each day.
    {
      id, args: { id, price: prices[0]![2] }, costs: prices, rewards, remaining: limit - boughtCount, isHidden: true,
      status: boughtCount < limit ? Status.CANBUY : Status.HASBUY,
    },
    ...further.map((gift) => {
      const times = targeted[gift.id] ?? 0;
      const openStatus = gift.costs.length ? Status.CANBUY : Status.AVAILABLE;
      const offerStatus = times < gift.limit ? openStatus : Status.RECEIVED;
      return {
        id: gift.id, title: "拼团礼物", costs: gift.costs, rewards: gift.rewards, remaining: gift.limit - times,
        key: Math.min(buyCount, gift.buyers), max: gift.buyers, status: buyCount < gift.buyers ? Status.UNAVAILABLE : offerStatus,
      };
    }),
  ];
};
groupBuy.readConfig = readGroupBuy;
groupBuy.initialData = { buyCount: 0, baseInfos: [], targeted: {} };
