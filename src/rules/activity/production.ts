import type { Triple } from "@/config/table";
import type { ListRule, Row } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";

/** A speed of production. It's active from the start, bought for money, or unlocked by a total of recharges. `priceCode` is 0 for none. */
type SentTier = readonly [
  id: number, seconds: number, priceCode: number, recharged: number, icon: string, color: number, name: string, desc?: string,
];
type SentProduction = readonly [
  piece: readonly Triple[], tiers: readonly SentTier[], prices: readonly (readonly [code: number, costs: readonly Triple[]])[],
];

const readProduction = ([piece, tiers, prices]: SentProduction) => ({
  piece,
  tiers: tiers.map(([id, seconds, priceCode, recharged, icon, color, name, desc = ""]) => {
    const price = priceCode ? prices.find(([code]) => code === priceCode) : undefined;
    const [, costs = []] = price ?? [];
    return { id, seconds, hasPrice: !!priceCode, costs, recharged, icon, color, name, desc };
  }),
});
type Tiers = ReturnType<typeof readProduction>["tiers"];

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
  tier?: Tiers[number];
}

/** Returns the fastest of the active tiers. */
export const fastestTier = ({ tiers }: { tiers: Tiers }, { cdCodeL }: ProductionData): Tiers[number] | undefined =>
  tiers.filter(({ id }) => cdCodeL.includes(id)).sort((a, b) => a.seconds - b.seconds)[0];

/** Id of the row of produced rewards, above those of all tiers. */
const PRODUCED = 10001;

/** The rewards produced so far, then the tiers that speed production up. */
export const production: ListRule<typeof readProduction, ProductionData, ProductionRow> = ({ config: { tiers }, data }) => {
  const { rewards } = data;
  return [
    { id: PRODUCED, rewards, status: rewards.length ? Status.AVAILABLE : Status.UNAVAILABLE },
    ...tiers.map((tier): ProductionRow => {
      const { id, costs, recharged: max, name: title } = tier;
      const isSold = costs.length > 0 && !max;
      const openStatus = isSold ? Status.CANBUY : Status.UNAVAILABLE;
      return {
        id, tier, title, args: { operType: 1, id }, isOperation: true, costs: isSold ? costs.slice(0, 1) : [],
        key: data.rechargeAmounts, max, status: data.cdCodeL.includes(id) ? Status.HASBUY : openStatus,
      };
    }),
  ];
};
production.readConfig = readProduction;
production.initialData = { rewards: [], cdCodeL: [], rechargeAmounts: 0, lReapDt: 0 };
