import { EBattleResult_Battle_Enum as Result } from "@/proxy/proto/BattleProto";
import { EEliminationArenaStage_Common_Enum as Stage } from "@/proxy/proto/CommonProto";
import { constant, type Rows } from "./rows";
import { DAY, HOUR, WEEK } from "./serverZone";

/** Phases of a season's day. */
export enum HighPVPTimeFlow {
  GroupStageGrouping = 0,
  GroupStageBattle = 1,
  EliminationGrouping = 2,
  EliminationLockAndGuess = 3,
  EliminationBattle = 4,
}

/** End of season 0, and the weeks of a cycle: the first for the season, the others for selection. */
export type Calendar = readonly [firstEnd: number, weeks: number];
export const calendarOf = (rows: Rows): Calendar | null => constant<Calendar>("EliminationArenaEntranceTime", rows);

/** Seconds from the season's opening to the end of the draw. All times below count from the opening, too. */
export const DRAW_END = 6 * HOUR;
/** Times of a knockout day: teams are locked and bets open, matches start, matches are over. */
export const KNOCKOUT_DAY = { lock: 18 * HOUR, start: 20 * HOUR, end: 21 * HOUR } as const;
/** End of the final's battle hour. The group stage ends at the same hour of its day, each later stage one day after the one before. */
export const FINAL_END = KNOCKOUT_DAY.end + (Stage.FinalStage - 1) * DAY;
/** Returns when a knockout stage's matches start. */
export const battleTime = (stage: number): number => (stage - 1) * DAY + KNOCKOUT_DAY.start;

/** Returns the season's number. Weeks of selection belong to the season before them. */
export const seasonOf = (now: number, [firstEnd, weeks]: Calendar): number => Math.floor((now - firstEnd + WEEK) / (weeks * WEEK));
export const openingOf = (season: number, [firstEnd, weeks]: Calendar): number => firstEnd - WEEK + season * weeks * WEEK;

/** Returns the opening of the current season, or else of the next one. */
export function openTime(now: number, calendar: Calendar): number {
  const season = seasonOf(now, calendar);
  const elapsed = now - openingOf(season, calendar);
  return openingOf(elapsed > 0 && elapsed < WEEK ? season : season + 1, calendar);
}

/** Returns the stage at a number of seconds after the opening; undefined after the final. */
export const stageAfter = (elapsed: number): Stage | undefined =>
  elapsed < 0 || elapsed >= FINAL_END ? undefined : Math.floor((elapsed + DAY - KNOCKOUT_DAY.end) / DAY) + 1;

export function phaseAfter(elapsed: number): HighPVPTimeFlow | undefined {
  if (elapsed < 0) return undefined;
  if (elapsed < KNOCKOUT_DAY.end) return elapsed < DRAW_END ? HighPVPTimeFlow.GroupStageGrouping : HighPVPTimeFlow.GroupStageBattle;
  const timeOfDay = elapsed % DAY;
  if (timeOfDay <= KNOCKOUT_DAY.lock || timeOfDay >= KNOCKOUT_DAY.end) return HighPVPTimeFlow.EliminationGrouping;
  return timeOfDay < KNOCKOUT_DAY.start ? HighPVPTimeFlow.EliminationLockAndGuess : HighPVPTimeFlow.EliminationBattle;
}

export const isLocked = (elapsed: number): boolean =>
  elapsed < FINAL_END && (phaseAfter(elapsed) ?? 0) >= HighPVPTimeFlow.EliminationLockAndGuess;

/** Returns the displayed length of a match in seconds. From the last sixteen on, several teams fight in turn. */
export const matchLength = (stage = 0): number => (stage >= Number(Stage.Elimination16) ? 540 : 180);

/** Returns a match's result for the challenger, who needs more wins than losses; undefined without battles. */
export function checkResult2(battles: Iterable<{ result?: number }> | undefined): Result | undefined {
  const results = Array.from(battles ?? [], ({ result }) => result);
  if (!results.length) return undefined;
  const wins = results.filter((result) => result === Number(Result.EBattleResultWin)).length;
  const losses = results.filter((result) => result === Number(Result.EBattleResultLose)).length;
  return wins > losses ? Result.EBattleResultWin : Result.EBattleResultLose;
}

/** Returns the result for the other side. */
export function reversedResult(result: Result | undefined): Result | undefined {
  if (result === Result.EBattleResultWin) return Result.EBattleResultLose;
  return result === Result.EBattleResultLose ? Result.EBattleResultWin : result;
}
