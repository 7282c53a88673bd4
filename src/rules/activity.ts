import type { Triple } from "@/config/table";
import type { UnlockType_Common_Enum as UnlockType } from "@/proxy/proto/CommonProto";
import { REWARD_STATUS as Status } from "./rewardStatus";
import type { Rows } from "./rows";

/** What there is to take, to exchange or to buy. Client and server find it by the same rule. */
export interface Row {
  /** Never 0, which stands for all. Rows of one id are taken together. */
  id: number;
  status: Status;
  /** Its kind, where a rule has several. */
  of?: string;
  rewards?: readonly Triple[];
  /** What one of them costs. */
  costs?: readonly Triple[];
  /** How many can still be had; one unless given. */
  left?: number;
  /** Goods that money buys, at the price of the run. */
  goods?: number;
  /** An advertisement pays. */
  isAd?: boolean;
  /** How a request names the row, if not by its id. */
  args?: Readonly<Record<string, unknown>>;
  /** It's only the price of a try, which an operation makes. */
  isTry?: boolean;
  /** It's taken by an operation rather than as a reward. */
  isOperation?: boolean;

  /** The activity that it belongs to, where a page shows rows of several. */
  activity?: number;

  // For lists

  /** It counts, but isn't shown now. */
  isHidden?: boolean;
  title?: string;
  /** How far it is, and how far it has to be. */
  key?: number;
  max?: number;
  /** The way to what is still to be done. */
  jumpId?: number;
  /** In place of the rewards. */
  shown?: readonly Triple[];
}

/** What a rule knows of a run, and of the player. */
export interface Given<Config, Data> {
  readonly code: number;
  readonly config: Config;
  readonly data: Data;
  readonly now: number;
  readonly startDt: number;
  /** 0 for no end. */
  readonly endDt: number;
  /** How much of something the player holds. */
  held(type: number, code: number): number;
  meets(kind: UnlockType, ...values: number[]): boolean;
  readonly tables: Rows;
}

/** An activity: what there is to take, by its settings and what the server has noted of the player. */
export interface Rule<Config, Data, R extends Row = Row> {
  (given: Given<Config, Data>): R[];
  /** The data of somebody who has done nothing yet. Servers leave out of others' what is the same there. */
  fresh: Data;
}

// eslint-disable-next-line @typescript-eslint/no-explicit-any
export type AnyRule = Rule<any, any, any>;
type Known<R extends AnyRule> = R extends (given: Given<infer Config, infer Data>) => (infer Found)[] ? [Config, Data, Found] : never;
export type ConfigOf<R extends AnyRule> = Known<R>[0];
export type DataOf<R extends AnyRule> = Known<R>[1];
export type RowOf<R extends AnyRule> = Known<R>[2];

/** What the hooks of an activity get. */
export type Seen<R extends AnyRule> = Given<ConfigOf<R>, DataOf<R>> & {
  /** By the data as they are now. */
  readonly rows: RowOf<R>[];
};

/** What a server has sent, where an empty object may stand for an empty list: that does for an empty record, too. */
export function withLists<T>(sent: T): T {
  if (!(sent instanceof Object)) return sent;
  const fields = Object.entries(sent);
  if (!fields.length && !Array.isArray(sent)) return [] as T;
  for (const [name, one] of fields) (sent as Record<string, unknown>)[name] = withLists(one as unknown);
  return sent;
}

/** Settings may leave out an empty list, or have something else in its place. */
export const listOf = <T>(all: readonly T[] | object | undefined): readonly T[] => (Array.isArray(all) ? (all as readonly T[]) : []);

/** The same of what may come by names in place of an order. */
export const valuesOf = <T>(all: readonly T[] | object | undefined): readonly T[] => Object.values(all ?? {});

/** Data with what servers leave out of them, which is the same in fresh ones. */
export function completed<T>(sent: unknown, fresh: T): T {
  if (fresh === undefined) return sent as T;
  if (Array.isArray(fresh)) return (sent instanceof Object ? Object.values(sent) : []) as T;
  if (!(fresh instanceof Object)) return (sent instanceof Object ? fresh : (sent ?? fresh)) as T;
  const given = Object(sent) as Record<string, unknown>;
  return { ...given, ...Object.fromEntries(Object.entries(fresh).map(([name, one]) => [name, completed(given[name], one)])) } as T;
}

/** What is noted of something by its code, which some servers write as text. */
export const recordOf = <T extends { readonly code: number }>(all: readonly T[], code: number | undefined): T | undefined =>
  all.find((one) => Number(one.code) === code);

/** What can be taken once. */
export const stateOf = (isDue: boolean, isTaken = false): Status =>
  isTaken ? Status.RECEIVED : isDue ? Status.AVAILABLE : Status.UNAVAILABLE;

export const byOperation = <R extends Row>(rows: readonly R[]): R[] => rows.map((row) => ({ ...row, isOperation: true }));

/** It waits to be taken, without a price. */
export const isWaiting = ({ status }: Pick<Row, "status">): boolean => status === Status.AVAILABLE;

/** Lights the dot of an activity that also sells for diamonds, of which players always have some. */
export const hasWaiting = ({ rows }: { readonly rows: readonly Row[] }): boolean => rows.some(isWaiting);

/** How a request names a row. */
export const isNamed = ({ id, args }: Row, by: Readonly<Record<string, unknown>>): boolean =>
  args ? Object.entries(args).every(([name, value]) => by[name] === value) : (by.code ?? by.id) === id;
