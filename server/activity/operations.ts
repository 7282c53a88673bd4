import type { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import type { AnyRule, ConfigOf, DataOf, Row, RowOf, Seen } from "@/rules/activity";
import type { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { reached } from "../deeds";
import type { Player } from "../Player";
import type { Session } from "../Session";
import type { Settled } from "../settle";
import type { World } from "../World";

/** A player's activity, as its hooks get it; what they change in `data` is kept and reaches the client. */
export interface Own<R extends AnyRule> extends Seen<R> {
  /** A number or a list is set anew. */
  data: DataOf<R>;
  readonly player: Player;
  readonly world: World;
  /** What the run has noted of somebody else. */
  of(other: Player): DataOf<R> | undefined;
}

/** What an operation brings; the client gets the new data as `info` unless there is another one. */
export type Brought = Partial<Settled> & { info?: unknown };

interface Hooks<R extends AnyRule> {
  /** What is noted of a player as a run begins beside the rule's `fresh` data; `before` is what was in their last one. */
  begin?(run: Omit<Own<R>, "data" | "rows">, before?: DataOf<R>): Partial<DataOf<R>>;
  /** Figures of the data that add up what players do: `{ days: When.LoginDay }`. */
  sums?: { readonly [name in keyof DataOf<R>]?: When };
  /** Tasks, each with what players do for it: `data.tasks` keeps how far they are. */
  tasks?(own: Own<R>): Iterable<readonly [code: number, when: When]>;
  /** The player has done something else that matters. They have come on each day of the run on which they play. */
  counted?(own: Own<R>, kind: When, num: number): void;
  /** What ranks players on the run's boards; residents have so much for each stage that they have passed. */
  ranked?: {
    by(data: DataOf<R>, board: RankType, config: ConfigOf<R>): number | undefined;
    perStage: number;
    /** What the player's guild has done together, unless that is the sum of its members. */
    together?(data: DataOf<R>): number | undefined;
  };
  /** Brings the data up to date, whenever they are read: what follows from the time, or from `reached`. */
  refresh?(own: Own<R>): void;
  /**
   * So many of a row have been handed over. What is noted here keeps it from being had again; unless this says how, its task
   * is `targeted`, or else its id stands in `data.targeted`.
   */
  took?(own: Own<R>, row: RowOf<R>, num: number): void;
  /**
   * Does what rows can't. Where several rows go by one id it gives those that are meant; with `undefined` the request is
   * left to the rows. The client may send anything: check `args`.
   */
  operate?(own: Own<R>, args: Readonly<Record<string, unknown>>, session: Session): RowOf<R>[] | Brought | undefined;
  /** What a client may still tell of a run that is over: the link can have been away at its end. */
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
  /** What `targeted` was in older games. */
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

/** Adds what `begin` hasn't named, and older games don't have. */
export function complete({ fresh }: AnyRule, data: Noted): void {
  if (data.taken) data.targeted = data.taken;
  delete data.taken;
  for (const [name, one] of Object.entries(fresh as object)) (data as Record<string, unknown>)[name] ??= structuredClone(one);
}

/** What the server notes of an activity: `operations(rule)({ … })`. */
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
