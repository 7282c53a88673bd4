import { HeroLO } from "@/config/hero";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { type AnyRule, configOf, type ConfigOf, type DataOf, isClaimable, type Row } from "@/rules/activity";
import { startOfServerDay } from "@/rules/serverZone";
import { meets } from "@/rules/unlocks";
import { featureOf, type Run } from "../../data/activity/running";
import { runs } from "../../data/activity/runs";
import { type Doer, onDeed } from "../deeds";
import { isUnlocked, standing } from "../features";
import type { Player } from "../Player";
import { row, rows } from "../tables";
import type { World } from "../World";
import { addMissingFields, type Operations, operations, type PlayerActivity } from "./operations";
import { endOf, isBuyerOrDeveloper, type Period, periodOf, runOf, runsFor, type SavedRun, savedRuns } from "./playerRuns";

const files = import.meta.glob<Operations | Operations[]>("../activities/*.ts", { eager: true, import: "default" });
export const operationsOf = new Map<AnyRule, Operations>();
for (const ruleOperations of Object.values(files).flat()) {
  const { rule } = ruleOperations;
  if (operationsOf.has(rule)) throw new Error(`the rule \`${rule.name}\` has operations in two places`);
  operationsOf.set(rule, ruleOperations);
}
// Rules that only hand over rows have no file.
for (const { rule } of runs) if (!operationsOf.has(rule)) operationsOf.set(rule, operations(rule)({}));

/** A player's activity, updated to now. */
export function activityOf(run: Run, player: Player, world: World): PlayerActivity<AnyRule> {
  const { firstData, refresh } = operationsOf.get(run.rule)!;
  const period = periodOf(run, player, world);
  const savedByCode = savedRuns(player);
  const activity = new SavedActivity(run, player, world, period);
  const lastRun = savedByCode[run.code];
  if (lastRun) renameTaken(lastRun);
  if (lastRun?.startDt !== period.startDt) savedByCode[run.code] = { ...period, day: 0, data: firstData(activity, lastRun?.data) };
  if (run.isWelcome) Object.assign(activity.data, { endTime: period.endDt });
  if (run.isOwn) savedByCode[run.code]!.isBegun ||= isUnlocked(featureOf(run.code), player, world);
  refresh(activity);
  return activity;
}

/** Like `activityOf`, for players online: counts each day of the run once. */
export function visit(run: Run, { player, world }: Doer): PlayerActivity<AnyRule> {
  const activity = activityOf(run, player, world);
  const saved = savedRuns(player)[run.code]!;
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

/** Marks everything as claimed that an activity has for a player now. */
export function markAllClaimed(code: number, doer: Doer): void {
  const run = runOf(code, doer);
  const activity = visit(run, doer);
  const { onClaim } = operationsOf.get(run.rule)!;
  for (const row of (activity.rows as Row[]).filter(isClaimable)) onClaim(activity, row, row.remaining ?? 1);
}

/** Returns a player's data of an activity, for other features; nothing while it isn't listed for them. */
export function activityData<R extends AnyRule>(rule: R, code: number, player: Player, world: World): DataOf<R> | undefined {
  const run = runsFor(player, world).find((listed) => listed.code === code && listed.rule === rule);
  return run && (activityOf(run, player, world).data as DataOf<R>);
}

/** Returns a player's data of the run at the time `now`. Undefined if they hadn't begun it, or have begun a later one. */
export function activityDataAt<R extends AnyRule>(rule: R, code: number, player: Player, now: number): DataOf<R> | undefined {
  const run = runs.find((known) => known.code === code && known.rule === rule);
  const saved = savedRuns(player)[code];
  if (!run || !saved) return undefined;
  return saved.startDt <= now && now <= endOf(run, saved) ? (saved.data as DataOf<R>) : undefined;
}

/** Returns a player's last run, unless it's still running or listed again. */
export const endedOf = (run: Run, player: Player, world: World): PlayerActivity<AnyRule> | undefined =>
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

/** Returns a player's last run, if it's over, was unlocked, and no later one has begun. */
function lastOf(run: Run, player: Player, world: World): PlayerActivity<AnyRule> | undefined {
  const saved = savedRuns(player)[run.code];
  if (!saved || !(isUnlocked(featureOf(run.code), player, world) || isBuyerOrDeveloper(run, player, world))) return undefined;
  const endDt = run.days ? endOf(run, saved) : periodOf(run, player, world).endDt;
  if (!endDt || endDt >= world.now) return undefined;
  renameTaken(saved);
  addMissingFields(run.rule, saved.data as object);
  return new SavedActivity(run, player, world, { startDt: saved.startDt, endDt });
}

/** Saves that had no `endDt` yet may name `targeted` so. In later ones an activity's own field can have that name. */
function renameTaken({ endDt, data }: SavedRun): void {
  const old = data as { taken?: number[]; targeted?: number[] };
  if (endDt !== undefined || !old.taken || old.targeted) return;
  old.targeted = old.taken;
  delete old.taken;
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
    this.savedRuns = savedRuns(player);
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
