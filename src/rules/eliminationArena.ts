import { EBattleResult_Battle_Enum as Result } from "@/proxy/proto/BattleProto";
import { EEliminationArenaStage_Common_Enum as Stage } from "@/proxy/proto/CommonProto";
import { constant, type Rows } from "./rows";
import { DAY, HOUR, WEEK } from "./serverZone";

/** What a day of the season is at. */
export enum HighPVPTimeFlow {
  GroupStageGrouping = 0,
  GroupStageBattle = 1,
  EliminationGrouping = 2,
  EliminationLockAndGuess = 3,
  EliminationBattle = 4,
}

/** When the first opening was, and the weeks of a cycle: one of the season, the others of selection. */
export type Calendar = readonly [first: number, weeks: number];
export const calendarOf = (rows: Rows): Calendar | null => constant<Calendar>("EliminationArenaEntranceTime", rows);

/** The groups are drawn until then, counted from the season's opening like all that follows. */
export const DRAWN = 6 * HOUR;
/** The hours of a day of the knockout: no team changes from then on and bets are taken, the matches begin, and all is over. */
export const KNOCKOUT_DAY = { lock: 18 * HOUR, start: 20 * HOUR, end: 21 * HOUR } as const;
/** The final's battle hour is over. The group stage ends at the same hour, and each stage after it a day later. */
export const FINAL_END = KNOCKOUT_DAY.end + (Stage.FinalStage - 1) * DAY;
/** A knockout stage's matches begin. */
export const battleTime = (stage: number): number => (stage - 1) * DAY + KNOCKOUT_DAY.start;

/** Cycles are counted from one before the first opening; the weeks of selection belong to the season before them. */
export const seasonOf = (now: number, [first, weeks]: Calendar): number => Math.floor((now - first + WEEK) / (weeks * WEEK));
export const openingOf = (season: number, [first, weeks]: Calendar): number => first - WEEK + season * weeks * WEEK;

/** When the season under way opened, or else the next one will. */
export function openTime(now: number, calendar: Calendar): number {
  const season = seasonOf(now, calendar);
  const gone = now - openingOf(season, calendar);
  return openingOf(gone > 0 && gone < WEEK ? season : season + 1, calendar);
}

/** The stage so many seconds after the opening; none after the final. */
export const stageAfter = (gone: number): Stage | undefined =>
  gone < 0 || gone >= FINAL_END ? undefined : Math.floor((gone + DAY - KNOCKOUT_DAY.end) / DAY) + 1;

export function phaseAfter(gone: number): HighPVPTimeFlow | undefined {
  if (gone < 0) return undefined;
  if (gone < KNOCKOUT_DAY.end) return gone < DRAWN ? HighPVPTimeFlow.GroupStageGrouping : HighPVPTimeFlow.GroupStageBattle;
  const today = (gone - KNOCKOUT_DAY.end) % DAY;
  if (today <= DAY - KNOCKOUT_DAY.end + KNOCKOUT_DAY.lock) return HighPVPTimeFlow.EliminationGrouping;
  return today < DAY - KNOCKOUT_DAY.end + KNOCKOUT_DAY.start ? HighPVPTimeFlow.EliminationLockAndGuess : HighPVPTimeFlow.EliminationBattle;
}

export const isLocked = (gone: number): boolean =>
  gone < FINAL_END && (phaseAfter(gone) ?? 0) >= HighPVPTimeFlow.EliminationLockAndGuess;

/** So many seconds a match seems to last: two teams fight one after the other from the last sixteen on. */
export const matchLength = (stage = 0): number => (stage >= Number(Stage.Elimination16) ? 540 : 180);

/** How a match of several battles ends for the challenger, who needs more wins than losses; nothing without battles. */
export function checkResult2(battles: Iterable<{ result?: number }> | undefined): Result | undefined {
  const results = Array.from(battles ?? [], ({ result }) => result);
  if (!results.length) return undefined;
  const count = (which: Result): number => results.filter((result) => result === Number(which)).length;
  return count(Result.EBattleResultWin) > count(Result.EBattleResultLose) ? Result.EBattleResultWin : Result.EBattleResultLose;
}

/** The same result for the other side. */
export const turned = (result: number | undefined): number | undefined =>
  result === Number(Result.EBattleResultWin) || result === Number(Result.EBattleResultLose) ? 3 - result : result;
