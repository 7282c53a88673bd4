import type { Triple } from "@/config/table";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { Row } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";

/** The price of one try. */
export type Cost = readonly [Triple, ...Triple[]];

/** Settings with a table of constants. */
export interface Const<T> {
  t_const: T;
}

/** Numbers of tries offered at once. */
export const TRIES = [1, 10] as const;

/** Row id above the steps of all ladders. */
const TRY = 10001;

/** Returns a row for each price of a try. */
export const tries = (...prices: (readonly Triple[])[]): Row[] =>
  prices.map((costs, i) => ({ id: TRY + i, costs, status: Status.CANBUY, isTry: true }));

/** Returns a single piece of the currency: holding one is enough to light the red dot. */
export const oneUnit = ([[type, code]]: Cost): Triple[] => [[type, code, 1]];
export const oneItem = (code: number): Triple[] => [[Entity.EEntityTypeItem, code, 1]];
