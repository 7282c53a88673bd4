import { EliminationArenaConstLO } from "@/config/arena";
import { EBattleResult_Battle_Enum as Result, EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { EEliminationArenaStage_Common_Enum as Stage } from "@/proxy/proto/CommonProto";
import {
  battleTime, type Calendar, checkResult2, DRAW_END, FINAL_END, matchLength, openingOf, seasonOf, stageAfter,
} from "@/rules/eliminationArena";
import { WEEK } from "@/rules/serverZone";
import { onFailure } from "../attempt";
import { duel } from "../modes/fight";
import { hangUp } from "../modes/hangUp";
import type { Player } from "../Player";
import { randomInt } from "../random";
import { shared } from "../shared";
import { constant, row } from "../tables";
import type { World } from "../World";
import { type Pet, petsOf, teamsOf } from "./teams";

/** A match, whether it's over or not. The challenger is the first side. */
export interface Match {
  stage: Stage;
  /** The group, or the place in the bracket, from 1. */
  groupId: number;
  round: number;
  at: number;
  sides: readonly [number, number];
}

interface Fought {
  battles: { result: Result; uuid: string }[];
  /** Heroes of both sides, for each battle. */
  teams: [Pet[], Pet[]][];
}

interface Winner {
  id: number;
  likes: number;
}

const GROUPS = 8;
const SIZE = 8;
const REPLAYS = { seconds: 4 * WEEK, most: 300 };
/** First pairs of a group, by place from 0. The best ones meet later. */
const PAIRS = [[0, 7], [3, 4], [1, 6], [2, 5]] as const;
/** Group wins that a knockout win is worth. */
const KNOCKOUT_WINS = 10;

export const arena = shared("EliminationArena", () => ({
  season: 0,
  /** Ordered by group. */
  players: [] as number[],
  fought: {} as Record<string, Fought>,
  /** Points from the weeks of selection, by player. */
  selection: {} as Record<number, number>,
  winners: {} as Record<number, Winner[]>,
}), (state, _demo, world) => {
  const last = finalBefore(world.now).season;
  // Seasons before the servers opened get winners, too.
  if (Object.keys(state.winners).length) return;
  const best = strongest(world);
  for (const ago of [0, 1, 2]) {
    state.winners[last - ago] = best.slice(ago, ago + 3).map(({ playerId }, i) => ({ id: playerId, likes: 40 - 9 * i - 3 * ago }));
  }
});

export const calendar = (): Calendar => constant<Calendar>("EliminationArenaEntranceTime");
export const rules = (): EliminationArenaConstLO => row(EliminationArenaConstLO, 0);

/** Seconds since the last season opened. They keep counting in the weeks of selection after it. */
export const secondsOpen = (now: number): number => now - openingOf(seasonOf(now, calendar()), calendar());

/** Returns the stage that clients show. The final's lasts until midnight. */
export function stageOf(now: number): Stage | 0 {
  const seconds = secondsOpen(now);
  return stageAfter(seconds) ?? (seconds < WEEK ? Stage.FinalStage : 0);
}

/** The last season whose final is over, and when that was. */
export function finalBefore(now: number): { season: number; end: number } {
  const season = seasonOf(now, calendar()) - (secondsOpen(now) < FINAL_END ? 1 : 0);
  return { season, end: openingOf(season, calendar()) + FINAL_END };
}

// Who takes part

const strongest = (world: World): Player[] => [...world.residents].sort((a, b) => hangUp(b).record - hangUp(a).record);

const shuffled = <T>(all: readonly T[]): T[] => {
  const left = [...all];
  return all.map(() => left.splice(randomInt(left.length), 1)[0]!);
};

/** Draws the season's players: the demo account, the best of the selection, and others by their stage. */
export function drawPlayers(world: World, season: number, leading: (world: World) => readonly Player[]): void {
  const state = arena(world);
  if (state.season === season) return;
  const field = [...new Set([world.demo, ...leading(world), ...strongest(world)])].slice(0, GROUPS * SIZE).map(({ playerId }) => playerId);
  // Each group gets one of every eight equally strong players.
  const drawn = Array.from({ length: SIZE }, (_, i) => shuffled(field.slice(i * GROUPS, (i + 1) * GROUPS)));
  const players = Array.from({ length: GROUPS }, (_, group) => drawn.map((eight) => eight[group]!)).flat();
  Object.assign(state, { season, players, fought: {}, selection: {} });
}

export const membersOf = (world: World, group: number): number[] => arena(world).players.slice((group - 1) * SIZE, group * SIZE);

/** Number of the group, from 1; 0 for none. */
export const groupOf = (world: World, playerId: number): number => Math.floor(arena(world).players.indexOf(playerId) / SIZE) + 1;

// Matches

const keyOf = ({ stage, groupId, round, sides }: Match): string =>
  stage === Stage.GroupStage ? `${groupId}/${round}/${sides.join()}` : `${stage}-${groupId}`;

/** Computed at the first call after the start. The first second is still for bets. */
export function outcomeOf(world: World, match: Match): Fought | undefined {
  if (match.at >= world.now) return undefined;
  return (arena(world).fought[keyOf(match)] ??= fight(world, match));
}

function fight(world: World, { stage, sides }: Match): Fought {
  const [own, other] = sides.map((id) => teamsOf(world.findPlayer(id), stage)) as [ReturnType<typeof teamsOf>, ReturnType<typeof teamsOf>];
  const battles = own.map((party, i) => {
    const { result, uuid } = duel(world, BattleType.EBattleTypeEliminationArena, party, other[i]!, { kept: REPLAYS });
    return { result, uuid };
  });
  return { battles, teams: own.map((party, i) => [petsOf(party), petsOf(other[i]!)]) };
}

/** Whether a knockout stage has been computed. */
export const isComputed = (world: World, stage: Stage): boolean =>
  Array.from({ length: countOf(stage) }, (_, i) => `${stage}-${i + 1}`).every((key) => key in arena(world).fought);

export function winnerOf(world: World, match: Match): number {
  return match.sides[checkResult2(outcomeOf(world, match)?.battles) === Result.EBattleResultWin ? 0 : 1];
}

const opening = (world: World): number => openingOf(arena(world).season, calendar());

/** In seven rounds everybody meets everybody. */
export function groupMatches(world: World, groupId: number): Match[] {
  const members = membersOf(world, groupId);
  const turns = SIZE - 1;
  return Array.from({ length: turns }, (_, round) => {
    const pairs = [[turns, round], ...[1, 2, 3].map((i) => [(round + i) % turns, (round - i + turns) % turns])];
    const at = opening(world) + DRAW_END + round * rules().GroupFightIntervalSec;
    return pairs.map(([a, b]): Match => ({ stage: Stage.GroupStage, groupId, round: round + 1, at, sides: [members[a!]!, members[b!]!] }));
  }).flat();
}

/** Matches with fixed players. */
const fixedMatches = new WeakMap<World, Map<string, Match>>();

/** A knockout match. Its players are final once the stage before is over. */
export function knockoutMatch(world: World, stage: Stage, groupId: number): Match {
  const known = fixedMatches.get(world) ?? new Map<string, Match>();
  fixedMatches.set(world, known);
  const key = `${arena(world).season}/${stage}-${groupId}`;
  const match = known.get(key) ?? pair(world, stage, groupId);
  if (match.at > world.now || known.has(key)) return match;
  known.set(key, match);
  onFailure(() => known.delete(key));
  return match;
}

function pair(world: World, stage: Stage, groupId: number): Match {
  const before = [2 * groupId - 1, 2 * groupId] as const;
  const winner = (id: number): number => winnerOf(world, knockoutMatch(world, stage - 1, id));
  const sides = stage === Stage.Elimination64 ? placed(world, groupId) : ([winner(before[0]), winner(before[1])] as const);
  return { stage, groupId, round: 1, at: opening(world) + battleTime(stage), sides };
}

function placed(world: World, groupId: number): [number, number] {
  const group = Math.ceil(groupId / PAIRS.length);
  const places = groupPlaces(world, group);
  const [first, last] = PAIRS[(groupId - 1) % PAIRS.length]!;
  return [places[first]!.id, places[last]!.id];
}

/** Matches of a knockout stage: 32 in the first, 1 in the final. */
const countOf = (stage: Stage): number => 2 ** (Stage.FinalStage - stage);

export const matchesOf = (world: World, stage: Stage): Match[] =>
  Array.from({ length: countOf(stage) }, (_, i) => knockoutMatch(world, stage, i + 1));

/** Returns the season's current stage, or the last one once it's over. */
export const currentStage = (world: World): Stage => stageAfter(world.now - opening(world)) ?? Stage.FinalStage;

/** The matches of each knockout stage so far. */
export const knockout = (world: World): Match[][] => Array.from({ length: currentStage(world) - 1 }, (_, i) => matchesOf(world, i + 2));

/** Yields the matches of all stages so far, in order. */
export function* allMatches(world: World): Iterable<Match> {
  if (!arena(world).players.length) return;
  for (let group = 1; group <= GROUPS; group++) yield* groupMatches(world, group);
  for (let stage = Stage.Elimination64; stage <= currentStage(world); stage++) {
    for (let i = 1; i <= countOf(stage); i++) yield knockoutMatch(world, stage, i);
  }
}

/** Returns a player's knockout matches so far, up to a defeat. */
export function knockoutsOf(world: World, playerId: number): Match[] {
  const way: Match[] = [];
  const [group, upTo] = [groupOf(world, playerId), currentStage(world)];
  if (!group || upTo < Stage.Elimination64) return way;
  const first = groupPlaces(world, group).findIndex(({ id }) => id === playerId);
  let groupId = (group - 1) * PAIRS.length + PAIRS.findIndex((pair) => (pair as readonly number[]).includes(first)) + 1;
  for (let stage: Stage = Stage.Elimination64; stage <= upTo; stage++, groupId = Math.ceil(groupId / 2)) {
    const last = way.at(-1);
    if (last && winnerOf(world, last) !== playerId) break;
    way.push(knockoutMatch(world, stage, groupId));
  }
  return way;
}

// Points

export interface Standing {
  id: number;
  points: number;
}

/** Matches count once players have seen their end. */
export const isOver = ({ at, stage }: Match, now: number): boolean => at + matchLength(stage) <= now;

/** Returns a group's places at a time, the best first. */
export function groupPlaces(world: World, group: number, now = world.now): Standing[] {
  const { WinScore, LoseScore } = rules();
  const told = groupMatches(world, group).filter((match) => isOver(match, now)).map((match) => ({ match, winner: winnerOf(world, match) }));
  const all = membersOf(world, group).map((id) => {
    const own = told.filter(({ match }) => match.sides.includes(id));
    return { id, points: own.reduce((sum, { winner }) => sum + (winner === id ? WinScore : LoseScore), 0) };
  });
  return all.sort((a, b) => b.points - a.points);
}

/** Places of all players. Knockout wins count most. */
export function allPlaces(world: World, now = world.now): Standing[] {
  const all = Array.from({ length: GROUPS }, (_, i) => groupPlaces(world, i + 1, now)).flat();
  const winners = knockout(world).flat().filter((match) => isOver(match, now)).map((match) => winnerOf(world, match));
  const wins = (id: number): number => winners.filter((winner) => winner === id).length;
  const worth = KNOCKOUT_WINS * rules().WinScore;
  return all.map(({ id, points }) => ({ id, points: points + wins(id) * worth })).sort((a, b) => b.points - a.points);
}
