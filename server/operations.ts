import type { AnyRule, DataOf, RowOf, Seen } from "@/rules/activity";
import type { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import type { Player } from "./Player";
import type { Session } from "./Session";
import type { Settled } from "./settle";
import type { World } from "./World";

/** A player's activity, as its hooks get it; what they change in `data` is kept and reaches the client. */
export interface Own<R extends AnyRule> extends Seen<R> {
  readonly player: Player;
  readonly world: World;
}

/** What an operation brings; the client gets the new data as `info` unless there is another one. */
export type Brought = Partial<Settled> & { info?: unknown };

interface Hooks<R extends AnyRule> {
  /** What is noted of a player as a run begins; `before` is what was in their last one. */
  begin(run: Omit<Own<R>, "data" | "rows">, before?: DataOf<R>): DataOf<R>;
  /** The player has done something. They have come on each day of the run on which they play. */
  counted?(own: Own<R>, kind: When, num: number): void;
  /** Brings the data up to date, whenever they are read: what follows from the time, or from `reached`. */
  refresh?(own: Own<R>): void;
  /** So many of a row have been handed over. What is noted here keeps it from being had again. */
  took?(own: Own<R>, row: RowOf<R>, num: number): void;
  /**
   * Does what rows can't. Where several rows go by one id it gives those that are meant; with `undefined` the request is
   * left to the rows. The client may send anything: check `args`.
   */
  operate?(own: Own<R>, args: Readonly<Record<string, unknown>>, session: Session): RowOf<R>[] | Brought | undefined;
}

export interface Operations<R extends AnyRule = AnyRule> extends Hooks<R> {
  rule: R;
}

/** What the server notes of an activity: `operations(rule)({ … })`. */
export const operations =
  <R extends AnyRule>(rule: R) =>
  (hooks: Hooks<R>): Operations<R> => ({ rule, ...hooks });
