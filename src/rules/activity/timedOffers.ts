import type { Triple } from "@/config/table";
import type { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import type { Row, Rule } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";
import { among } from "./ladder";

/** A gift for money that the player has set off, for some time. */
export interface TimedRow extends Row {
  endDt: number;
  /** What it would cost otherwise. */
  oldPrice?: number;
  /** How many times its price it's worth. */
  worth?: number;
  /** Who presents it. */
  avatar?: number;
  /** Where it was set off. */
  mode?: GiftType;
}

type Offer = Omit<TimedRow, "status"> & { isBought: boolean };

/** Also those that are over: what has been ordered in time may be paid late. */
const statesAt = (now: number, offers: readonly Offer[]): TimedRow[] =>
  offers.map(({ isBought, ...row }) => {
    const open = row.endDt < now ? Status.UNAVAILABLE : Status.CANBUY;
    return { ...row, status: isBought ? Status.HASBUY : open };
  });

export const isLive = ({ status, isTry }: TimedRow): boolean => status === Status.CANBUY && !isTry;

/** The earliest end of those on offer; 0 without any. */
export function endOf(rows: readonly TimedRow[]): number {
  const ends = rows.filter(isLive).map(({ endDt }) => endDt);
  return ends.length ? Math.min(...ends) : 0;
}

// For progress in game modes

export enum GiftType {
  TimeGift = 1,
  PassGift = 2,
  ValleyGuardBattleGift = 3,
  AbyssLabyrinthGift = 4,
}

export type PassGiftConfig = readonly (readonly [type: GiftType, goods: number, unused: null, rewards: readonly Triple[]])[];

export interface PassGiftData {
  timeLimit: Record<number, { giftType: GiftType; endDt: number }>;
  targeted: number[];
}

/** A gift's code tells how far the player had come. */
export const GIFT_TYPE = 10000;

export const passGift: Rule<PassGiftConfig, PassGiftData, TimedRow> = ({ config, data: { timeLimit, targeted }, now }) =>
  statesAt(now, Object.entries(timeLimit).flatMap(([code, { giftType, endDt }]) => {
    const [, goods, , rewards] = config.find(([type]) => type === giftType) ?? [];
    return goods ? [{ id: Number(code), goods, rewards, endDt, mode: giftType, isBought: among(targeted)(Number(code)) }] : [];
  }));
passGift.fresh = { timeLimit: {}, targeted: [] };

// For a player's first days

export type NewRoleConfig = readonly (readonly [
  code: number, goods: number, day: number, rewards: readonly Triple[], unused: null, picture: string, title: string, oldPrice?: number,
])[];

export interface NewRoleData {
  giftL: [code: number, endDt: number][];
  targeted: number[];
}

export interface NewRoleRow extends TimedRow {
  picture: string;
}

export const newRole: Rule<NewRoleConfig, NewRoleData, NewRoleRow> = ({ config, data: { giftL, targeted }, now }) =>
  statesAt(now, giftL.flatMap(([id, endDt]) => {
    const found = config.findLast(([code]) => code === id);
    if (!found) return [];
    const [, goods, , rewards, , picture, title, oldPrice = 0] = found;
    return [{ id, goods, rewards, endDt, picture, title, oldPrice, isBought: among(targeted)(id) }];
  })) as NewRoleRow[];
newRole.fresh = { giftL: [], targeted: [] };

// For tasks

export type TaskGift = readonly [
  code: number, goods: number, unused: unknown, rewards: readonly Triple[], unused4: unknown, unused5: unknown,
  worth?: number | null, avatar?: number, title?: string,
  /** What sets it off, and how often it takes. */
  when?: When, target?: number,
];
export type TaskGiftConfig = readonly [0, 0, 0, 0, 0, gifts: readonly TaskGift[], hasButton?: number];

export interface TaskGiftData {
  giftL: { code: number; times?: number; st: number; dua: number }[];
}

const WORTH = 5;

export const taskGift: Rule<TaskGiftConfig, TaskGiftData, TimedRow> = ({ config: [, , , , , gifts], data: { giftL }, now }) => {
  // What was ordered in the last run may be paid in this one, which hasn't set it off.
  const others = gifts.filter(([id]) => !giftL.some(({ code }) => code === id)).map(([code]) => ({ code, times: 0, st: 0, dua: 0 }));
  return statesAt(now, [...giftL, ...others].flatMap(({ code, times, st, dua }) => {
    const found = gifts.find(([id]) => id === code);
    if (!found) return [];
    const [id, goods, , rewards, , , worth, avatar, title] = found;
    return [{ id, goods, rewards, title, worth: worth || WORTH, avatar, endDt: st + dua, isBought: !!times }];
  }));
};
taskGift.fresh = { giftL: [] };

// For growth

export type TriggerGiftConfig = readonly [gifts: readonly (readonly [
  code: number, goods: number, rewards: readonly Triple[], seconds: number, title: string, trigger: number, level: number,
])[]];

export interface TriggeredGift {
  uuid: string;
  code: number;
  triggerType: number;
  triggerDt: number;
  isBought?: boolean;
}

export interface TriggerGiftData {
  /** Gifts as JSON. */
  gifts: string;
}

export const triggeredOf = ({ gifts }: TriggerGiftData): TriggeredGift[] => (gifts ? (JSON.parse(gifts) as TriggeredGift[]) : []);

export const triggerGift: Rule<TriggerGiftConfig, TriggerGiftData, TimedRow> = ({ config: [gifts], data, now }) =>
  statesAt(now, triggeredOf(data).flatMap(({ code, triggerDt, isBought = false }) => {
    const found = gifts.find(([id]) => id === code);
    if (!found) return [];
    const [id, goods, rewards, seconds, title] = found;
    return [{ id, goods, rewards, title, endDt: triggerDt + seconds, isBought }];
  }));
triggerGift.fresh = { gifts: "[]" };

// For who hasn't paid yet

export type NoRechargeConfig = readonly (readonly [
  code: number, goods: number, rewards: readonly Triple[], title: string, oldPrice: number,
])[];

export interface NoRechargeData {
  giftL: { code: number; dt: number; isBought?: boolean }[];
}

export const noRecharge: Rule<NoRechargeConfig, NoRechargeData, TimedRow> = ({ config, data, now }) =>
  statesAt(now, data.giftL.flatMap(({ code, dt, isBought = false }) => {
    const found = config.find(([id]) => id === code);
    if (!found) return [];
    const [id, goods, rewards, title, oldPrice] = found;
    return [{ id, goods, rewards, title, oldPrice, endDt: dt, isBought }];
  }));
noRecharge.fresh = { giftL: [] };

// For as long as a festival lasts

export type FestivalPack = readonly [
  code: number, goods: number, unused: null, rewards: readonly Triple[], unused4?: null, unused5?: null, unused6?: null, worth?: number,
];

export const festivalPacks: Rule<readonly FestivalPack[], { targeted: number[] }, TimedRow> = ({
  config, data: { targeted }, now, endDt,
}) =>
  statesAt(now, config.map(([id, goods, , rewards, , , , worth]) => (
    { id, goods, rewards, worth, endDt: endDt || Infinity, isBought: among(targeted)(id) }
  )));
festivalPacks.fresh = { targeted: [] };
