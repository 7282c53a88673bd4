import { EBattleResult_Battle_Enum as Result } from "@/proxy/proto/BattleProto";
import { GuildWarStatus_Guild_Enum as Phase } from "@/proxy/proto/GuildProto";
import { spanAt, type Timetable } from "./timetable";

export const LANES = [1, 2, 3] as const;
/** Rounds of a season, each against another guild. */
export const ROUNDS = 7;
/** Units that each fighter has for a round's duels. */
export const UNITS = 3;
/** Seconds before the first duel, and seconds that a duel is shown. */
const OPENING = 6;
const SHOWN = 1;
/** Seconds between the last duel and the end of the phase. */
const REST = 10;
/** Most seconds between two duels of a lane. */
const SLOWEST = 10;

export const ROUND_SECONDS = 900;
/** Rounds follow each other without a pause. One starts at every midnight. */
const TIMETABLE: Timetable<Phase> = {
  from: 0,
  length: ROUND_SECONDS,
  phases: [
    [0, Phase.Close], [12, Phase.ZoneMatch], [24, Phase.GuildMatch], [36, Phase.Adjust], [336, Phase.LockTeam], [351, Phase.Battle],
    [441, Phase.Account], [471, Phase.Relax],
  ],
};

export interface Span {
  status: Phase;
  startDt: number;
  /** Start of the next phase. */
  endDt: number;
}

export function phaseAt(time: number): Span {
  const { phase, start, end } = spanAt(time, TIMETABLE);
  return { status: phase, startDt: start, endDt: end };
}

/** Returns the round, counted over all seasons. */
export const roundAt = (time: number): number => spanAt(time, TIMETABLE).round;
export const seasonOf = (round: number): number => Math.floor(round / ROUNDS);
/** Returns the round's number within its season, from 1. */
export const roundInSeason = (round: number): number => (round % ROUNDS) + 1;
export const phasesOf = (round: number): Span[] => TIMETABLE.phases.map(([second]) => phaseAt(round * ROUND_SECONDS + second));
export const spanOf = (round: number, status: Phase): Span => phasesOf(round).find((span) => span.status === status)!;

export interface GuildWarDuel {
  challenger?: number;
  beChallenger?: number;
  /** Result for the challenger. */
  result?: Result;
  /** Time from which the outcome is shown. */
  battleDt?: number;
}

/** Ids of a lane's fighters, one's own side first. */
export type Sides = readonly [own: readonly number[], other: readonly number[]];

const REVERSED: Partial<Record<Result, Result>> = {
  [Result.EBattleResultWin]: Result.EBattleResultLose, [Result.EBattleResultLose]: Result.EBattleResultWin,
};
export const reversedResult = (result: Result): Result => REVERSED[result] ?? result;

/** Returns a duel from one side's view: its own fighter first, and its result. */
export function seenFrom(side: readonly number[], { challenger = 0, beChallenger = 0, result = Result.EBattleResultDraw }: GuildWarDuel) {
  return side.includes(challenger)
    ? { fighters: [challenger, beChallenger], result }
    : { fighters: [beChallenger, challenger], result: reversedResult(result) };
}

/** Returns the remaining units of each side, and of the two current fighters. A win or draw costs 1, a loss all. */
export function unitsAfter(sides: Sides, duels: readonly GuildWarDuel[]): { ofSides: [number, number]; ofFighters: [number, number] } {
  const ofSides = sides.map((side) => side.length * UNITS) as [number, number];
  const ofFighters: [number, number] = [UNITS, UNITS];
  const losingResults = [Result.EBattleResultLose, Result.EBattleResultWin];
  for (const duel of duels) {
    const { result } = seenFrom(sides[0], duel);
    for (const side of [0, 1] as const) {
      const cost = result === losingResults[side] ? ofFighters[side] : 1;
      ofSides[side] -= cost;
      ofFighters[side] -= cost;
      // The next fighter steps in with all units.
      if (!ofFighters[side]) ofFighters[side] = UNITS;
    }
  }
  return { ofSides, ofFighters };
}

