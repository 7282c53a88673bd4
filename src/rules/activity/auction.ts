import type { Triple } from "@/config/table";
import type { Rule } from "../activity";
import { any, type Const, type Cost, tries } from "./tries";

interface Auction extends Const<{ costs: Cost; rewards: Cost }> {
  /** Who bids, with what they say; the final one is a spirit. */
  t_npc_bid_talk: readonly { npcCode: number; text: readonly string[]; isFinalNpc?: number }[];
  t_npc_advice_talk: readonly { text1: string }[];
}

/** What a request does, its `type`. */
export enum Do { Start = 1, Again, Sell, Demo }

export interface AuctionData {
  /** 0 while there is nothing to appraise. */
  curRound: number;
  isFinish?: boolean;
  curNpcCode?: number;
  curRoundMoney: number;
  lastNpcCode?: number;
  lastRoundMoney?: number;
  /** It costs nothing, and pays nothing. */
  isDemo?: boolean;
}

export const priceOf = ({ t_const: { rewards: [[type, code]] } }: Pick<Auction, "t_const">, { curRoundMoney }: AuctionData): Triple =>
  [type, code, curRoundMoney];

/** Antiques to appraise, round by round. */
export const auction: Rule<Auction, AuctionData> = ({ config }) => tries(any(config.t_const.costs));
auction.fresh = { curRound: 0, curRoundMoney: 0 };
