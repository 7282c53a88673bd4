import type { Triple } from "@/config/table";
import { MathUtils } from "@/extension/utils/MathUtils";
import type { Rule } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";
import type { TimedRow } from "./timedOffers";
import { type Const, type Cost, tries } from "./tries";

/** The columns of a field with as many rows; holes count from 1. */
export const COLUMNS = 6;
export const HOLES = COLUMNS * COLUMNS;
/** The holes that a queen or a king sits on. */
export const COVERED: readonly number[] = [15, 16, 21, 22];

export enum Act362RatType {
  Normal,
  Queen,
  King,
}

/** Gifts for money have ids from 10100 on; those before pay with what the player holds. */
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
  /** So many strikes call a queen and a king, and so many fell them. */
  hit_num_q: number;
  hit_num_k: number;
  need_num_q: number;
  need_num_k: number;
  reward_q?: readonly Triple[];
  reward_k?: readonly Triple[];
  /** The market that takes what moles drop. */
  ext_code?: number;
}

export interface MolesConfig extends Const<Limits> {
  t_gift?: readonly Gift[];
  t_gifts?: readonly Gift[];
  /** What a mole drops, each as often as its weight. */
  t_drop?: readonly { rewards: readonly Triple[]; weight: number }[];
}

export interface MolesData {
  /** A bit by each hole that is empty: more than 32 of them. */
  map: number;
  lastQueenNum: number;
  lastKingNum: number;
  /** The strikes that whoever sits there has taken. */
  specialNum: number;
  giftMap: (readonly [id: number, endDt: number])[];
  /** The day that has had its gift. */
  giftDay?: number;
  /** The holes that the last strike has hit, with what fell out. */
  thisMap: (readonly [hole: number, ...drops: Triple[]])[];
  /** The holes that have a new mole since. */
  addMap: number[];
  /** All strikes of the run. */
  strikes: number;
}

export interface MoleGiftRow extends TimedRow {
  icon?: string;
}

export const isEmpty = ({ map }: Pick<MolesData, "map">, hole: number): boolean => MathUtils.checkBit(map, hole);

/** Who sits in the middle of the field; the queen comes first. */
export function specialOf({ t_const }: Pick<MolesConfig, "t_const">, data: Partial<MolesData>): Act362RatType {
  const { lastQueenNum = 0, lastKingNum = 0 } = data;
  if (lastQueenNum >= t_const.hit_num_q) return Act362RatType.Queen;
  return lastKingNum >= t_const.hit_num_k ? Act362RatType.King : Act362RatType.Normal;
}

/** Moles to hit, which bring gifts to buy. Gifts are rows also while they aren't on offer: one may be paid for already. */
export const moles: Rule<MolesConfig, MolesData, MoleGiftRow> = ({ config, data, now }) => {
  const offered = new Map(data.giftMap);
  const gifts = [...(config.t_gift ?? []), ...(config.t_gifts ?? [])];
  return [
    ...tries(config.t_const.cost).map((row) => ({ ...row, endDt: 0 })),
    ...gifts.map(({ g_id: id, s_id: goods, name: title, ...gift }) => {
      const endDt = offered.get(id) ?? 0;
      const status = endDt > now ? Status.CANBUY : Status.UNAVAILABLE;
      return { id, args: { gid: id }, isOperation: true, status, endDt, title, ...gift, ...(goods && { goods }) };
    }),
  ];
};
moles.fresh = { map: 0, lastQueenNum: 0, lastKingNum: 0, specialNum: 0, giftMap: [], thisMap: [], addMap: [], strikes: 0 };
