import type { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import type { ActivityContext, AnyRule, ConfigOf, DataOf, Row, RowOf, SentOf } from "@/rules/activity";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { figureOf } from "../deeds";
import { type Money, moneyOf } from "../payment/money";
import type { Player } from "../Player";
import type { Session } from "../Session";
import type { Settled } from "../settle";
import type { World } from "../World";

/** A player's activity, as its hooks get it. Changes to `data` are saved and sent to the client. */
export interface PlayerActivity<R extends AnyRule> extends ActivityContext<R> {
  /** A number can only be changed by assigning a new one. */
  data: DataOf<R>;
  readonly player: Player;
  readonly world: World;
  /** Returns another player's data in this run. */
  dataOf(other: Player): DataOf<R> | undefined;
}

/** What `operate` returns if the rows handle the request. */
export const LEFT_TO_ROWS = undefined;

/** The result of an operation. By default the client gets the new data as `info`. */
export type OperationResult = Partial<Settled> & { info?: unknown };

interface Hooks<R extends AnyRule> {
  /** Returns a player's first data of a run, in addition to the rule's `initialData`; `previousData` are those of their last run. */
  firstData?(run: Omit<PlayerActivity<R>, "data" | "rows">, previousData?: DataOf<R>): Partial<DataOf<R>>;
  /** Returns the settings for clients, with prices and sums in yuan converted to the money of their region. */
  inMoney?(config: SentOf<R>, money: Money): SentOf<R>;
  /** Fields of the data that count what players do: `{ days: When.LoginDay }`. */
  counters?: { readonly [name in keyof DataOf<R>]?: When };
  /** Tasks, each with what it counts. `data.tasks` holds the progress. */
  tasks?(activity: PlayerActivity<R>): Iterable<readonly [code: number, when: When]>;
  /** Called for everything that a player does. `LoginDay` comes once for each day of the run on which they play. */
  onDeed?(activity: PlayerActivity<R>, kind: When, num: number): void;
  /** A player's figure on the run's boards. Residents get `residentPace` for each stage that they have passed. */
  ranked?: {
    figure(data: DataOf<R>, board: RankType): number | undefined;
    /** The least figure that is listed. */
    least?(board: RankType, config: ConfigOf<R>): number | undefined;
    residentPace: number;
    /** The guild's own figure, unless it's the sum of its members. */
    guildFigure?(data: DataOf<R>): number | undefined;
  };
  /** Updates data that depend on the time or on `figureOf`. Called before the data are read. */
  refresh?(activity: PlayerActivity<R>): void;
  /**
   * Notes that `num` of a row have been handed over, so that it can't be claimed again. By default it sets `targeted` in the row's task, or
   * else adds the row's id to `data.targeted`.
   */
  onClaim?(activity: PlayerActivity<R>, row: RowOf<R>, num: number): void;
  /**
   * Handles what rows can't, or returns `LEFT_TO_ROWS`. Where several rows share an id, it returns those to hand over.
   * Check `args`: the client may send anything.
   */
  operate?(
    activity: PlayerActivity<R>, args: Readonly<Record<string, unknown>>, session: Session,
  ): RowOf<R>[] | OperationResult | undefined;
  /** Whether a request still counts after a run: the connection may have been down. */
  canComeLate?(args: Readonly<Record<string, unknown>>): boolean;
  /** What players see beside their own data, such as what each member of their guild has given. */
  detail?(activity: PlayerActivity<R>): unknown;
}

type HandedOn = "inMoney" | "operate" | "canComeLate" | "ranked" | "detail";

export interface Operations<R extends AnyRule = AnyRule> extends Pick<Hooks<R>, HandedOn> {
  rule: R;
  firstData: NonNullable<Hooks<R>["firstData"]>;
  onDeed(activity: PlayerActivity<R>, kind: When, num: number): void;
  refresh(activity: PlayerActivity<R>): void;
  onClaim(activity: PlayerActivity<R>, row: RowOf<R>, num: number): void;
  /** Returns the data for the client, with counted payments converted in the same way. */
  sentData(activity: PlayerActivity<R>): unknown;
}

interface TaskRecord {
  code: number;
  /** The progress. */
  key: number;
  /** Whether its reward has been claimed. */
  targeted?: boolean;
}

/** Fields that the data of many activities share. */
interface CommonData {
  tasks?: TaskRecord[];
  /** Ids of claimed rows. */
  targeted?: number[];
}

/** Returns a task's record, which is added if it's missing. */
function taskOf(data: CommonData, code: number): TaskRecord {
  data.tasks ??= [];
  const known = data.tasks.find((task) => task.code === code);
  if (known) return known;
  const task = { code, key: 0, targeted: false };
  data.tasks.push(task);
  return task;
}

function markClaimed({ data }: { data: CommonData }, { id }: Row): void {
  const task = data.tasks?.find(({ code }) => code === id);
  if (task) {
    task.targeted = true;
    return;
  }
  data.targeted ??= [];
  data.targeted.push(id);
}

/** Adds fields missing after `firstData` or in older saves. */
export function addMissingFields({ initialData }: AnyRule, data: object): void {
  const fields = data as Record<string, unknown>;
  for (const [name, value] of Object.entries(initialData as object)) fields[name] ??= structuredClone(value);
}

/** The server's side of an activity: `operations(rule)({ … })`. */
export const operations =
  <R extends AnyRule>(rule: R) =>
  ({ firstData, counters = {}, tasks = () => [], onDeed, refresh, onClaim = markClaimed, ...hooks }: Hooks<R>): Operations<R> => ({
    ...hooks,
    rule,
    firstData: (run, previousData) => firstData?.(run, previousData) ?? (structuredClone(rule.initialData) as DataOf<R>),
    onClaim,
    onDeed(activity, kind, num) {
      const data = activity.data as Record<string, number>;
      for (const [name, when] of Object.entries(counters)) if (when === kind) data[name] = (data[name] ?? 0) + num;
      for (const [code, when] of tasks(activity)) if (when === kind) taskOf(activity.data as CommonData, code).key += num;
      onDeed?.(activity, kind, num);
    },
    refresh(activity) {
      addMissingFields(rule, activity.data as object);
      for (const [code, when] of tasks(activity)) {
        const task = taskOf(activity.data as CommonData, code);
        task.key = figureOf(activity.player, when) ?? task.key;
      }
      refresh?.(activity);
    },
    sentData({ data, world }) {
      const sums = Object.keys(counters).filter((name) => counters[name as keyof DataOf<R>] === When.RechargeMoney);
      if (!sums.length) return data;
      const { sum } = moneyOf(world.zone);
      const amounts = data as Record<string, number>;
      return { ...amounts, ...Object.fromEntries(sums.map((name) => [name, sum(amounts[name]!)])) };
    },
  });
