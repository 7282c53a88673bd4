import type { Triple } from "@/config/table";
import type { Rule } from "../activity";
import { type Const, type Cost, oneUnit, tries } from "./tries";

interface Sailing extends Const<{ cost: Cost }> {
  t_reward_n: readonly { rewards: readonly Triple[]; weight: number }[];
}

export interface Sailor {
  rank: number;
  /** In metres. */
  key: number;
  playerBaseInfo: { name: string; serverId?: number };
}

export interface SailingData {
  mileage: number;
  /** The player's own rank, and the players before and after it, nearest last. */
  self?: Sailor;
  rankPre: Sailor[];
  rankAft: Sailor[];
  /** The top ranks, shown to players without a rank. */
  rankOther: Sailor[];
}

/** Each try gives a reward and moves the ship forward. */
export const sailing: Rule<Sailing, SailingData> = ({ config }) => tries(oneUnit(config.t_const.cost));
sailing.initialData = { mileage: 0, rankPre: [], rankAft: [], rankOther: [] };
