import type { Triple } from "@/config/table";
import type { EExpType_Exp_Enum as Exp } from "@/proxy/proto/ExpProto";
import type { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { type Given, type Row, type Rule, stateOf } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";
import { DAY } from "../serverZone";

type Level = readonly [level: number, free: readonly Triple[], paid: readonly Triple[], isBig?: boolean];

/** What a pass is during one of its orders, which follow each other. */
export type OrderRow = readonly [
  code: number,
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
  /** The kind of experience that advances it. */
  exp: Exp | 0,
  /** A hero's. With one the paid track is offered once a day. */
  model: string,
  /** What the player reaches, in place of experience. */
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
  targeted: { level: number; isFreeTarget?: boolean; isBuyTarget?: boolean }[];
  /** The end of a returning player's pass, which sells levels on its last day alone. */
  endTime?: number;
}

export interface PassRow extends Row {
  /** The paid track itself, further levels, a level's reward on one of both tracks, or a task. */
  of: "track" | "levels" | "free" | "paid" | "task";
  isBig?: boolean;
}

export type Order = ReturnType<typeof named>;

const named = ([code, goods, seconds, after, levels, exps, granted, rebate, price, exp, model, reached, isPlayed]: OrderRow) => ({
  code, goods, seconds, after, levels, exps, granted, rebate, price, exp, model, reached, isPlayed,
  last: Math.max(0, ...levels.map(([level]) => level)),
  /** What the next level takes; nothing at the last one. */
  expAfter: (level: number): number | undefined => exps.find(([next]) => next === level + 1)?.[1],
});

/** Some have tasks of their own beside their orders. */
export type PassConfig = readonly OrderRow[] | readonly [orders: readonly OrderRow[], tasks: unknown];
export type Known = Pick<Given<PassConfig, PassData>, "config" | "data">;

const hasTasks = (config: PassConfig): config is readonly [readonly OrderRow[], unknown] => Array.isArray(config[0]?.[0]);
export const ordersOf = (config: PassConfig): readonly OrderRow[] => (hasTasks(config) ? config[0] : config);

/** The order that holds for the player; the first one without a word of it. */
export function orderOf({ config, data: { orderCode } }: Known): Order | undefined {
  const row = ordersOf(config).find(([code]) => code === (orderCode || 1));
  return row && named(row);
}

/** When it ends for the player; 0 for never. */
export function passEnd({ config, data: { triggerDt }, endDt }: Known & { endDt: number }): number {
  const seconds = ordersOf(config)[0]?.[2];
  const ownEnd = triggerDt && seconds ? triggerDt + seconds : 0;
  return ownEnd && endDt ? Math.min(ownEnd, endDt) : ownEnd || endDt;
}

/** Above those of all levels. */
const [TRACK, LEVELS] = [10001, 10002];

/** Levels with a free reward and a paid one, which a purchase opens; both go by the level's id. */
export const pass: Rule<PassConfig, PassData, PassRow> = (given) => {
  const order = orderOf(given);
  if (!order) return [];
  const { level: now = 0, isPurchase, targeted = [], endTime = 0 } = given.data;
  const { goods, levels, price, last } = order;
  const isEarly = isPurchase && endTime - given.now >= DAY;
  return [
    { id: TRACK, of: "track", goods, status: isPurchase ? Status.HASBUY : Status.CANBUY },
    {
      id: LEVELS, of: "levels", costs: [[1, 1, price]], left: last - now, key: now, max: last,
      isHidden: isEarly, status: !isPurchase || !price || isEarly ? Status.UNAVAILABLE : now < last ? Status.CANBUY : Status.HASBUY,
    },
    ...levels.flatMap(([id, free, paid, isBig = false]): PassRow[] => {
      const taken = targeted.find(({ level }) => level === id);
      const args = { code: id, orderCode: order.code };
      const rows: PassRow[] = [
        { id, args, of: "free", rewards: free, status: stateOf(id <= now, taken?.isFreeTarget), isBig },
        { id, args, of: "paid", rewards: paid, status: isPurchase ? stateOf(id <= now, taken?.isBuyTarget) : Status.GO_RECHARGE, isBig },
      ];
      return rows.filter(({ rewards }) => rewards?.length);
    }),
  ];
};
