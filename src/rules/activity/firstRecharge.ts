import type { Triple } from "@/config/table";
import { claimStatus, type Row, type Rule, type RuleInput } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";
import { DAY } from "../serverZone";

/** An entry without a day is only displayed. */
export type FirstRechargeConfig = readonly [
  goods: number, entries: readonly (readonly [day: number, rewards: readonly Triple[]] | readonly [shown: Triple])[],
];

export interface FirstRechargeData {
  /** Time of the purchase. */
  lDt: number;
  oneisget?: boolean;
  twoisget?: boolean;
  threeisget?: boolean;
}

export interface FirstRechargeRow extends Row {
  /** Missing for the purchase itself. */
  day?: number;
}

export const CLAIM_FLAGS = [undefined, "oneisget", "twoisget", "threeisget"] as const;
/** Id of the purchase's row, above those of the days. */
const ORDER = 1000;

/** Days since the purchase, rounded up. The second of the purchase belongs to the first one. */
const daysSince = ({ data: { lDt }, now }: Pick<RuleInput<FirstRechargeConfig, FirstRechargeData>, "data" | "now">): number =>
  lDt ? Math.max(Math.ceil((now - lDt) / DAY), 1) : 0;

/** A purchase that pays for three days. A second order, paid after the first, gives all three rewards at once. */
export const firstRecharge: Rule<FirstRechargeConfig, FirstRechargeData, FirstRechargeRow> = (given) => {
  const { config: [goods, entries], data } = given;
  const since = daysSince(given);
  const days = entries.flatMap(([day, rewards]): FirstRechargeRow[] => {
    if (typeof day !== "number") return [];
    const taken = CLAIM_FLAGS[day];
    return [{ id: day, day, rewards, status: claimStatus(!!taken && day <= since, taken && data[taken]) }];
  });
  const all = data.lDt ? days.flatMap(({ rewards = [] }) => rewards) : [];
  return [...days, { id: ORDER, goods, rewards: all, status: data.lDt ? Status.HASBUY : Status.CANBUY }];
};
firstRecharge.initialData = { lDt: 0 };
