import type { Triple } from "@/config/table";
import { claimStatus, type ListRule, type Row, type RuleInput } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";
import { DAY } from "../serverZone";

/** An entry without a day is only displayed. */
type SentEntry = readonly [day: number, rewards?: readonly Triple[]] | readonly [shown: Triple];
const hasDay = (entry: SentEntry): entry is readonly [number, (readonly Triple[])?] => typeof entry[0] === "number";

const readPurchase = ([goods, entries]: readonly [goods: number, entries: readonly SentEntry[]]) => ({
  goods,
  days: entries.filter(hasDay).map(([day, rewards = []]) => ({ day, rewards })),
  shown: entries.find((entry) => !hasDay(entry))?.[0] as Triple | undefined,
  /** As sent, for the order. */
  entries,
});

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

/** Returns which of the purchase's days it is, from 1; 0 before the purchase. */
const currentDay = ({ data: { lDt }, now }: Pick<RuleInput<unknown, FirstRechargeData>, "data" | "now">): number =>
  lDt ? Math.max(Math.ceil((now - lDt) / DAY), 1) : 0;

/** A purchase that pays for three days. A second order, paid after the first, gives all three rewards at once. */
export const firstRecharge: ListRule<typeof readPurchase, FirstRechargeData, FirstRechargeRow> = (context) => {
  const { config: { goods, days }, data } = context;
  const today = currentDay(context);
  const rows = days.map(({ day, rewards }): FirstRechargeRow => {
    const flag = CLAIM_FLAGS[day];
    return { id: day, day, rewards, status: claimStatus(!!flag && day <= today, flag && data[flag]) };
  });
  const atOnce = data.lDt ? days.flatMap(({ rewards }) => rewards) : [];
  return [...rows, { id: ORDER, goods, rewards: atOnce, status: data.lDt ? Status.HASBUY : Status.CANBUY }];
};
firstRecharge.readConfig = readPurchase;
firstRecharge.initialData = { lDt: 0 };
