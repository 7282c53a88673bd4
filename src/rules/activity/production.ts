import type { Triple } from "@/config/table";
import { type Row, type Rule } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";

/** A speed of production. It's active from the start, bought for money, or unlocked by a total of recharges. */
export type Tier = readonly [
  id: number, seconds: number, cost: number, recharged: number, icon: string, color: number, name: string, desc?: string,
];
export type ProductionConfig = readonly [
  piece: readonly Triple[], tiers: readonly Tier[], prices: readonly (readonly [cost: number, costs: readonly Triple[]])[],
];

export interface ProductionData {
  /** Produced and not claimed yet. */
  rewards: Triple[];
  /** Ids of the active tiers. */
  cdCodeL: number[];
  rechargeAmounts: number;
  /** Time up to which production has been added to `rewards`. */
  lReapDt: number;
}

export interface ProductionRow extends Row {
  /** Missing for the row of produced rewards. */
  tier?: Tier;
}

/** Returns the fastest of the active tiers. */
export function fastestTier([, tiers]: ProductionConfig, { cdCodeL }: ProductionData): Tier | undefined {
  const active = tiers.filter(([id]) => cdCodeL.includes(id));
  return active.reduce<Tier | undefined>((best, tier) => (best && best[1] <= tier[1] ? best : tier), undefined);
}

/** Row id above those of all tiers. */
const PILE = 10001;

/** The rewards produced so far, then the tiers that speed production up. */
export const production: Rule<ProductionConfig, ProductionData, ProductionRow> = ({ config: [, tiers, prices], data }) => {
  const { rewards } = data;
  return [
    { id: PILE, rewards, status: rewards.length ? Status.AVAILABLE : Status.UNAVAILABLE },
    ...tiers.map((tier): ProductionRow => {
      const [id, , cost, max, , , title] = tier;
      const [, [price] = []] = prices.find(([code]) => code === cost && cost) ?? [];
      const isActive = data.cdCodeL.includes(id);
      const isSold = !!price && !max;
      return {
        id, tier, title, args: { operType: 1, id }, isOperation: true, costs: isSold ? [price] : [], key: data.rechargeAmounts, max,
        status: isActive ? Status.HASBUY : isSold ? Status.CANBUY : Status.UNAVAILABLE,
      };
    }),
  ];
};
production.initialData = { rewards: [], cdCodeL: [], rechargeAmounts: 0, lReapDt: 0 };
