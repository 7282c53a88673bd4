import type { Triple } from "@/config/table";
import type { Rule } from "../activity";
import { type Const, type Cost, oneUnit, tries } from "./tries";

interface Auction extends Const<{ costs: Cost; rewards: Cost }> {
  /** The bidders and their lines. The one with `isFinalNpc` is a spirit. */
  t_npc_bid_talk: readonly { npcCode: number; text: readonly string[]; isFinalNpc?: number }[];
  t_npc_advice_talk: readonly { text1: string }[];
}

/** Operations, by the request's `type`. */
export enum Operation { Start = 1, Again, Sell, Demo }

export interface AuctionData {
  /** 0 while no antique is being appraised. */
  curRound: number;
  isFinish?: boolean;
  curNpcCode?: number;
  curRoundMoney: number;
  lastNpcCode?: number;
  lastRoundMoney?: number;
  /** A practice game without price and reward. */
  isDemo?: boolean;
}

export const priceOf = ({ t_const: { rewards: [[type, code]] } }: Pick<Auction, "t_const">, { curRoundMoney }: AuctionData): Triple =>
  [type, code, curRoundMoney];

/** Antiques to appraise in several rounds. */
export const auction: Rule<Auction, AuctionData> = ({ config }) => tries(oneUnit(config.t_const.costs));
auction.initialData = { curRound: 0, curRoundMoney: 0 };
