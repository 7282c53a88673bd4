import { HeroLO } from "@/config/hero";
import type { Triple } from "@/config/table";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { type AnyRule, configOf, type ConfigOf, type DataOf, isClaimable, isRequested, type Row } from "@/rules/activity";
import type { PassData } from "@/rules/activity/pass";
import { mergeAmounts, multiply } from "@/rules/costs";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { DAY, startOfServerDay } from "@/rules/serverZone";
import { meets } from "@/rules/unlocks";
import { beginningOf, calledOn, FIRST_DAY } from "../../data/activity/calendar";
import type { Run } from "../../data/activity/running";
import { runs } from "../../data/activity/runs";
import { type Doer, onDeed } from "../deeds";
import { ErrorCode, refuse } from "../errors";
import { isUnlocked, standing } from "../features";
import { newGoods, offerForSale, type Sale } from "../payment/orders";
import { payments } from "../payment/payments";
import { dayOfLife, type Player, records } from "../Player";
import type { Session } from "../Session";
import { settle } from "../settle";
import { row, rows } from "../tables";
import type { World } from "../World";
import { addMissingFields, type OperationResult, type Operations, operations, type OwnActivity } from "./operations";
import { returnOf } from "./returns";

interface Kept {
  startDt: number;
  /** The run's last second; missing in older saves. */
  endDt?: number;
  /** The last day on which the player came. */
  day: number;
  data: unknown;
  /** Whether the player had unlocked it. */
  isBegun?: boolean;
}

/** Feature ids above it are activities. */
const ACTIVITIES = 100000;
const NOT_RUNNING = 1100001;
/** Error codes for unavailable rows. */
const REASONS: Partial<Record<Status, number>> = {
  [Status.RECEIVED]: ErrorCode.Claimed,
  [Status.HASBUY]: ErrorCode.Limit,
  [Status.UNAVAILABLE]: ErrorCode.NotReached,
};

const files = import.meta.glob<Operations | Operations[]>("../activities/*.ts", { eager: true, import: "default" });
export const operationsOf = new Map<AnyRule, Operations>();
for (const one of Object.values(files).flat()) {
  if (operationsOf.has(one.rule)) throw new Error(`the rule \`${one.rule.name}\` has operations in two places`);
  operationsOf.set(one.rule, one);
}
// Rules that only hand over rows have no file.
for (const { rule } of runs) if (!operationsOf.has(rule)) operationsOf.set(rule, operations(rule)({}));
const keptOf = records("Activity", (): Record<number, Kept> => ({}));

interface Period {
  startDt: number;
  /** The last second; 0 for none. */
  endDt: number;
}

/** Returns the run at a time, by the calendar. Players who have begun another run keep that. */
export function periodAt(now: number, { code, days = 0 }: Run, { openDt }: World): Period {
  const opened = startOfServerDay(openDt);
  if (!days) return { startDt: opened, endDt: 0 };
  const first = opened + (beginningOf(code) % days) * DAY;
  if (now < first) return { startDt: opened, endDt: first - 1 };
  const startDt = now - ((now - first) % (days * DAY));
  return { startDt, endDt: startDt + days * DAY - 1 };
}

/** Passes that once ran for four weeks. */
const LONG_PASSES: readonly number[] = [33, 123, 1033, 2033];

function endOf({ code, days }: Run, { startDt, endDt, data }: Kept): number {
  if (!days) return Infinity;
  const isLong = LONG_PASSES.includes(code) && (data as PassData).isPurchase;
  return endDt ?? startDt + (isLong ? 28 : days) * DAY - 1;
}

/** Returns a player's current run. Once they have begun it, its dates don't change. */
export function periodOf(run: Run, player: Player, world: World): Period {
  const { code, days, until, isOwn, isWelcome } = run;
  const { now } = world;
  if (isWelcome) {
    const { startDt } = returnOf(player);
    return { startDt, endDt: startDt + days! * DAY - 1 };
  }
  const kept = keptOf(player)[code];
  const isBegun = kept && (isOwn ? kept.isBegun : days && kept.day && now <= endOf(run, kept));
  if (isBegun) return { startDt: kept.startDt, endDt: endOf(run, kept) };
  const period = periodAt(now, run, world);
  if (isOwn) return { startDt: startOfServerDay(now), endDt: startOfServerDay(now) + days! * DAY - 1 };
  return until && !isKept(run, player, world) ? { ...period, endDt: startOfServerDay(player.createDt) + until * DAY - 1 } : period;
}

