import { constant, type Rows } from "./rows";
import { DAY, secondsOfDay, startOfServerWeek, WEEK } from "./serverZone";
import { type Span, spanAt } from "./timetable";

export enum TournamentStageType {
  signUpStage = 0,
  readyStage = 1,
  matchStage = 2,
  endStage = 3,
  /** The player has enrolled late, and waits for rivals. */
  waitStage = 4,
}

const { signUpStage, readyStage, matchStage, endStage } = TournamentStageType;

interface RaceWeek extends Span<TournamentStageType> {
  /** Sign-up from and to, match from and to. */
  points: readonly number[];
}

/** The clearing race at a moment, and the points of its week; none without a calendar. */
export function raceWeek(time: number, rows: Rows): RaceWeek | undefined {
  const calendar = constant<[day: number, hour: number, minute: number, second: number][]>("HangUpCompetitionRoundTime", rows) ?? [];
  if (calendar.length < 4 || calendar.some((point) => point.length < 4)) return undefined;
  const seconds = calendar.map(([day, ...time]) => (day - 1) * DAY + secondsOfDay(time));
  const [from, to, matchFrom, matchTo] = seconds as [number, number, number, number];
  // The last second of sign-up and match belongs to them.
  const phases = [[0, endStage], [from, signUpStage], [to + 1, readyStage], [matchFrom, matchStage], [matchTo + 1, endStage]] as const;
  const span = spanAt(time, { from: startOfServerWeek(0), length: WEEK, phases });
  return { ...span, points: seconds.map((second) => span.began + second) };
}

/** When the last match was over. */
export function lastRaceEnd(time: number, rows: Rows): number {
  const end = (raceWeek(time, rows)?.points[3] ?? Infinity) + 1;
  return end <= time ? end : end - WEEK;
}