/** Returns the lane's result: the side with fighters left wins. If neither or both have some, the last duel decides. */
export function laneResult(sides: Sides, duels: readonly GuildWarDuel[]): Result {
  const [ownUnits, otherUnits] = unitsAfter(sides, duels).ofSides;
  if (!ownUnits === !otherUnits) return duels.length ? seenFrom(sides[0], duels.at(-1)!).result : Result.EBattleResultDraw;
  return ownUnits ? Result.EBattleResultWin : Result.EBattleResultLose;
}

/** Returns a function for each duel's time. The lane with the most duels sets the pace, and the lanes alternate. */
export function duelTimes(counts: readonly number[], { startDt, endDt }: Span): (lane: number, duel: number) => number {
  const pace = Math.min(SLOWEST, (endDt - startDt - OPENING - REST) / Math.max(...counts, 1));
  return (lane, duel) => Math.floor(startDt + OPENING + pace * (duel + lane / counts.length));
}

/** Status of a lane. */
export enum GuildWarBattleStatus {
  Waiting, Start, Fighting, FightEnd, Over,
}

export interface LaneView {
  status: GuildWarBattleStatus;
  /** Remaining units. */
  scores: [own: number, other: number];
  /** Number of fighters who haven't fought yet. */
  waiting: [own: number, other: number];
  /** The duel on display. `outcome` is the own side's, undefined until its time has come. */
  shown?: { duel: GuildWarDuel; fighters: number[]; outcome?: Result };
}

/** A lane's duels, as far as the server has sent them. Once the lane has a result, no more will come. */
export interface LaneDuels {
  duels: readonly GuildWarDuel[];
  hasResult: boolean;
}

/** Returns a lane's view at a time. */
export function laneAt(sides: Sides, { duels, hasResult }: LaneDuels, phase: Span | undefined, now: number): LaneView {
  // The outcome shows at a duel's time, and the score follows a moment later.
  const isDecided = ({ battleDt = 0 }: GuildWarDuel): boolean => battleDt <= now;
  const isScored = ({ battleDt = 0 }: GuildWarDuel): boolean => battleDt < now;
  const scores = unitsAfter(sides, duels.filter(isScored)).ofSides;
  const decidedDuels = duels.filter(isDecided).map((duel) => seenFrom(sides[0], duel));
  const foughtIds = new Set(decidedDuels.flatMap(({ fighters }) => fighters));
  const waiting = sides.map((side) => side.filter((id) => !foughtIds.has(id)).length) as [number, number];

  let shown: LaneView["shown"];
  const shownDuel = duels.find(({ battleDt = 0 }) => battleDt + SHOWN >= now);
  if (shownDuel) {
    const { fighters, result } = seenFrom(sides[0], shownDuel);
    shown = { duel: shownDuel, fighters, outcome: isDecided(shownDuel) ? result : undefined };
  }
  return { status: statusAt({ duels, hasResult }, phase, now), scores, waiting, shown };
}

function statusAt({ duels, hasResult }: LaneDuels, phase: Span | undefined, now: number): GuildWarBattleStatus {
  if (!phase || phase.status < Phase.Battle) return GuildWarBattleStatus.Waiting;
  if (phase.status > Phase.Battle) return GuildWarBattleStatus.Over;
  const last = duels.at(-1)?.battleDt ?? phase.startDt + OPENING;
  if (hasResult && last + SHOWN < now) return GuildWarBattleStatus.FightEnd;
  return now < phase.startDt + OPENING / 2 ? GuildWarBattleStatus.Start : GuildWarBattleStatus.Fighting;
}

/** Constants with a guild's requirements for the war: members, power, and sign-ins per week. */
export const WAR_CONDITIONS = ["GuildWarEnrollMemberNum", "GuildWarEnrollFightCapNum", "GuildWarEnrollActiveNum"] as const;

/** Guilds in a zone. During a season each one meets every other. */
export const ZONE_SIZE = ROUNDS + 1;

/** Returns the opponent's place in the zone, from 0. */
export function rivalOf(place: number, round: number): number {
  const turn = round % ROUNDS;
  if (place === ROUNDS) return turn;
  const rival = (2 * turn - place + ROUNDS) % ROUNDS;
  return rival === place ? ROUNDS : rival;
}
