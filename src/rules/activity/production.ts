import type { Triple } from "@/config/table";
import { type Row, type Rule } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";

/** How fast something is made. It's active from the start, for money or, with neither, once so much has been recharged. */
export type Tier = readonly [
  id: number, seconds: number, cost: number, recharged: number, icon: string, color: number, name: string, desc?: string,
];
export type ProductionConfig = readonly [
  piece: readonly Triple[], tiers: readonly Tier[], prices: readonly (readonly [cost: number, costs: readonly Triple[]])[],
];

export interface ProductionData {
  /** What has piled up. */
  rewards: Triple[];
  /** Active tiers. */
  cdCodeL: number[];
  rechargeAmounts: number;
  /** Until when everything has been made. */
  lReapDt: number;
}

export interface ProductionRow extends Row {
  /** None for what has piled up. */
  tier?: Tier;
}

/** The fastest of the active tiers. */
export function bestOf([, tiers]: ProductionConfig, { cdCodeL }: ProductionData): Tier | undefined {
  const active = tiers.filter(([id]) => cdCodeL.includes(id));
  return active.reduce<Tier | undefined>((best, tier) => (best && best[1] <= tier[1] ? best : tier), undefined);
}

/** Above all tiers. */
const PILE = 10001;

/** Rewards that pile up by themselves, first of all, and what speeds that up. */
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
production.fresh = { rewards: [], cdCodeL: [], rechargeAmounts: 0, lReapDt: 0 };
