import type { Triple } from "@/config/table";
import { asOperations, type Rule } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";
import { type DrawSteps, ladder } from "./ladder";
import { type Const, type Cost, oneUnit, tries } from "./tries";

/** Operations, by the request's `id`. */
export enum Operation { One = 1, Ten, Claim }

export enum JackpotRewardType { GrandPrix = 1, Only, Limit, Common }

export enum Act413ProRewardState { UNAVAILABLE, AVAILABLE, RECEIVED }
/** By `Act413ProRewardState`. */
const STATUSES = [Status.UNAVAILABLE, Status.AVAILABLE, Status.RECEIVED] as const;

export interface Jackpot {
  itemid: number;
  type: JackpotRewardType;
  reward: readonly Triple[];
  weight: number;
  /** Stock, for `Only` and `Limit` prizes. */
  limit?: number;
}

/** `ui` is the page's look, `round` the number of parts in which it shows the ladder. After `sure` draws the grand prize is certain. */
interface Wheel extends Const<{ ui?: number; cost?: Cost; round?: number; sure: number }> {
  /** The grand prize, then the cells in order. */
  t_jackpot: readonly Jackpot[];
  t_reward: DrawSteps;
}

export interface WheelData {
  accumulatecnt: number;
  /** Draws left until the grand prize is certain. */
  limitcnt: number;
  /** Remaining stock of limited prizes. */
  limitinfo: { item: number; limitcnt?: number }[];
  /** State of every step. */
  accumulatecntinfo: { cnt: number; state: Act413ProRewardState }[];
}

/** How many of a limited prize are left; undefined for others. */
export function stockOf({ limitinfo }: Pick<WheelData, "limitinfo">, { itemid }: Pick<Jackpot, "itemid">): number | undefined {
  const stock = limitinfo.findLast(({ item }) => item === itemid);
  return stock && (stock.limitcnt ?? 0);
}

/** A wheel with ten cells and a grand prize, and a ladder of rewards for turns. The server sends each step's state. */
export const luckyWheel: Rule<Wheel, WheelData> = ({ config: { t_const, t_reward }, data }) => {
  const statusOf = (draws: number): Status => {
    const { state = Act413ProRewardState.UNAVAILABLE } = data.accumulatecntinfo.findLast(({ cnt }) => cnt === draws) ?? {};
    return STATUSES[state];
  };
  const steps = t_reward.map(({ cnt: max, rewards }, i) => ({ id: i + 1, max, rewards }));
  const rows = ladder(steps, data.accumulatecnt, () => false, (id) => ({ id: Operation.Claim, cnt: t_reward[id - 1]!.cnt }));
  const stepRows = rows.map((row) => ({ ...row, status: statusOf(row.max!) }));
  return [...(t_const.cost ? tries(oneUnit(t_const.cost)) : []), ...asOperations(stepRows)];
};
luckyWheel.initialData = { accumulatecnt: 0, limitcnt: 0, limitinfo: [], accumulatecntinfo: [] };
