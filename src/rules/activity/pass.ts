import type { Triple } from "@/config/table";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import type { EExpType_Exp_Enum as Exp } from "@/proxy/proto/ExpProto";
import type { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { claimStatus, listOf, type ListRule, type Row, type RuleInput } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";
import { DAY } from "../serverZone";

/** A level with both tracks, or only with the paid one. */
type SentLevel =
  | readonly [level: number, free: readonly Triple[], paid: readonly Triple[], isBig?: boolean]
  | readonly [level: number, paid: readonly Triple[]];

/** Settings of a pass in one of its orders (seasons), which follow each other. Servers may omit unused fields. */
type SentOrder = readonly [
  code: number,
  /** Id of the paid track's goods, unless the player's `rechargeLevel` names others. */
  goods: number,
  /** Duration in seconds from the player's first look; 0 for the activity's own end. */
  seconds: number,
  /** Days after the player's creation when it opens; or the stage at which it opens, or to which it leads. */
  after: number,
  levels: readonly SentLevel[],
  /** Experience for each level, from level 0 on. Empty if stages are the levels. */
  exps: readonly (readonly [level: number, exp: number])[],
  /** Levels granted with the paid track. */
  granted: number,
  /** Value of the paid track as a multiple of its price. */
  rebate: number,
  /** Price of one level in diamonds; 0 if levels aren't sold. */
  price: number,
  /** Kind of experience that advances it. Only the server uses it. */
  exp: Exp | 0,
  /** Model of the displayed hero. If there is one, the paid track is offered once a day. */
  model: string,
  /** Progress that counts in place of experience. Only the server uses it. */
  reached: When | 0,
  /** 1 if its page doesn't lead to the daily tasks. */
  hidesTasks: 0 | 1,
];

export interface PassData {
  /** When the pass began for the player. */
  triggerDt: number;
  orderCode: number;
  level: number;
  /** Experience towards the next level. */
  exp: number;
  isPurchase: boolean;
  /** Id of the paid track's goods; 0 for those of the order. */
  rechargeLevel: number;
  /** Claims by `level`, or by `code` for stages of the canyon. */
  targeted: { level?: number; code?: number; isFreeTarget?: boolean; isBuyTarget?: boolean }[];
  /** The levels, for the pass of the idle stages. */
  rewardsConfs?: readonly SentLevel[];
  /** End of a returning player's pass. Levels are only sold on its last day. */
  endTime?: number;
}

export interface PassRow extends Row {
  /** The paid track, further levels, a level's free or paid reward, or a task. */
  kind: "track" | "levels" | "free" | "paid" | "task";
  isBig?: boolean;
}

/** Some passes have their own tasks beside the orders. */
type SentPass = readonly SentOrder[] | readonly [orders: readonly SentOrder[], tasks: unknown];

function readLevel(sent: SentLevel) {
  const [level, free, paid, isBig = false] = sent.length === 2 ? [sent[0], [], sent[1]] : sent;
  return { level, free, paid, isBig };
}

function readOrder([code, goods, seconds, after, levels, exps, granted, rebate, price, exp, model, reached, hidesTasks]: SentOrder) {
  return {
    code, goods, seconds, after: after ?? 0, levels: listOf(levels).map(readLevel),
    exps: listOf(exps).map(([level, num]) => ({ level, num })),
    granted: granted ?? 0, rebate: rebate ?? 0, price, exp, model, reached, hidesTasks,
  };
}

const hasTasks = (sent: SentPass): sent is readonly [readonly SentOrder[], unknown] => Array.isArray(sent[0]?.[0]);
export const readPass = (sent: SentPass) => ({ orders: (hasTasks(sent) ? sent[0] : sent).map(readOrder) });
export type PassState = Pick<RuleInput<ReturnType<typeof readPass>, PassData>, "code" | "config" | "data">;

/** Passes whose `orderCode` is a code. For others it's a position, from 1. */
const BY_CODE: readonly number[] = [Act.ModuleWarOrder, Act.TrialBossOrder, Act.DailyFortressWarOrder, Act.CanyonWarOrder];

/** Returns the player's current order; the first one if the data names none. */
export function orderOf({ code: activity, config: { orders }, data: { orderCode, rewardsConfs } }: PassState) {
  const code = orderCode || 1;
  const isPosition = !BY_CODE.includes(activity);
  const order = isPosition ? orders[code - 1] : orders.find((candidate) => candidate.code === code);
  if (!order) return undefined;
  const { exps } = order;
  const levels = rewardsConfs ? listOf(rewardsConfs).map(readLevel) : order.levels;
  return {
    ...order, code, levels,
    last: Math.max(0, ...(exps.length ? exps : levels).map(({ level }) => level)),
    /** Returns the experience for the next level; undefined at the last one. */
    expAfter: (level: number): number | undefined => exps.find((next) => next.level === level + 1)?.num,
  };
}

/** Returns the level that a claim belongs to. */
export const levelOf = ({ level, code }: PassData["targeted"][number]): number | undefined => code ?? level;

/** Returns the time at which it ends for the player; 0 for never or if it hasn't started. */
export function passEnd({ config, data: { triggerDt }, endDt }: Omit<PassState, "code"> & { endDt: number }): number {
  const seconds = config.orders[0]?.seconds;
  if (!seconds) return endDt;
  const ownEnd = triggerDt ? triggerDt + seconds : 0;
  return endDt ? Math.min(ownEnd, endDt) : ownEnd;
}

/** Row ids above those of all levels. */
const IDS = { track: 10001, levels: 10002 };

/** Returns the row that sells the paid track. */
export const trackOf = (rows: readonly PassRow[]): PassRow => rows.find(({ kind }) => kind === "track")!;

/** Levels with a free and a paid reward. Both rows of a level have the same id. */
export const pass: ListRule<typeof readPass, PassData, PassRow> = (context) => {
  const order = orderOf(context);
  if (!order) return [];
  const { level: currentLevel, isPurchase, rechargeLevel, targeted, endTime = 0 } = context.data;
  const { levels, price, last } = order;
  const isEarly = isPurchase && endTime - context.now >= DAY;
  const offerStatus = currentLevel < last ? Status.CANBUY : Status.HASBUY;
  const isOperation = context.code === Number(Act.HangUpSystemWarOrder);
  return [
    { id: IDS.track, kind: "track", goods: rechargeLevel || order.goods, status: isPurchase ? Status.HASBUY : Status.CANBUY },
    {
      id: IDS.levels, kind: "levels", costs: [[1, 1, price]], remaining: last - currentLevel, key: currentLevel, max: last,
      isHidden: isEarly, status: isPurchase && price && !isEarly ? offerStatus : Status.UNAVAILABLE,
    },
    ...levels.flatMap(({ level: id, free, paid, isBig }): PassRow[] => {
      const claim = targeted.find((known) => levelOf(known) === id);
      const isReached = id <= currentLevel;
      const paidStatus = isPurchase ? claimStatus(isReached, claim?.isBuyTarget) : Status.GO_RECHARGE;
      const args = { code: id, orderCode: order.code };
      const rows: PassRow[] = [
        { id, args, isOperation, isBig, kind: "free", rewards: free, status: claimStatus(isReached, claim?.isFreeTarget) },
        { id, args, isOperation, isBig, kind: "paid", rewards: paid, status: paidStatus },
      ];
      return rows.filter(({ rewards }) => rewards?.length);
    }),
  ];
};
pass.readConfig = readPass;
pass.initialData = { triggerDt: 0, orderCode: 0, level: 0, exp: 0, isPurchase: false, rechargeLevel: 0, targeted: [] };
