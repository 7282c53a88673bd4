import type { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import type { AnyRule, ConfigOf, DataOf, Row, RowOf, Seen } from "@/rules/activity";
import type { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { reached } from "../deeds";
import type { Player } from "../Player";
import type { Session } from "../Session";
import type { Settled } from "../settle";
import type { World } from "../World";

/** A player's activity, as its hooks get it. Changes to `data` are saved and sent to the client. */
export interface Own<R extends AnyRule> extends Seen<R> {
  /** Replace it, if it's a number or a list. */
  data: DataOf<R>;
  readonly player: Player;
  readonly world: World;
  /** Returns another player's data in this run. */
  of(other: Player): DataOf<R> | undefined;
}

/** The result of an operation. By default the client gets the new data as `info`. */
export type Brought = Partial<Settled> & { info?: unknown };

interface Hooks<R extends AnyRule> {
  /** Returns a player's first data of a run, in addition to the rule's `fresh`; `before` has those of their last run. */
  begin?(run: Omit<Own<R>, "data" | "rows">, before?: DataOf<R>): Partial<DataOf<R>>;
  /** Fields of the data that count what players do: `{ days: When.LoginDay }`. */
  sums?: { readonly [name in keyof DataOf<R>]?: When };
  /** Tasks, each with what it counts. `data.tasks` holds the progress. */
  tasks?(own: Own<R>): Iterable<readonly [code: number, when: When]>;
  /** Called for everything that a player does. `LoginDay` comes once for each day of the run. */
  counted?(own: Own<R>, kind: When, num: number): void;
  /** A player's figure on the run's boards. Residents get `perStage` for each stage that they have passed. */
  ranked?: {
    by(data: DataOf<R>, board: RankType, config: ConfigOf<R>): number | undefined;
    perStage: number;
    /** The guild's own figure, unless it's the sum of its members. */
    together?(data: DataOf<R>): number | undefined;
  };
  /** Updates data that depend on the time or on `reached`. Called before the data are read. */
  refresh?(own: Own<R>): void;
  /**
   * Notes that `num` of a row have been handed over, so that it can't be claimed again. By default it sets `targeted` in the row's task, or
   * else adds the row's id to `data.targeted`.
   */
  took?(own: Own<R>, row: RowOf<R>, num: number): void;
  /**
   * Handles what rows can't. It returns the rows to hand over where several share an id, or `undefined` to leave the request to the rows.
   * Check `args`: the client may send anything.
   */
  operate?(own: Own<R>, args: Readonly<Record<string, unknown>>, session: Session): RowOf<R>[] | Brought | undefined;
  /** Whether a request still counts after a run: the connection may have been down. */
  hearsLate?(args: Readonly<Record<string, unknown>>): boolean;
  /** What players see beside their own data, such as what each member of their guild has given. */
  detail?(own: Own<R>): unknown;
}

export interface Operations<R extends AnyRule = AnyRule> extends Pick<Hooks<R>, "operate" | "hearsLate" | "ranked" | "detail"> {
  rule: R;
  begin: NonNullable<Hooks<R>["begin"]>;
  counted(own: Own<R>, kind: When, num: number): void;
  refresh(own: Own<R>): void;
  took(own: Own<R>, row: RowOf<R>, num: number): void;
}

interface Noted {
  tasks?: { code: number; key: number; targeted?: boolean }[];
  targeted?: number[];
  /** The name of `targeted` in older saves. */
  taken?: number[];
}

function taskOf(data: Noted, code: number): NonNullable<Noted["tasks"]>[number] {
  const all = (data.tasks ??= []);
  const known = all.find((task) => task.code === code);
  if (!known) all.push({ code, key: 0, targeted: false });
  return known ?? all.at(-1)!;
}

function note({ data }: { data: Noted }, { id }: Row): void {
  const task = data.tasks?.find(({ code }) => code === id);
  if (task) task.targeted = true;
  else (data.targeted ??= []).push(id);
}

/** Adds fields missing after `begin` or in older saves. */
export function complete({ fresh }: AnyRule, data: Noted): void {
  if (data.taken) data.targeted = data.taken;
  delete data.taken;
  for (const [name, one] of Object.entries(fresh as object)) (data as Record<string, unknown>)[name] ??= structuredClone(one);
}

/** The server's side of an activity: `operations(rule)({ … })`. */
export const operations =
  <R extends AnyRule>(rule: R) =>
  ({ begin, sums = {}, tasks = () => [], counted, refresh, took = note, ...hooks }: Hooks<R>): Operations<R> => ({
    ...hooks,
    rule,
    begin: (run, before) => begin?.(run, before) ?? (structuredClone(rule.fresh) as DataOf<R>),
    took,
    counted(own, kind, num) {
      const data = own.data as Record<string, number>;
      for (const [name, when] of Object.entries(sums)) if (when === kind) data[name] = (data[name] ?? 0) + num;
      for (const [code, when] of tasks(own)) if (when === kind) taskOf(own.data as Noted, code).key += num;
      counted?.(own, kind, num);
    },
    refresh(own) {
      complete(rule, own.data as Noted);
      for (const [code, when] of tasks(own)) {
        const task = taskOf(own.data as Noted, code);
        task.key = reached(own.player, when) ?? task.key;
      }
      refresh?.(own);
    },
  });