/** Whether a player keeps activities of the first days: developers do, and buyers there. */
function isKept({ goods }: Run, player: Player, world: World): boolean {
  const { bought } = payments(player, world.now);
  return !!world.accountOf(player)?.isDeveloper || Object.keys(goods).some((id) => bought[Number(id)]);
}

/** Whether a player has paid in their run, and so keeps it until its end despite later changes. */
function isPaidFor(run: Run, player: Player, world: World): boolean {
  const kept = keptOf(player)[run.code];
  return !!kept?.day && world.now <= endOf(run, kept) && isKept(run, player, world);
}

/** Whether a player has begun the current run. It stays listed until its end, even if the calendar has changed. */
function isUnderWay(run: Run, player: Player, world: World): boolean {
  const { startDt, day } = keptOf(player)[run.code] ?? {};
  return !!run.days && !!day && startDt === periodOf(run, player, world).startDt;
}

/** Returns the runs listed for a player. New ones appear on each of the player's first days. Developers see all. */
export function runsFor(player: Player, world: World): Run[] {
  if (world.accountOf(player)?.isDeveloper) return runs;
  const day = dayOfLife(player, world.now);
  const called = calledOn(world.age);
  const dayOf = (run: Run): number => (run.isWelcome ? 1 : (run.day ?? FIRST_DAY + (called.get(run) ?? Infinity)));
  const isOver = ({ endDt }: Period): boolean => !!endDt && endDt < world.now;
  const isListed = (run: Run): boolean => day >= dayOf(run) || isUnderWay(run, player, world) || isPaidFor(run, player, world);
  return runs.filter((run) => isListed(run) && !isOver(periodOf(run, player, world)));
}

/** The run that a player's request names. */
export const runOf = (code: number, { player, world }: Doer): Run =>
  runsFor(player, world).find((run) => run.code === code) ?? refuse(NOT_RUNNING);

/** The same, refused to players who haven't unlocked it. */
function openRun(code: number, doer: Doer): Run {
  const run = runOf(code, doer);
  const { player, world } = doer;
  return isUnlocked(ACTIVITIES + code, player, world) || isPaidFor(run, player, world) ? run : refuse(ErrorCode.Locked);
}

/** Returns how many a player has of something; for skins and species of heroes 1 at most. */
function heldBy({ holdings }: Player, type: Entity, code: number): number {
  const { money, items, heroes, heroSkins = [], trainerSkins = [] } = holdings;
  const has = (all: readonly { code: number }[], wanted = code): number => Number(all.some((one) => one.code === wanted));
  switch (type) {
    case Entity.EEntityTypeMoney:
      return money[code] ?? 0;
    case Entity.EEntityTypeItem:
      return items[code] ?? 0;
    case Entity.EEntityTypeHero:
      return has(heroes.map((hero) => ({ code: row(HeroLO, hero.code).subType })), row(HeroLO, code).subType);
    case Entity.EEntityTypeDerma:
      return has(heroSkins);
    case Entity.EEntityTypeSummonerDerma:
      return has(trainerSkins);
    default:
      return 0;
  }
}

/** A player's run, with access to the saved data. */
class SavedActivity implements OwnActivity<AnyRule> {
  readonly tables = rows;
  readonly code: number;
  readonly config: ConfigOf<AnyRule>;
  readonly now: number;
  readonly startDt: number;
  readonly endDt: number;
  private readonly kept: Record<number, Kept>;

  constructor(
    private readonly run: Run,
    readonly player: Player,
    readonly world: World,
    { startDt, endDt }: Period,
  ) {
    [this.code, this.config, this.startDt, this.endDt] = [run.code, configOf(run.rule, run), startDt, endDt];
    // Time stops with the run.
    this.now = Math.min(world.now, endDt || Infinity);
    this.kept = keptOf(player);
  }

  held = (type: Entity, code: number): number => heldBy(this.player, type, code);
  meets: OwnActivity<AnyRule>["meets"] = (kind, ...values) => meets(standing(this.player, this.world), kind, values);
  dataOf = (other: Player): DataOf<AnyRule> | undefined => activityDataAt(this.run.rule, this.code, other, this.now);

  get data(): DataOf<AnyRule> {
    return this.kept[this.code]!.data as DataOf<AnyRule>;
  }

  set data(data) {
    this.kept[this.code]!.data = data;
  }

  get rows(): OwnActivity<AnyRule>["rows"] {
    return this.run.rule(this);
  }
}

