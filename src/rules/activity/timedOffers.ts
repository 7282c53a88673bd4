import type { Triple } from "@/config/table";
import type { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { listOf, type ListRule, parseList, type Row } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";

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
    const offerStatus = row.endDt < now ? Status.UNAVAILABLE : Status.CANBUY;
    return { ...row, status: isBought ? Status.HASBUY : offerStatus };
  });

/** Whether a gift is on offer. Games with gifts also have a row for the price of a try. */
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

type SentPassGift = readonly [type: GiftType, goods: number, unused: null, rewards: readonly Triple[]];
const readPassGifts = (sent: readonly SentPassGift[]) => sent.map(([type, goods, , rewards]) => ({ type, goods, rewards }));

export interface PassGiftData {
  timeLimit: Record<number, { giftType: GiftType; endDt: number }>;
  targeted: number[];
}

/** A gift's code is its type times this, plus the player's progress. */
export const CODES_PER_TYPE = 10000;

export const passGift: ListRule<typeof readPassGifts, PassGiftData, TimedRow> = ({ config, data: { timeLimit, targeted }, now }) =>
  offerRows(now, Object.entries(timeLimit).flatMap(([code, { giftType, endDt }]) => {
    const id = Number(code);
    const { goods, rewards } = config.find(({ type }) => type === giftType) ?? {};
    return goods ? [{ id, goods, rewards, endDt, mode: giftType, isBought: targeted.includes(id) }] : [];
  }));
passGift.readConfig = readPassGifts;
passGift.initialData = { timeLimit: {}, targeted: [] };

// For a player's first days

/** `day` is that of a player's life on which the gift is offered. */
type SentNewRole = readonly [
  id: number, goods: number, day: number, rewards: readonly Triple[], unused: null, picture: string, title: string, oldPrice?: number,
];
const readNewRole = (sent: readonly SentNewRole[]) =>
  sent.map(([id, goods, day, rewards, , picture, title, oldPrice = 0]) => ({ id, goods, day, rewards, picture, title, oldPrice }));

export interface NewRoleData {
  giftL: [code: number, endDt: number][];
  targeted: number[];
}

export interface NewRoleRow extends TimedRow {
  picture: string;
}

export const newRole: ListRule<typeof readNewRole, NewRoleData, NewRoleRow> = ({ config, data: { giftL, targeted }, now }) =>
  offerRows(now, giftL.flatMap(([code, endDt]) => {
    const gift = config.findLast(({ id }) => id === code);
    return gift ? [{ ...gift, endDt, isBought: targeted.includes(code) }] : [];
  })) as NewRoleRow[];
newRole.readConfig = readNewRole;
newRole.initialData = { giftL: [], targeted: [] };

// For tasks

type SentTaskGift = readonly [
  id: number, goods: number, unused: unknown, rewards: readonly Triple[], unused4: unknown, unused5: unknown,
  worth?: number | null, avatar?: number, title?: string,
  /** What triggers it, and how often that must happen. */
  when?: When, target?: number,
];
type SentTaskGifts = readonly [0, 0, 0, 0, 0, gifts: readonly SentTaskGift[], hasButton?: number];

const DEFAULT_WORTH = 5;

const readTaskGifts = ([, , , , , gifts, hasButton]: SentTaskGifts) => ({
  gifts: listOf(gifts).map(([id, goods, , rewards, , , worth, avatar, title, when, target = 1]) => (
    { id, goods, rewards, worth: worth || DEFAULT_WORTH, avatar, title, when, target }
  )),
  hasButton: hasButton === 1,
});

export interface TaskGiftData {
  /** Triggered gifts. `st` is when it happened, and `dua` for how many seconds they are offered. */
  giftL: { code: number; times?: number; st: number; dua: number }[];
}

export const taskGift: ListRule<typeof readTaskGifts, TaskGiftData, TimedRow> = ({ config: { gifts }, data: { giftL }, now }) => {
  // An order of the last run may be paid in this one, where the gift hasn't been triggered.
  const otherGifts = gifts.filter(({ id }) => !giftL.some(({ code }) => code === id));
  const expired = otherGifts.map(({ id }) => ({ code: id, times: 0, st: 0, dua: 0 }));
  return offerRows(now, [...giftL, ...expired].flatMap(({ code, times, st, dua }) => {
    const gift = gifts.find(({ id }) => id === code);
    if (!gift) return [];
    const { id, goods, rewards, title, worth, avatar } = gift;
    return [{ id, goods, rewards, title, worth, avatar, endDt: st + dua, isBought: !!times }];
  }));
};
taskGift.readConfig = readTaskGifts;
taskGift.initialData = { giftL: [] };

// For growth

type SentTriggerGift = readonly [
  id: number, goods: number, rewards: readonly Triple[], seconds: number, title: string, trigger: number, level: number,
];
const readTriggerGifts = ([gifts]: readonly [gifts: readonly SentTriggerGift[]]) =>
  gifts.map(([id, goods, rewards, seconds, title, trigger, level]) => ({ id, goods, rewards, seconds, title, trigger, level }));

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

export const triggerGift: ListRule<typeof readTriggerGifts, TriggerGiftData, TimedRow> = ({ config, data, now }) =>
  offerRows(now, triggeredOf(data).flatMap(({ code, triggerDt, isBought = false }) => {
    const gift = config.find(({ id }) => id === code);
    if (!gift) return [];
    const { id, goods, rewards, seconds, title } = gift;
    return [{ id, goods, rewards, title, endDt: triggerDt + seconds, isBought }];
  }));
triggerGift.readConfig = readTriggerGifts;
triggerGift.initialData = { gifts: "[]" };

// For players who haven't paid yet

type SentNoRecharge = readonly [id: number, goods: number, rewards: readonly Triple[], title: string, oldPrice: number];
const readNoRecharge = (sent: readonly SentNoRecharge[]) =>
  sent.map(([id, goods, rewards, title, oldPrice]) => ({ id, goods, rewards, title, oldPrice }));

export interface NoRechargeData {
  giftL: { code: number; dt: number; isBought?: boolean }[];
}

export const noRecharge: ListRule<typeof readNoRecharge, NoRechargeData, TimedRow> = ({ config, data, now }) =>
  offerRows(now, data.giftL.flatMap(({ code, dt, isBought = false }) => {
    const gift = config.find(({ id }) => id === code);
    return gift ? [{ ...gift, endDt: dt, isBought }] : [];
  }));
noRecharge.readConfig = readNoRecharge;
noRecharge.initialData = { giftL: [] };

// For the duration of a festival

type SentPack = readonly [
  id: number, goods: number, unused: null, rewards: readonly Triple[], unused4?: null, unused5?: null, unused6?: null, worth?: number,
];

const readPacks = (sent: readonly SentPack[]) => sent.map(([id, goods, , rewards, , , , worth]) => ({ id, goods, rewards, worth }));

interface FestivalPacksData {
  /** The packs on offer, if a server doesn't offer all of them. */
  giftL?: [code: number, endDt: number][];
  targeted: number[];
}

export const festivalPacks: ListRule<typeof readPacks, FestivalPacksData, TimedRow> = ({ config, data, now, endDt }) => {
  const { giftL, targeted } = data;
  const offered = giftL ? config.filter(({ id }) => giftL.some(([code, packEndDt]) => code === id && packEndDt >= now)) : config;
  return offerRows(now, offered.map((pack) => ({ ...pack, endDt: endDt || Infinity, isBought: targeted.includes(pack.id) })));
};
festivalPacks.readConfig = readPacks;
festivalPacks.initialData = { targeted: [] };
