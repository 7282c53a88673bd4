import type { Triple } from "@/config/table";
import { REWARD_STATUS as Status } from "../rewardStatus";
import type { Row, Rule } from "../activity";
import type { Win } from "./eggs";
import { type Cost, oneUnit, tries } from "./tries";

/** `ratio` is the price in hundredths of a percent. Rare offers have a small `weight`. */
export type Offer = readonly [
  id: number, costs: readonly Triple[], rewards: readonly Triple[], weight: number, max: number, desc: string, ratio: number,
  quality?: number, color?: number, isSpecial?: number,
];

export type Wish = readonly [code: number, costs: Cost, vouchers: Cost];

export type WishesConfig = readonly [
  board: readonly [grids: readonly (readonly [grid: number, pool: number, refreshId: number])[], unused: null, wishes: readonly Wish[]],
  unused: null, unused: null, pools: readonly (readonly [id: number, offers: readonly Offer[]])[],
];

export const settingsOf = ([[grids, , wishes], , , pools]: WishesConfig) => ({ grids, wishes, pools });

export interface WishesData {
  /** The last wish fulfilled. */
  refreshId: number;
  /** The offer of each grid, and how often it has been bought. */
  buyRecords: { grid: number; id: number; num?: number }[];
  /** Recent wins of other players, newest last. */
  records: readonly Win[];
}

export enum Operation { Buy = 1, Wish }
export enum Payment { Cost = 1, Voucher }

export interface Bubble extends Row {
  offer?: Offer;
}

export const offersOf = (config: WishesConfig, pool: number): readonly Offer[] =>
  settingsOf(config).pools.find(([id]) => id === pool)?.[1] ?? [];

/** The offers of the last wish, and the price of the next one. */
export const wishes: Rule<WishesConfig, WishesData, Bubble> = ({ config, data: { refreshId, buyRecords } }) => {
  const { grids, wishes: kinds } = settingsOf(config);
  const bubbles = grids.filter(([, , refresh]) => refresh === refreshId).flatMap(([grid, pool]): Bubble[] => {
    const record = buyRecords.find((one) => one.grid === grid);
    const offer = offersOf(config, pool).find(([id]) => id === record?.id);
    if (!record || !offer) return [];
    const [, costs, rewards, , max] = offer;
    const left = max - (record.num ?? 0);
    const status = left > 0 ? Status.CANBUY : Status.HASBUY;
    return [{ id: grid, args: { oper: Operation.Buy, grid }, costs, rewards, left, offer, status }];
  });
  return [...bubbles, ...tries(...kinds.map(([, , vouchers]) => oneUnit(vouchers)))];
};
wishes.initialData = { refreshId: 0, buyRecords: [], records: [] };
