import type { Triple } from "@/config/table";
import type { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { parseList, type Row, type Rule } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";
import { isClaimedIn } from "./ladder";

/** A gift sold for money for a limited time after the player has triggered it. */
export interface TimedRow extends Row {
  endDt: number;
  /** The regular price. */
  oldPrice?: number;
  /** Value as a multiple of the price. */
  worth?: number;
  /** Avatar that presents the offer. */
  avatar?: number;
  /** Game mode that triggered it. */
  mode?: GiftType;
}

type Offer = Omit<TimedRow, "status"> & { isBought: boolean };

/** Keeps expired offers, since an order made in time may be paid late. */
const offerRows = (now: number, offers: readonly Offer[]): TimedRow[] =>
  offers.map(({ isBought, ...row }) => {
    const open = row.endDt < now ? Status.UNAVAILABLE : Status.CANBUY;
    return { ...row, status: isBought ? Status.HASBUY : open };
  });

export const isLive = ({ status, isTry }: TimedRow): boolean => status === Status.CANBUY && !isTry;

/** Returns the earliest end of the current offers; 0 if there are none. */
export function nextEnd(rows: readonly TimedRow[]): number {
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

/** A gift's code is its type times this, plus the player's progress. */
export const GIFT_TYPE = 10000;

export const passGift: Rule<PassGiftConfig, PassGiftData, TimedRow> = ({ config, data: { timeLimit, targeted }, now }) =>
  offerRows(now, Object.entries(timeLimit).flatMap(([code, { giftType, endDt }]) => {
    const [, goods, , rewards] = config.find(([type]) => type === giftType) ?? [];
    return goods ? [{ id: Number(code), goods, rewards, endDt, mode: giftType, isBought: isClaimedIn(targeted)(Number(code)) }] : [];
  }));
passGift.initialData = { timeLimit: {}, targeted: [] };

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
  offerRows(now, giftL.flatMap(([id, endDt]) => {
    const found = config.findLast(([code]) => code === id);
    if (!found) return [];
    const [, goods, , rewards, , picture, title, oldPrice = 0] = found;
    return [{ id, goods, rewards, endDt, picture, title, oldPrice, isBought: isClaimedIn(targeted)(id) }];
  })) as NewRoleRow[];
newRole.initialData = { giftL: [], targeted: [] };

// For tasks

export type TaskGift = readonly [
  code: number, goods: number, unused: unknown, rewards: readonly Triple[], unused4: unknown, unused5: unknown,
  worth?: number | null, avatar?: number, title?: string,
  /** What triggers it, and how often that must happen. */
  when?: When, target?: number,
];
export type TaskGiftConfig = readonly [0, 0, 0, 0, 0, gifts: readonly TaskGift[], hasButton?: number];

export interface TaskGiftData {
  giftL: { code: number; times?: number; st: number; dua: number }[];
}

const WORTH = 5;

export const taskGift: Rule<TaskGiftConfig, TaskGiftData, TimedRow> = ({ config: [, , , , , gifts], data: { giftL }, now }) => {
  // An order of the last run may be paid in this one, where the gift hasn't been triggered.
  const others = gifts.filter(([id]) => !giftL.some(({ code }) => code === id)).map(([code]) => ({ code, times: 0, st: 0, dua: 0 }));
  return offerRows(now, [...giftL, ...others].flatMap(({ code, times, st, dua }) => {
    const found = gifts.find(([id]) => id === code);
    if (!found) return [];
    const [id, goods, , rewards, , , worth, avatar, title] = found;
    return [{ id, goods, rewards, title, worth: worth || WORTH, avatar, endDt: st + dua, isBought: !!times }];
  }));
};
taskGift.initialData = { giftL: [] };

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

export const triggeredOf = ({ gifts }: TriggerGiftData): TriggeredGift[] => parseList(gifts);

export const triggerGift: Rule<TriggerGiftConfig, TriggerGiftData, TimedRow> = ({ config: [gifts], data, now }) =>
  offerRows(now, triggeredOf(data).flatMap(({ code, triggerDt, isBought = false }) => {
    const found = gifts.find(([id]) => id === code);
    if (!found) return [];
    const [id, goods, rewards, seconds, title] = found;
    return [{ id, goods, rewards, title, endDt: triggerDt + seconds, isBought }];
  }));
triggerGift.initialData = { gifts: "[]" };

// For players who haven't paid yet

export type NoRechargeConfig = readonly (readonly [
  code: number, goods: number, rewards: readonly Triple[], title: string, oldPrice: number,
])[];

export interface NoRechargeData {
  giftL: { code: number; dt: number; isBought?: boolean }[];
}

export const noRecharge: Rule<NoRechargeConfig, NoRechargeData, TimedRow> = ({ config, data, now }) =>
  offerRows(now, data.giftL.flatMap(({ code, dt, isBought = false }) => {
    const found = config.find(([id]) => id === code);
    if (!found) return [];
    const [id, goods, rewards, title, oldPrice] = found;
    return [{ id, goods, rewards, title, oldPrice, endDt: dt, isBought }];
  }));
noRecharge.initialData = { giftL: [] };

// For the duration of a festival

export type FestivalPack = readonly [
  code: number, goods: number, unused: null, rewards: readonly Triple[], unused4?: null, unused5?: null, unused6?: null, worth?: number,
];

export const festivalPacks: Rule<readonly FestivalPack[], { targeted: number[] }, TimedRow> = ({
  config, data: { targeted }, now, endDt,
}) =>
  offerRows(now, config.map(([id, goods, , rewards, , , , worth]) => (
    { id, goods, rewards, worth, endDt: endDt || Infinity, isBought: isClaimedIn(targeted)(id) }
  )));
festivalPacks.initialData = { targeted: [] };
