import type { Triple } from "@/config/table";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import type { EExpType_Exp_Enum as Exp } from "@/proxy/proto/ExpProto";
import type { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { type Given, listOf, type Row, type Rule, stateOf } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";
import { DAY } from "../serverZone";

type Level = readonly [level: number, free: readonly Triple[], paid: readonly Triple[], isBig?: boolean];

/** What a pass is during one of its orders, which follow each other. Servers may leave out what a pass has no use for. */
export type OrderRow = readonly [
  code: number,
  /** Unless the player's `rechargeLevel` names others. */
  goods: number,
  /** From the player's first look at it. */
  seconds: number,
  /** Days since the player was created, before it opens; or the stage from which it does, or to which it leads. */
  after: number,
  levels: readonly Level[],
  /** What leads to each level, from level 0 on; nothing where stages are the levels. */
  exps: readonly (readonly [level: number, exp: number])[],
  /** Levels that come with the paid track. */
  granted: number,
  /** How many times its price the paid track is worth. */
  rebate: number,
  /** The price of one level, in diamonds; 0 where levels aren't sold. */
  price: number,
  /** The kind of experience that advances it, for the server. */
  exp: Exp | 0,
  /** A hero's. With one the paid track is offered once a day. */
  model: string,
  /** What the player reaches, in place of experience, for the server. */
  reached: When | 0,
  /** Tasks don't advance it. */
  isPlayed: 0 | 1,
];

export interface PassData {
  triggerDt: number;
  orderCode: number;
  level: number;
  /** Towards the next level. */
  exp: number;
  isPurchase: boolean;
  rechargeLevel: number;
  /** By level, or by `code` where that is a stage of the canyon. */
  targeted: { level?: number; code?: number; isFreeTarget?: boolean; isBuyTarget?: boolean }[];
  /** The levels of the idle stages' pass. */
  rewardsConfs?: readonly Level[];
  /** The end of a returning player's pass, which sells levels on its last day alone. */
  endTime?: number;
}

export interface PassRow extends Row {
  /** The paid track itself, further levels, a level's reward on one of both tracks, or a task. */
  of: "track" | "levels" | "free" | "paid" | "task";
  isBig?: boolean;
}

export type Order = ReturnType<typeof named>;

/** The only track of a pass is the paid one. */
const bothTracks = (level: Level | readonly [level: number, paid: readonly Triple[]]): Level =>
  level.length === 2 ? [level[0], [], level[1]] : level;

function named(row: OrderRow, ownLevels?: readonly Level[]) {
  const [code, goods, seconds, after, all, needs, granted, rebate, price, exp, model, reached, isPlayed] = row;
  const [levels, exps] = [listOf(ownLevels ?? all).map(bothTracks), listOf(needs)];
  return {
    code, goods, seconds, after, levels, exps, granted: granted ?? 0, rebate: rebate ?? 0, price, exp, model, reached, isPlayed,
    last: Math.max(0, ...(exps.length ? exps : levels).map(([level]) => level)),
    /** What the next level takes; nothing at the last one. */
    expAfter: (level: number): number | undefined => exps.find(([next]) => next === level + 1)?.[1],
  };
}

/** Some have tasks of their own beside their orders. */
export type PassConfig = readonly OrderRow[] | readonly [orders: readonly OrderRow[], tasks: unknown];
export type Known = Pick<Given<PassConfig, PassData>, "code" | "config" | "data">;

const hasTasks = (config: PassConfig): config is readonly [readonly OrderRow[], unknown] => Array.isArray(config[0]?.[0]);
export const ordersOf = (config: PassConfig): readonly OrderRow[] => (hasTasks(config) ? config[0] : config);

/** Their orders go by their codes, those of the others by their places. */
const BY_CODE: readonly number[] = [Act.ModuleWarOrder, Act.TrialBossOrder, Act.DailyFortressWarOrder, Act.CanyonWarOrder];

/** The order that holds for the player; the first one without a word of it. */
export function orderOf({ code, config, data: { orderCode, rewardsConfs } }: Known): Order | undefined {
  const [orders, current] = [ordersOf(config), orderCode || 1];
  const row = BY_CODE.includes(code) ? orders.find(([own]) => own === current) : orders[current - 1];
  return row && { ...named(row, rewardsConfs), code: current };
}

/** Whose claim it is. */
export const levelOf = ({ level, code }: PassData["targeted"][number]): number | undefined => code ?? level;

/** When it ends for the player; 0 for never, or before it has begun. */
export function passEnd({ config, data: { triggerDt }, endDt }: Omit<Known, "code"> & { endDt: number }): number {
  const seconds = ordersOf(config)[0]?.[2];
  if (!seconds) return endDt;
  const ownEnd = triggerDt ? triggerDt + seconds : 0;
  return endDt ? Math.min(ownEnd, endDt) : ownEnd;
}

/** Above those of all levels. */
const IDS = { track: 10001, levels: 10002 };

/** The row that sells the paid track. */
export const trackOf = (rows: readonly PassRow[]): PassRow => rows.find(({ of }) => of === "track")!;

/** Levels with a free reward and a paid one, which a purchase opens; both go by the level's id. */
export const pass: Rule<PassConfig, PassData, PassRow> = (given) => {
  const order = orderOf(given);
  if (!order) return [];
  const { level: now, isPurchase, rechargeLevel, targeted, endTime = 0 } = given.data;
  const { levels, price, last } = order;
  const isEarly = isPurchase && endTime - given.now >= DAY;
  const isOperation = given.code === Number(Act.HangUpSystemWarOrder);
  return [
    { id: IDS.track, of: "track", goods: rechargeLevel || order.goods, status: isPurchase ? Status.HASBUY : Status.CANBUY },
    {
      id: IDS.levels, of: "levels", costs: [[1, 1, price]], left: last - now, key: now, max: last,
      isHidden: isEarly, status: !isPurchase || !price || isEarly ? Status.UNAVAILABLE : now < last ? Status.CANBUY : Status.HASBUY,
    },
    ...levels.flatMap(([id, free, paid, isBig = false]): PassRow[] => {
      const taken = targeted.find((one) => levelOf(one) === id);
      const level = { id, args: { code: id, orderCode: order.code }, isOperation, isBig };
      const rows: PassRow[] = [
        { ...level, of: "free", rewards: free, status: stateOf(id <= now, taken?.isFreeTarget) },
        { ...level, of: "paid", rewards: paid, status: isPurchase ? stateOf(id <= now, taken?.isBuyTarget) : Status.GO_RECHARGE },
      ];
      return rows.filter(({ rewards }) => rewards?.length);
    }),
  ];
};
pass.fresh = { triggerDt: 0, orderCode: 0, level: 0, exp: 0, isPurchase: false, rechargeLevel: 0, targeted: [] };
