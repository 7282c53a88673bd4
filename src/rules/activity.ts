import type { Triple } from "@/config/table";
import { Json } from "@/extension/basecore/Json";
import { lasting } from "@/extension/basecore/state";
import type { UnlockType_Common_Enum as UnlockType } from "@/proxy/proto/CommonProto";
import { REWARD_STATUS as Status } from "./rewardStatus";
import type { Rows } from "./rows";

/** Something to claim, exchange or buy in an activity. Client and server compute rows by the same rule. */
export interface Row {
  /** Never 0, which stands for all rows in requests. Rows with the same id are claimed together. */
  id: number;
  status: Status;
  /** The row's kind, if the rule has several. */
  kind?: string;
  rewards?: readonly Triple[];
  /** The price of one. */
  costs?: readonly Triple[];
  /** How often it can still be taken; 1 by default. */
  remaining?: number;
  /** Id of the goods, if it's sold for money. The run sets their price. */
  goods?: number;
  /** Paid for by watching an advertisement. */
  isAd?: boolean;
  /** Arguments that name the row in requests, if its id doesn't. */
  args?: Readonly<Record<string, unknown>>;
  /** Only states the price of a try. The try itself is an operation. */
  isTry?: boolean;
  /** Taken by an operation request instead of a reward request. */
  isOperation?: boolean;

  /** Code of its activity, where a page shows rows of several. */
  activity?: number;
  /** Code of its task, if the id isn't that. */
  task?: number;

  // For lists

  /** Counts for red dots, but isn't listed. */
  isHidden?: boolean;
  title?: string;
  /** Progress, and the target in `max`. */
  key?: number;
  max?: number;
  /** Jump to the screen where the progress is made. */
  jumpId?: number;
  /** Shown instead of the rewards. */
  shown?: readonly Triple[];
}

/** What a rule is given: the activity's run and the player. */
export interface RuleInput<Config, Data> {
  readonly code: number;
  readonly config: Config;
  readonly data: Data;
  readonly now: number;
  readonly startDt: number;
  /** 0 for no end. */
  readonly endDt: number;
  /** How many of a thing the player holds. */
  held(type: number, code: number): number;
  meets(kind: UnlockType, ...values: number[]): boolean;
  readonly tables: Rows;
}

/** Computes an activity's rows from its settings and the player's data. */
export interface Rule<Config, Data, R extends Row = Row> {
  (context: RuleInput<Config, Data>): R[];
  /** Data of a player who has done nothing yet. Servers omit fields that still have these values. */
  initialData: Data;
  /** Only for settings that servers send as lists: see `ListRule`. */
  readConfig?: ReadConfig;
}

/** Turns an activity's settings as a server sends them, such as `[boxes, steps]`, into an object with names: `{ boxes, steps }`. */
type ReadConfig = (sent: never, code: number) => unknown;

/** A rule for settings that servers send as lists. It works on what its `readConfig` returns. */
export interface ListRule<Read extends ReadConfig, Data, R extends Row = Row> extends Rule<ReturnType<Read>, Data, R> {
  readConfig: Read;
}

// eslint-disable-next-line @typescript-eslint/no-explicit-any
export type AnyRule = Rule<any, any, any>;
type PartsOf<R extends AnyRule> = R extends (context: RuleInput<infer Config, infer Data>) => (infer RuleRow)[]
  ? { config: Config; data: Data; row: RuleRow }
  : never;
/** An activity's settings as its rule works on them. */
export type ConfigOf<R extends AnyRule> = PartsOf<R>["config"];
/** An activity's settings as servers send them. */
export type SentOf<R extends AnyRule> = R extends { readConfig: (sent: infer Sent, code: number) => unknown } ? Sent : ConfigOf<R>;
export type DataOf<R extends AnyRule> = PartsOf<R>["data"];
export type RowOf<R extends AnyRule> = PartsOf<R>["row"];

/** What the hooks of an activity get. */
export type ActivityContext<R extends AnyRule> = RuleInput<ConfigOf<R>, DataOf<R>> & {
  /** Computed whenever they are read. That throws if settings or data have another shape than the rule expects. */
  readonly rows: RowOf<R>[];
};

/** Results of `readConfig`, by run. */
const configs = lasting(new WeakMap<object, unknown>());

/** Returns the settings of a run as its rule works on them. */
export function configOf<R extends AnyRule>({ readConfig }: R, run: { readonly code: number; readonly config?: unknown }): ConfigOf<R> {
  if (!readConfig) return run.config as ConfigOf<R>;
  if (!configs.has(run)) configs.set(run, readConfig(run.config as never, run.code));
  return configs.get(run) as ConfigOf<R>;
}

/** Replaces empty objects by empty lists: servers may send one for the other, and an empty list also works as an empty record. */
export function withLists<T>(sent: T): T {
  if (!(sent instanceof Object)) return sent;
  const fields = Object.entries(sent);
  if (!fields.length && !Array.isArray(sent)) return [] as T;
  for (const [name, value] of fields) (sent as Record<string, unknown>)[name] = withLists(value as unknown);
  return sent;
}

/** Returns a list from the settings, or an empty one: servers may leave it out or send something else, whatever its type says. */
export const listOf = <T>(list: readonly T[] | object | undefined): readonly T[] => (Array.isArray(list) ? (list as readonly T[]) : []);

/** Returns a list that is sent as text. An empty object stands for an empty list there, too. */
export function parseList<T>(text: string): T[] {
  const list: unknown = Json.parse(text);
  return Array.isArray(list) ? (list as T[]) : [];
}

/** Returns the values of a list or record, or an empty list if it's missing. */
export const valuesOf = <T>(values: readonly T[] | object | undefined): readonly T[] => Object.values(values ?? {});

/** Returns received data with the omitted fields filled in from `defaults`. */
export function withDefaults<T>(sent: unknown, defaults: T): T {
  if (defaults === undefined) return sent as T;
  if (Array.isArray(defaults)) return (sent instanceof Object ? Object.values(sent) : []) as T;
  if (!(defaults instanceof Object)) return (sent instanceof Object ? defaults : (sent ?? defaults)) as T;
  const fields = { ...(Object(sent) as Record<string, unknown>) };
  for (const [name, value] of Object.entries(defaults)) fields[name] = withDefaults(fields[name], value as unknown);
  return fields as T;
}

/** Finds a record by its code, which some servers send as text. */
export const findByCode = <T extends { readonly code: number }>(records: readonly T[], code: number | undefined): T | undefined =>
  records.find((record) => Number(record.code) === code);

/** Status of something that can be claimed once. */
export function claimStatus(isReached: boolean, isClaimed = false): Status {
  if (isClaimed) return Status.RECEIVED;
  return isReached ? Status.AVAILABLE : Status.UNAVAILABLE;
}

export const asOperations = <R extends Row>(rows: readonly R[]): R[] => rows.map((row) => ({ ...row, isOperation: true }));

/** Whether the row can be claimed for free. */
export const isClaimable = ({ status }: Pick<Row, "status">): boolean => status === Status.AVAILABLE;

/** Whether any row can be claimed for free. For red dots where goods cost diamonds, since players always have some. */
export const hasClaimable = ({ rows }: { readonly rows: readonly Row[] }): boolean => rows.some(isClaimable);

/** Whether the arguments of a request name this row. */
export const isRequested = ({ id, args }: Row, request: Readonly<Record<string, unknown>>): boolean =>
  args ? Object.entries(args).every(([name, value]) => request[name] === value) : (request.code ?? request.id) === id;