/** A player's activity, updated to now. */
export function ownActivity(run: Run, player: Player, world: World): OwnActivity<AnyRule> {
  const { firstData, refresh } = operationsOf.get(run.rule)!;
  const period = periodOf(run, player, world);
  const kept = keptOf(player);
  const activity = new SavedActivity(run, player, world, period);
  const before = kept[run.code];
  if (before?.startDt !== period.startDt) kept[run.code] = { ...period, day: 0, data: firstData(activity, before?.data) };
  if (run.isWelcome) Object.assign(activity.data, { endTime: period.endDt });
  if (run.isOwn) kept[run.code]!.isBegun ||= isUnlocked(ACTIVITIES + run.code, player, world);
  refresh(activity);
  return activity;
}

/** Returns a player's last run, if it's over, was unlocked, and no later one has begun. */
function lastOf(run: Run, player: Player, world: World): OwnActivity<AnyRule> | undefined {
  const kept = keptOf(player)[run.code];
  if (!kept || !(isUnlocked(ACTIVITIES + run.code, player, world) || isKept(run, player, world))) return undefined;
  const endDt = run.days ? endOf(run, kept) : periodOf(run, player, world).endDt;
  if (!endDt || endDt >= world.now) return undefined;
  addMissingFields(run.rule, kept.data as object);
  return new SavedActivity(run, player, world, { startDt: kept.startDt, endDt });
}

/** The same, unless it's running again. */
const endedOf = (run: Run, player: Player, world: World): OwnActivity<AnyRule> | undefined =>
  runsFor(player, world).includes(run) ? undefined : lastOf(run, player, world);

/** Unclaimed rows of a run that ended after `since`. Marks them as taken. */
export function takeUnclaimed(run: Run, player: Player, world: World, since: number): Row[] {
  const activity = lastOf(run, player, world);
  if (!activity || activity.endDt < since) return [];
  const { refresh, onClaim } = operationsOf.get(run.rule)!;
  refresh(activity);
  const left = (activity.rows as Row[]).filter(isClaimable);
  for (const row of left) onClaim(activity, row, 1);
  return left;
}

/** Like `ownActivity`, for players online: counts each day of the run once. */
export function visit(run: Run, { player, world }: Doer): OwnActivity<AnyRule> {
  const activity = ownActivity(run, player, world);
  const kept = keptOf(player)[run.code]!;
  const today = startOfServerDay(world.now);
  if (kept.day === today) return activity;
  kept.day = today;
  operationsOf.get(run.rule)!.onDeed(activity, When.LoginDay, 1);
  return activity;
}

onDeed(({ player, world }, kind, num) => {
  if (kind === When.LoginDay) return;
  for (const run of runsFor(player, world)) operationsOf.get(run.rule)?.onDeed(ownActivity(run, player, world), kind, num);
});

/** Returns a player's data of an activity, for other features; nothing while it isn't listed for them. */
export function activityData<R extends AnyRule>(rule: R, code: number, player: Player, world: World): DataOf<R> | undefined {
  const run = runsFor(player, world).find((one) => one.code === code && one.rule === rule);
  return run && (ownActivity(run, player, world).data as DataOf<R>);
}

/** Returns a player's data of the run at the time `now`. Undefined if they hadn't begun it, or have begun a later one. */
export function activityDataAt<R extends AnyRule>(rule: R, code: number, player: Player, now: number): DataOf<R> | undefined {
  const run = runs.find((one) => one.code === code && one.rule === rule);
  const kept = keptOf(player)[code];
  return run && kept && kept.startDt <= now && now <= endOf(run, kept) ? (kept.data as DataOf<R>) : undefined;
}

/** The run of a request: the current one, or the last if that takes late requests. */
function requestedRun(code: number, args: Record<string, unknown>, doer: Doer): { run: Run; activity: OwnActivity<AnyRule> } {
  const { player, world } = doer;
  const over = runs.find((run) => run.code === code && operationsOf.get(run.rule)?.canComeLate?.(args));
  const last = over && endedOf(over, player, world);
  if (last) return { run: over, activity: last };
  const run = openRun(code, doer);
  return { run, activity: visit(run, doer) };
}

/** Answers a request to an activity, by its operations or else by its rows. */
export function operate(session: Session, code: number, jsonArgs: string): Omit<OperationResult, "info"> & { info: string } {
  const args = parse(jsonArgs);
  const { run, activity } = requestedRun(code, args, session);
  const { operate, refresh } = operationsOf.get(run.rule)!;
  const answer = operate?.(activity, args, session);
  const brought = answer && !Array.isArray(answer) ? answer : handOver(run, activity, args, answer);
  refresh(activity);
  return { ...brought, info: JSON.stringify(brought.info ?? activity.data) };
}

