import type { Triple } from "@/config/table";
import { MathUtils } from "@/extension/utils/MathUtils";
import type { Rule } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";
import type { TimedRow } from "./timedOffers";
import { type Const, type Cost, tries } from "./tries";

/** The field is square. Holes count from 1. */
export const COLUMNS = 6;
export const HOLES = COLUMNS * COLUMNS;
/** Holes covered by a queen or king. */
export const COVERED: readonly number[] = [15, 16, 21, 22];

export enum Act362RatType {
  Normal,
  Queen,
  King,
}

/** Ids from 10100 on are sold for money, lower ones for items. */
interface Gift {
  g_id: number;
  s_id?: number;
  rewards: readonly Triple[];
  name?: string;
  icon?: string;
  costs?: readonly Triple[];
}

interface Limits {
  cost: Cost;
  /** Strikes until a queen or king appears (`hit_num`), and strikes to beat one (`need_num`). */
  hit_num_q: number;
  hit_num_k: number;
  need_num_q: number;
  need_num_k: number;
  reward_q?: readonly Triple[];
  reward_k?: readonly Triple[];
  /** Activity where the moles' drops are exchanged. */
  ext_code?: number;
}

export interface MolesConfig extends Const<Limits> {
  t_gift?: readonly Gift[];
  t_gifts?: readonly Gift[];
  /** A mole's drops, by weight. */
  t_drop?: readonly { rewards: readonly Triple[]; weight: number }[];
}

export interface MolesData {
  /** Bit set of the empty holes. It has more than 32 bits. */
  map: number;
  /** Strikes since the last queen, and since the last king. */
  lastQueenNum: number;
  lastKingNum: number;
  /** Strikes that the present queen or king has taken. */
  specialNum: number;
  giftMap: (readonly [id: number, endDt: number])[];
  /** Day of the last daily gift. */
  giftDay?: number;
  /** Holes hit by the last strike, with their drops. */
  thisMap: (readonly [hole: number, ...drops: Triple[]])[];
  /** Holes that have been refilled since. */
  addMap: number[];
  /** Strikes since the run began. */
  strikes: number;
}

export interface MoleGiftRow extends TimedRow {
  icon?: string;
}

export const isEmpty = ({ map }: Pick<MolesData, "map">, hole: number): boolean => MathUtils.checkBit(map, hole);

/** Returns who covers the middle of the field. The queen has priority. */
export function specialOf({ t_const }: Pick<MolesConfig, "t_const">, data: Partial<MolesData>): Act362RatType {
  const { lastQueenNum = 0, lastKingNum = 0 } = data;
  if (lastQueenNum >= t_const.hit_num_q) return Act362RatType.Queen;
  return lastKingNum >= t_const.hit_num_k ? Act362RatType.King : Act362RatType.Normal;
}

/** Moles to hit, which unlock gifts for a while. Expired gifts stay as rows, since an order may still be paid. */
export const moles: Rule<MolesConfig, MolesData, MoleGiftRow> = ({ config, data, now }) => {
  const endsById = new Map(data.giftMap);
  const gifts = [...(config.t_gift ?? []), ...(config.t_gifts ?? [])];
  return [
    ...tries(config.t_const.cost).map((row) => ({ ...row, endDt: 0 })),
    ...gifts.map(({ g_id: id, s_id: goods, name: title, costs, ...gift }) => {
      const endDt = endsById.get(id) ?? 0;
      const status = endDt > now ? Status.CANBUY : Status.UNAVAILABLE;
      const price = goods ? { goods } : { costs };
      return { id, args: { gid: id }, isOperation: true, status, endDt, title, ...gift, ...price };
    }),
  ];
};
moles.initialData = { map: 0, lastQueenNum: 0, lastKingNum: 0, specialNum: 0, giftMap: [], thisMap: [], addMap: [], strikes: 0 };
