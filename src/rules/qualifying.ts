import { QualifyingLevelLO } from "@/config/arena";
import { constant, type Rows } from "./rows";
import { DAY } from "./serverZone";

export enum QualifyingStage {
  Unopen,
  Open,
  /** The pause between two seasons. */
  Interval,
}

export interface QualifyingOpenInfo {
  stage: QualifyingStage;
  /** Number from 0. A pause belongs to the season before it. */
  season: number;
  /** Start of the first season. */
  initTime?: number;
  leftEndTime?: number;
  leftNextOpenTime?: number;
}

/** Start of the first season, and the days of each season and of the pause after it. */
type Calendar = [first: number, days: number, pause: number];

/** Returns the state of the ranked season at a time. */
export function seasonAt(now: number, rows: Rows): QualifyingOpenInfo {
  const [first, days, pause] = constant<Calendar>("ServerQualifyingDt", rows)!;
  if (now < first) return { stage: QualifyingStage.Unopen, season: -1, initTime: first };
  const cycle = (days + pause) * DAY;
  const season = Math.floor((now - first) / cycle);
  const elapsed = (now - first) % cycle;
  if (elapsed < days * DAY) return { stage: QualifyingStage.Open, season, leftEndTime: days * DAY - elapsed };
  return { stage: QualifyingStage.Interval, season, leftNextOpenTime: cycle - elapsed };
}

/** Returns the end of the last season before a time. */
export function lastSeasonEnd(now: number, rows: Rows): number {
  const { stage, leftEndTime = 0, leftNextOpenTime = 0, initTime } = seasonAt(now, rows);
  const [_first, days, pause] = constant<Calendar>("ServerQualifyingDt", rows)!;
  // As if there had been a season before the first one.
  if (stage === QualifyingStage.Unopen) return initTime! - pause * DAY;
  return stage === QualifyingStage.Open ? now + leftEndTime - (days + pause) * DAY : now + leftNextOpenTime - pause * DAY;
}

/** Challenges a day. */
export const CHALLENGES = 5;

/** Returns the seconds for which idle income has accrued; 0 for a level without income. */
export const idleTime = ({ hangUpMaxDuration }: QualifyingLevelLO, since: number | undefined, now: number): number =>
  since ? Math.min(Math.max(now - since, 0), Math.max(hangUpMaxDuration, 0)) : 0;

/** Returns the first level of a stage. */
export const firstLevelOf = (stage: number, rows: Rows): number =>
  Math.min(...rows(QualifyingLevelLO).all.filter((row) => row.stage === stage).map(({ code }) => code));

/** Returns the level after a battle. A win gives a star, or counts in the series for the next stage; a loss may cost a star. */
export function afterBattle(level: number, series: readonly boolean[], isWon: boolean, rows: Rows): { level: number; series: boolean[] } {
  const { promotioTimes, lastCode } = rows(QualifyingLevelLO).get(level)!;
  const next = rows(QualifyingLevelLO).get(level + 1) ? level + 1 : level;
  if (!promotioTimes) return { level: isWon ? next : lastCode || level, series: [] };
  const battles = [...series, isWon];
  const wins = battles.filter(Boolean).length;
  const losses = battles.length - wins;
  const needed = Math.ceil(promotioTimes / 2);
  if (wins >= needed) return { level: next, series: [] };
  return { level, series: losses >= needed ? [] : battles };
}