function parse(jsonArgs: string): Record<string, unknown> {
  try {
    const args = JSON.parse(jsonArgs || "{}") as unknown;
    if (args instanceof Object && !Array.isArray(args)) return args as Record<string, unknown>;
  } catch {}
  return refuse(ErrorCode.BadRequest);
}

/** Notes everything that an activity has for a player now as taken. */
export function markAllClaimed(code: number, doer: Doer): void {
  const run = runOf(code, doer);
  const activity = visit(run, doer);
  for (const row of (activity.rows as Row[]).filter(isClaimable)) operationsOf.get(run.rule)!.onClaim(activity, row, row.remaining ?? 1);
}

/** Hands over rows for their price: the given ones, those named, or all due. */
function handOver({ rule, code }: Run, activity: OwnActivity<AnyRule>, args: Record<string, unknown>, meant?: Row[]): OperationResult {
  const isDue = ({ status, isAd }: Row): boolean => status === Status.AVAILABLE && !isAd;
  const named = meant ?? (activity.rows as Row[]).filter((row) => !row.isTry && (args.code === 0 ? isDue(row) : isRequested(row, args)));
  // `settle` refuses unaffordable rows; those sold for money must be paid for.
  const open = [Status.AVAILABLE, Status.CANBUY, Status.UNAVAILABLE_BUY];
  const wanted = named.filter(({ status, goods }) => open.includes(status) && (!goods || status === Status.AVAILABLE));
  const { num = 1 } = args;
  if (!wanted.length) refuse(REASONS[named[0]?.status as Status] ?? ErrorCode.BadRequest);
  if (typeof num !== "number" || !Number.isSafeInteger(num) || num < 1) return refuse(ErrorCode.BadRequest);
  if (wanted.some(({ remaining = 1 }) => num > remaining)) refuse(ErrorCode.Limit);
  const all = (entries: "costs" | "rewards") => multiply(wanted.flatMap((row) => row[entries] ?? []), num);
  const settled = settle(activity.player, all("costs"), all("rewards"));
  const { onClaim } = operationsOf.get(rule)!;
  for (const row of wanted) {
    const before = JSON.stringify(activity.data);
    onClaim(activity, row, num);
    const isNoted = row.remaining === Infinity || JSON.stringify(activity.data) !== before;
    if (!isNoted) throw new Error(`activity ${code} doesn't note that row ${row.id} has been taken`);
  }
  return settled;
}

/** The row that a purchase pays for. The order names it, as rows of one price share their goods. Orders from ended runs count there. */
function soldRow(run: Run, { player, world, goods, ext }: Sale): { activity: OwnActivity<AnyRule>; row: Row; isOver: boolean } {
  // Runs without an end go on for players who paid.
  const last = run.days ? endedOf(run, player, world) : undefined;
  const activity = last ?? ownActivity(run, player, world);
  const rows = (activity.rows as Row[]).filter((row) => row.goods === goods.id);
  const { code } = parse(ext);
  return { activity, row: rows.find(({ id }) => id === code) ?? rows[0] ?? refuse(ErrorCode.Missing), isOver: !!last };
}

/** Takes a row of an ended run and all rows that it unlocks, as nobody can claim those later. */
function takeWith(row: Row, run: Run, activity: OwnActivity<AnyRule>): Triple[] {
  const { onClaim } = operationsOf.get(run.rule)!;
  const keyOf = ({ kind = "", id }: Row): string => kind + id;
  const waiting = (): Row[] => (activity.rows as Row[]).filter(isClaimable);
  const known = waiting().map(keyOf);
  onClaim(activity, row, 1);
  const opened = waiting().filter((one) => !known.includes(keyOf(one)));
  for (const one of opened) onClaim(activity, one, 1);
  return mergeAmounts([row, ...opened].flatMap(({ rewards = [] }) => rewards));
}

for (const run of runs) {
  offerForSale(Object.entries(run.goods).map(([id, price]) => newGoods(Number(id), price, run.title, ACTIVITIES + run.code)), {
    check(sale) {
      openRun(run.code, sale);
      const { status } = soldRow(run, sale).row;
      if (status !== Status.CANBUY) refuse(REASONS[status] ?? ErrorCode.BadRequest);
    },
    reward(sale) {
      const { activity, row, isOver } = soldRow(run, sale);
      return isOver ? takeWith(row, run, activity) : (row.rewards ?? []);
    },
    sold(sale) {
      const { activity, row, isOver } = soldRow(run, sale);
      if (!isOver) operationsOf.get(run.rule)!.onClaim(activity, row, 1);
    },
  });
}
