import type { Triple } from "@/config/table";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { Row } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";

/** What one try takes. */
export type Cost = readonly [Triple, ...Triple[]];

/** Settings with a table of constants. */
export interface Const<T> {
  t_const: T;
}

/** How often players can try at once. */
export const TRIES: readonly number[] = [1, 10];

/** Above the steps of all ladders. */
const TRY = 10001;

/** Ways to play, each for a price. */
export const tries = (...prices: (readonly Triple[])[]): Row[] =>
  prices.map((costs, i) => ({ id: TRY + i, costs, status: Status.CANBUY, isTry: true }));
/** One of what pays is enough for the player to hear of it. */
export const any = ([[type, code]]: Cost): Triple[] => [[type, code, 1]];
export const item = (code: number): Triple[] => [[Entity.EEntityTypeItem, code, 1]];
