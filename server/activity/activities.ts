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
import { addMissingFields, type OperationResult, type Operations, operations, type PlayerActivity } from "./operations";
import { returnOf } from "./returns";

/** A player's last run of an activity. */
interface SavedRun {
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
for (const ruleOperations of Object.values(files).flat()) {
  const { rule } = ruleOperations;
  if (operationsOf.has(rule)) throw new Error(`the rule \`${rule.name}\` has operations in two places`);
  operationsOf.set(rule, ruleOperations);
}
// Rules that only hand over rows have no file.
for (const { rule } of runs) if (!operationsOf.has(rule)) operationsOf.set(rule, operations(rule)({}));
const recordOf = records("Activity", (): Record<number, SavedRun> => ({}));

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

function endOf({ code, days }: Run, { startDt, endDt, data }: SavedRun): number {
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
  const saved = recordOf(player)[code];
  const isBegun = saved && (isOwn ? saved.isBegun : days && saved.day && now <= endOf(run, saved));
  if (isBegun) return { startDt: saved.startDt, endDt: endOf(run, saved) };
  const today = startOfServerDay(now);
  if (isOwn) return { startDt: today, endDt: today + days! * DAY - 1 };
  const period = periodAt(now, run, world);
  if (!until || isBuyerOrDeveloper(run, player, world)) return period;
  return { ...period, endDt: startOfServerDay(player.createDt) + until * DAY - 1 };
}

/** Whether a player has bought something in an activity, or is a developer. They keep activities that end for others. */
function isBuyerOrDeveloper({ goods }: Run, player: Player, world: World): boolean {
  const { bought } = payments(player, world.now);
  return !!world.accountOf(player)?.isDeveloper || Object.keys(goods).some((id) => bought[Number(id)]);
}

/** Whether a player has paid in their run, and so keeps it until its end despite later changes. */
function isPaidFor(run: Run, player: Player, world: World): boolean {
  const saved = recordOf(player)[run.code];
  return !!saved?.day && world.now <= endOf(run, saved) && isBuyerOrDeveloper(run, player, world);
}

/** Whether a player has begun the current run. It stays listed until its end, even if the calendar has changed. */
function isUnderWay(run: Run, player: Player, world: World): boolean {
  const { startDt, day } = recordOf(player)[run.code] ?? {};
  return !!run.days && !!day && startDt === periodOf(run, player, world).startDt;
}

/** Returns the runs listed for a player. New ones appear on each of the player's first days. Developers see all. */
export function runsFor(player: Player, world: World): Run[] {
  if (world.accountOf(player)?.isDeveloper) return runs;
  const day = dayOfLife(player, world.now);
  const daysSinceBeginning = calledOn(world.age);
  /** The first of the player's days on which a run is listed. */
  const dayOf = (run: Run): number => {
    if (run.isWelcome) return 1;
    return run.day ?? FIRST_DAY + (daysSinceBeginning.get(run) ?? Infinity);
  };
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
  const has = (things: readonly { code: number }[], wanted = code): number => Number(things.some((thing) => thing.code === wanted));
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
class SavedActivity implements PlayerActivity<AnyRule> {
  readonly tables = rows;
  readonly code: number;
  readonly config: ConfigOf<AnyRule>;
  readonly now: number;
  readonly startDt: number;
  readonly endDt: number;
  private readonly savedRuns: Record<number, SavedRun>;

  constructor(
    private readonly run: Run,
    readonly player: Player,
    readonly world: World,
    { startDt, endDt }: Period,
  ) {
    this.code = run.code;
    this.config = configOf(run.rule, run);
    this.startDt = startDt;
    this.endDt = endDt;
    // Time stops with the run.
    this.now = Math.min(world.now, endDt || Infinity);
    this.savedRuns = recordOf(player);
  }

  held = (type: Entity, code: number): number => heldBy(this.player, type, code);
  meets: PlayerActivity<AnyRule>["meets"] = (kind, ...values) => meets(standing(this.player, this.world), kind, values);
  dataOf = (other: Player): DataOf<AnyRule> | undefined => activityDataAt(this.run.rule, this.code, other, this.now);

  get data(): DataOf<AnyRule> {
    return this.savedRuns[this.code]!.data as DataOf<AnyRule>;
  }

  set data(data) {
    this.savedRuns[this.code]!.data = data;
  }

  get rows(): PlayerActivity<AnyRule>["rows"] {
    return this.run.rule(this);
  }
}

/** A player's activity, updated to now. */
export function activityOf(run: Run, player: Player, world: World): PlayerActivity<AnyRule> {
  const { firstData, refresh } = operationsOf.get(run.rule)!;
  const period = periodOf(run, player, world);
  const savedRuns = recordOf(player);
  const activity = new SavedActivity(run, player, world, period);
  const lastRun = savedRuns[run.code];
  if (lastRun?.startDt !== period.startDt) savedRuns[run.code] = { ...period, day: 0, data: firstData(activity, lastRun?.data) };
  if (run.isWelcome) Object.assign(activity.data, { endTime: period.endDt });
  if (run.isOwn) savedRuns[run.code]!.isBegun ||= isUnlocked(ACTIVITIES + run.code, player, world);
  refresh(activity);
  return activity;
}

/** Returns a player's last run, if it's over, was unlocked, and no later one has begun. */
function lastOf(run: Run, player: Player, world: World): PlayerActivity<AnyRule> | undefined {
  const saved = recordOf(player)[run.code];
  if (!saved || !(isUnlocked(ACTIVITIES + run.code, player, world) || isBuyerOrDeveloper(run, player, world))) return undefined;
  const endDt = run.days ? endOf(run, saved) : periodOf(run, player, world).endDt;
  if (!endDt || endDt >= world.now) return undefined;
  addMissingFields(run.rule, saved.data as object);
  return new SavedActivity(run, player, world, { startDt: saved.startDt, endDt });
}

/** The same, unless it's running again. */
const endedOf = (run: Run, player: Player, world: World): PlayerActivity<AnyRule> | undefined =>
  runsFor(player, world).includes(run) ? undefined : lastOf(run, player, world);

/** Returns the unclaimed rows of a run that ended after `since`, and marks them as claimed. */
export function takeUnclaimed(run: Run, player: Player, world: World, since: number): Row[] {
  const activity = lastOf(run, player, world);
  if (!activity || activity.endDt < since) return [];
  const { refresh, onClaim } = operationsOf.get(run.rule)!;
  refresh(activity);
  const unclaimed = (activity.rows as Row[]).filter(isClaimable);
  for (const row of unclaimed) onClaim(activity, row, 1);
  return unclaimed;
}

/** Like `activityOf`, for players online: counts each day of the run once. */
export function visit(run: Run, { player, world }: Doer): PlayerActivity<AnyRule> {
  const activity = activityOf(run, player, world);
  const saved = recordOf(player)[run.code]!;
  const today = startOfServerDay(world.now);
  if (saved.day === today) return activity;
  saved.day = today;
  operationsOf.get(run.rule)!.onDeed(activity, When.LoginDay, 1);
  return activity;
}

onDeed(({ player, world }, kind, num) => {
  if (kind === When.LoginDay) return;
  for (const run of runsFor(player, world)) operationsOf.get(run.rule)?.onDeed(activityOf(run, player, world), kind, num);
});

/** Returns a player's data of an activity, for other features; nothing while it isn't listed for them. */
export function activityData<R extends AnyRule>(rule: R, code: number, player: Player, world: World): DataOf<R> | undefined {
  const run = runsFor(player, world).find((listed) => listed.code === code && listed.rule === rule);
  return run && (activityOf(run, player, world).data as DataOf<R>);
}

/** Returns a player's data of the run at the time `now`. Undefined if they hadn't begun it, or have begun a later one. */
export function activityDataAt<R extends AnyRule>(rule: R, code: number, player: Player, now: number): DataOf<R> | undefined {
  const run = runs.find((known) => known.code === code && known.rule === rule);
  const saved = recordOf(player)[code];
  if (!run || !saved) return undefined;
  return saved.startDt <= now && now <= endOf(run, saved) ? (saved.data as DataOf<R>) : undefined;
}

/** The run of a request: the current one, or the last if that takes late requests. */
function requestedRun(code: number, args: Record<string, unknown>, doer: Doer): { run: Run; activity: PlayerActivity<AnyRule> } {
  const { player, world } = doer;
  const lateRun = runs.find((run) => run.code === code && operationsOf.get(run.rule)?.canComeLate?.(args));
  const endedActivity = lateRun && endedOf(lateRun, player, world);
  if (endedActivity) return { run: lateRun, activity: endedActivity };
  const run = openRun(code, doer);
  return { run, activity: visit(run, doer) };
}

/** Answers a request to an activity, by its operations or else by its rows. */
export function operate(session: Session, code: number, jsonArgs: string): Omit<OperationResult, "info"> & { info: string } {
  const args = parse(jsonArgs);
  const { run, activity } = requestedRun(code, args, session);
  const { operate, refresh } = operationsOf.get(run.rule)!;
  const answer = operate?.(activity, args, session);
  const result = answer && !Array.isArray(answer) ? answer : handOver(run, activity, args, answer);
  refresh(activity);
  return { ...result, info: JSON.stringify(result.info ?? activity.data) };
}

function parse(jsonArgs: string): Record<string, unknown> {
  try {
    const args = JSON.parse(jsonArgs || "{}") as unknown;
    if (args instanceof Object && !Array.isArray(args)) return args as Record<string, unknown>;
  } catch {}
  return refuse(ErrorCode.BadRequest);
}

/** Marks everything as claimed that an activity has for a player now. */
export function markAllClaimed(code: number, doer: Doer): void {
  const run = runOf(code, doer);
  const activity = visit(run, doer);
  const { onClaim } = operationsOf.get(run.rule)!;
  for (const row of (activity.rows as Row[]).filter(isClaimable)) onClaim(activity, row, row.remaining ?? 1);
}

/** Returns the rows that a request names; code 0 stands for all that are free now. */
function requestedRows(activity: PlayerActivity<AnyRule>, args: Record<string, unknown>): Row[] {
  const rows = (activity.rows as Row[]).filter(({ isTry }) => !isTry);
  return rows.filter((row) => (args.code === 0 ? isClaimable(row) && !row.isAd : isRequested(row, args)));
}

/** Hands over rows for their price. */
function handOver(
  { rule, code }: Run, activity: PlayerActivity<AnyRule>, args: Record<string, unknown>, rows = requestedRows(activity, args),
): OperationResult {
  // `settle` refuses unaffordable rows; those sold for money must be paid for.
  const openStates = [Status.AVAILABLE, Status.CANBUY, Status.UNAVAILABLE_BUY];
  const available = rows.filter(({ status, goods }) => openStates.includes(status) && (!goods || status === Status.AVAILABLE));
  const { num = 1 } = args;
  if (!available.length) refuse(REASONS[rows[0]?.status as Status] ?? ErrorCode.BadRequest);
  if (typeof num !== "number" || !Number.isSafeInteger(num) || num < 1) return refuse(ErrorCode.BadRequest);
  if (available.some(({ remaining = 1 }) => num > remaining)) refuse(ErrorCode.Limit);
  const costs = multiply(available.flatMap((row) => row.costs ?? []), num);
  const rewards = multiply(available.flatMap((row) => row.rewards ?? []), num);
  const settled = settle(activity.player, costs, rewards);
  const { onClaim } = operationsOf.get(rule)!;
  for (const row of available) {
    const previousData = JSON.stringify(activity.data);
    onClaim(activity, row, num);
    const isNoted = row.remaining === Infinity || JSON.stringify(activity.data) !== previousData;
    if (!isNoted) throw new Error(`activity ${code} doesn't note that row ${row.id} has been taken`);
  }
  return settled;
}

/** The row that a purchase pays for. The order names it, as rows of one price share their goods. Orders from ended runs count there. */
function soldRow(run: Run, { player, world, goods, ext }: Sale): { activity: PlayerActivity<AnyRule>; row: Row; isOver: boolean } {
  // Runs without an end go on for players who paid.
  const endedActivity = run.days ? endedOf(run, player, world) : undefined;
  const activity = endedActivity ?? activityOf(run, player, world);
  const rows = (activity.rows as Row[]).filter((row) => row.goods === goods.id);
  const { code } = parse(ext);
  return { activity, row: rows.find(({ id }) => id === code) ?? rows[0] ?? refuse(ErrorCode.Missing), isOver: !!endedActivity };
}

/** Takes a row of an ended run and all rows that it unlocks, as nobody can claim those later. */
function takeWith(row: Row, run: Run, activity: PlayerActivity<AnyRule>): Triple[] {
  const { onClaim } = operationsOf.get(run.rule)!;
  const keyOf = ({ kind = "", id }: Row): string => kind + id;
  const claimableRows = (): Row[] => (activity.rows as Row[]).filter(isClaimable);
  const previousKeys = claimableRows().map(keyOf);
  onClaim(activity, row, 1);
  const unlockedRows = claimableRows().filter((claimable) => !previousKeys.includes(keyOf(claimable)));
  for (const unlocked of unlockedRows) onClaim(activity, unlocked, 1);
  return mergeAmounts([row, ...unlockedRows].flatMap(({ rewards = [] }) => rewards));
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
