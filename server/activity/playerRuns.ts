import type { PassData } from "@/rules/activity/pass";
import { DAY, startOfServerDay } from "@/rules/serverZone";
import { beginningOf, calledOn, FIRST_DAY } from "../../data/activity/calendar";
import { featureOf, type Run } from "../../data/activity/running";
import { runs } from "../../data/activity/runs";
import type { Doer } from "../deeds";
import { ErrorCode, refuse } from "../errors";
import { isUnlocked } from "../features";
import { payments } from "../payment/payments";
import { dayOfLife, type Player } from "../Player";
import { records } from "../records";
import type { World } from "../World";
import { returnOf } from "./returns";

export interface Period {
  startDt: number;
  /** The last second; 0 for none. */
  endDt: number;
}

/** A player's last run of an activity. */
export interface SavedRun {
  startDt: number;
  /** The run's last second; missing in older saves. */
  endDt?: number;
  /** The last day on which the player came. */
  day: number;
  data: unknown;
  /** Whether the player had unlocked it. */
  isBegun?: boolean;
}

/** A player's last runs, by the activity's code. */
export const savedRuns = records("Activity", (): Record<number, SavedRun> => ({}));

const NOT_RUNNING = 1100001;
/** Passes that last four weeks if they were bought in an older save. */
const LONG_PASSES: readonly number[] = [33, 123, 1033, 2033];

/** Returns the runs listed for a player. New ones appear on each of the player's first days. Developers see all. */
export function runsFor(player: Player, world: World): Run[] {
  if (world.accountOf(player)?.isDeveloper) return runs;
  const day = dayOfLife(player, world.now);
  const daysSinceBeginning = calledOn(world.age);
  const isDue = (run: Run): boolean => {
    if (run.isWelcome) return true;
    if (run.day !== undefined) return day >= run.day;
    const daysSince = daysSinceBeginning.get(run);
    return daysSince !== undefined && day - daysSince >= FIRST_DAY;
  };
  const isOver = ({ endDt }: Period): boolean => !!endDt && endDt < world.now;
  const isListed = (run: Run): boolean => isDue(run) || isUnderWay(run, player, world) || isPaidFor(run, player, world);
  return runs.filter((run) => isListed(run) && !isOver(periodOf(run, player, world)));
}

/** The run that a player's request names. */
export const runOf = (code: number, { player, world }: Doer): Run =>
  runsFor(player, world).find((run) => run.code === code) ?? refuse(NOT_RUNNING);

/** The same, refused to players who haven't unlocked it. */
export function openRun(code: number, doer: Doer): Run {
  const run = runOf(code, doer);
  const { player, world } = doer;
  return isUnlocked(featureOf(code), player, world) || isPaidFor(run, player, world) ? run : refuse(ErrorCode.Locked);
}

/** Returns a player's current run. Once they have begun it, its dates don't change. */
export function periodOf(run: Run, player: Player, world: World): Period {
  const { days = 0, until, isOwn, isWelcome } = run;
  const { now } = world;
  if (isWelcome) return periodFrom(returnOf(player).startDt, days);
  const begun = savedRuns(player)[run.code];
  if (begun && keepsDates(run, begun, now)) return { startDt: begun.startDt, endDt: endOf(run, begun) };
  if (isOwn) return periodFrom(startOfServerDay(now), days);
  const period = periodAt(now, run, world);
  if (!until || isBuyerOrDeveloper(run, player, world)) return period;
  return { ...period, endDt: startOfServerDay(player.createDt) + until * DAY - 1 };
}

/** Returns the run at a time, by the calendar. Players who have begun another run keep that. */
export function periodAt(now: number, { code, days = 0 }: Run, { openDt }: World): Period {
  const opened = startOfServerDay(openDt);
  if (!days) return { startDt: opened, endDt: 0 };
  const first = opened + (beginningOf(code) % days) * DAY;
  if (now < first) return { startDt: opened, endDt: first - 1 };
  return periodFrom(now - ((now - first) % (days * DAY)), days);
}

const periodFrom = (startDt: number, days: number): Period => ({ startDt, endDt: startDt + days * DAY - 1 });

/** The last second of a run that a player has begun. */
export function endOf({ code, days }: Run, { startDt, endDt, data }: SavedRun): number {
  if (!days) return Infinity;
  const isLong = LONG_PASSES.includes(code) && (data as PassData).isPurchase;
  return endDt ?? periodFrom(startDt, isLong ? 28 : days).endDt;
}

/** Whether a player has begun this run, so that its dates don't change. */
function keepsDates(run: Run, saved: SavedRun, now: number): boolean {
  if (run.isOwn) return !!saved.isBegun;
  return !!run.days && !!saved.day && now <= endOf(run, saved);
}

/** Whether a player has begun the current run. It stays listed until its end, even if the calendar has changed. */
function isUnderWay(run: Run, player: Player, world: World): boolean {
  const { startDt, day } = savedRuns(player)[run.code] ?? {};
  return !!run.days && !!day && startDt === periodOf(run, player, world).startDt;
}

/** Whether a player has paid in their run, and so keeps it until its end despite later changes. */
function isPaidFor(run: Run, player: Player, world: World): boolean {
  const saved = savedRuns(player)[run.code];
  return !!saved?.day && world.now <= endOf(run, saved) && isBuyerOrDeveloper(run, player, world);
}

/** Whether a player has bought something in an activity, or is a developer. They keep activities that end for others. */
export function isBuyerOrDeveloper({ goods }: Run, player: Player, world: World): boolean {
  const { bought } = payments(player, world.now);
  return !!world.accountOf(player)?.isDeveloper || Object.keys(goods).some((id) => bought[Number(id)]);
}
