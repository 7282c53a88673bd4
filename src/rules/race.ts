import { constant, type Rows } from "./rows";
import { DAY, secondsOfDay, startOfServerWeek, WEEK } from "./serverZone";
import { type Span, spanAt } from "./timetable";

export enum TournamentStageType {
  signUpStage = 0,
  readyStage = 1,
  matchStage = 2,
  endStage = 3,
  /** The player has signed up late and waits for opponents. */
  waitStage = 4,
}

/** Error code: no opponents are left for the player. */
export const MATCHING_FAILED = 11628;

const { signUpStage, readyStage, matchStage, endStage } = TournamentStageType;

export interface RaceWeek extends Span<TournamentStageType> {
  /** Start and end of the sign-up, start and end of the match. */
  points: readonly number[];
  matchStart: number;
  matchEnd: number;
}

/** Returns the race's phase at a time, and the times of its week. Undefined without a timetable. */
export function raceWeek(time: number, rows: Rows): RaceWeek | undefined {
  const calendar = constant<[day: number, hour: number, minute: number, second: number][]>("HangUpCompetitionRoundTime", rows) ?? [];
  if (calendar.length < 4 || calendar.some((point) => point.length < 4)) return undefined;
  const seconds = calendar.map(([day, ...time]) => (day - 1) * DAY + secondsOfDay(time));
  const [signUpStart, signUpEnd, matchStart, matchEnd] = seconds as [number, number, number, number];
  // The configured end times are inclusive.
  const phases = [
    [0, endStage], [signUpStart, signUpStage], [signUpEnd + 1, readyStage], [matchStart, matchStage], [matchEnd + 1, endStage],
  ] as const;
  const span = spanAt(time, { from: startOfServerWeek(0), length: WEEK, phases });
  const { roundStart } = span;
  const points = seconds.map((second) => roundStart + second);
  return { ...span, points, matchStart: roundStart + matchStart, matchEnd: roundStart + matchEnd };
}

/** Returns the end of the last match. */
export function lastRaceEnd(time: number, rows: Rows): number {
  const end = (raceWeek(time, rows)?.matchEnd ?? Infinity) + 1;
  return end <= time ? end : end - WEEK;
}
