import type { Triple } from "@/config/table";
import { REWARD_STATUS as Status } from "../rewardStatus";
import type { ListRule, Row } from "../activity";
import type { Win } from "./eggs";
import { type Cost, oneUnit, tries } from "./tries";

/** `ratio` is the price in hundredths of a percent. Rare offers have a small `weight`. */
export type SentOffer = readonly [
  id: number, costs: readonly Triple[], rewards: readonly Triple[], weight: number, max: number, desc: string, ratio: number,
  quality?: number, color?: number, isSpecial?: number,
];
type SentWish = readonly [code: number, cost: Cost, voucher: Cost];
type SentGrid = readonly [grid: number, pool: number, wish: number];

type SentWishes = readonly [
  board: readonly [grids: readonly SentGrid[], unused: null, wishes: readonly SentWish[]],
  unused: null, unused: null, pools: readonly (readonly [id: number, offers: readonly SentOffer[]])[],
];

const readOffer = ([id, costs, rewards, weight, max, , ratio, quality = 0, color = 1, isSpecial]: SentOffer) => (
  { id, costs, rewards, weight, max, ratio, quality, color, isSpecial: isSpecial === 1 }
);

const readWishes = ([[grids, , wishes], , , pools]: SentWishes) => ({
  wishes: wishes.map(([code, [cost], [voucher]]) => ({ code, cost, voucher })),
  /** The offers that a wish may bring to each place of the board. */
  grids: grids.map(([grid, pool, wish]) => {
    const [, offers = []] = pools.find(([id]) => id === pool) ?? [];
    return { grid, wish, offers: offers.map(readOffer) };
  }),
});
export type WishesConfig = ReturnType<typeof readWishes>;
export type Wish = WishesConfig["wishes"][number];
type Offer = ReturnType<typeof readOffer>;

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

/** The offers of the last wish, and the price of the next one. */
export const wishes: ListRule<typeof readWishes, WishesData, Bubble> = ({ config, data: { refreshId, buyRecords } }) => {
  const bubbles = config.grids.filter(({ wish }) => wish === refreshId).flatMap(({ grid, offers }): Bubble[] => {
    const record = buyRecords.find((bought) => bought.grid === grid);
    const offer = offers.find(({ id }) => id === record?.id);
    if (!record || !offer) return [];
    const { costs, rewards, max } = offer;
    const remaining = max - (record.num ?? 0);
    const status = remaining > 0 ? Status.CANBUY : Status.HASBUY;
    return [{ id: grid, args: { oper: Operation.Buy, grid }, costs, rewards, remaining, offer, status }];
  });
  return [...bubbles, ...tries(...config.wishes.map(({ voucher }) => oneUnit([voucher])))];
};
wishes.readConfig = readWishes;
wishes.initialData = { refreshId: 0, buyRecords: [], records: [] };
