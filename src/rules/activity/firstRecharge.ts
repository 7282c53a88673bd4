import type { Triple } from "@/config/table";
import { type Given, type Row, type Rule, stateOf } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";
import { DAY } from "../serverZone";

/** An entry that begins with a thing in place of a day only shows it. */
export type FirstRechargeConfig = readonly [
  goods: number, entries: readonly (readonly [day: number, rewards: readonly Triple[]] | readonly [shown: Triple])[],
];

export interface FirstRechargeData {
  /** When it was bought. */
  lDt: number;
  oneisget?: boolean;
  twoisget?: boolean;
  threeisget?: boolean;
}

export interface FirstRechargeRow extends Row {
  /** None for the order. */
  day?: number;
}

export const TAKEN = [undefined, "oneisget", "twoisget", "threeisget"] as const;
/** Above all days. */
const ORDER = 1000;

/** The day of the purchase is the first from its very second on, and lasts to its last one. */
const daysSince = ({ data: { lDt }, now }: Pick<Given<FirstRechargeConfig, FirstRechargeData>, "data" | "now">): number =>
  lDt ? Math.max(Math.ceil((now - lDt) / DAY), 1) : 0;

/** Bought once, it pays for three days. A second order, paid when it has been bought already, brings them all at once. */
export const firstRecharge: Rule<FirstRechargeConfig, FirstRechargeData, FirstRechargeRow> = (given) => {
  const { config: [goods, entries], data } = given;
  const since = daysSince(given);
  const days = entries.flatMap(([day, rewards]): FirstRechargeRow[] => {
    if (typeof day !== "number") return [];
    const taken = TAKEN[day];
    return [{ id: day, day, rewards, status: stateOf(!!taken && day <= since, taken && data[taken]) }];
  });
  const all = data.lDt ? days.flatMap(({ rewards = [] }) => rewards) : [];
  return [...days, { id: ORDER, goods, rewards: all, status: data.lDt ? Status.HASBUY : Status.CANBUY }];
};
firstRecharge.fresh = { lDt: 0 };
