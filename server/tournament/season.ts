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
import { type Pet, petsOf, type Team, teamsOf } from "./teams";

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
const GROUP_SIZE = 8;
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
    state.winners[last - ago] = best.slice(ago, ago + 3).map(({ playerId }, index) => ({ id: playerId, likes: 40 - 9 * index - 3 * ago }));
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

function shuffled<T>(list: readonly T[]): T[] {
  const remaining = [...list];
  return list.map(() => remaining.splice(randomInt(remaining.length), 1)[0]!);
}

/** Draws the season's players: the demo account, the best of the selection, and others by their stage. */
export function drawPlayers(world: World, season: number, leading: (world: World) => readonly Player[]): void {
  const state = arena(world);
  if (state.season === season) return;
  const entrants = [...new Set([world.demo, ...leading(world), ...strongest(world)])].slice(0, GROUPS * GROUP_SIZE);
  const ids = entrants.map(({ playerId }) => playerId);
  // Each pot has players of about the same strength, one for each group.
  const pots = Array.from({ length: GROUP_SIZE }, (_, pot) => shuffled(ids.slice(pot * GROUPS, (pot + 1) * GROUPS)));
  const players = Array.from({ length: GROUPS }, (_, group) => pots.map((pot) => pot[group]!)).flat();
  Object.assign(state, { season, players, fought: {}, selection: {} });
}

export const membersOf = (world: World, group: number): number[] =>
  arena(world).players.slice((group - 1) * GROUP_SIZE, group * GROUP_SIZE);

/** Number of the group, from 1; 0 for none. */
export const groupOf = (world: World, playerId: number): number => Math.floor(arena(world).players.indexOf(playerId) / GROUP_SIZE) + 1;

// Matches

const keyOf = ({ stage, groupId, round, sides }: Match): string =>
  stage === Stage.GroupStage ? `${groupId}/${round}/${sides.join()}` : `${stage}-${groupId}`;

/** Computed at the first call after the start. The first second is still for bets. */
export function outcomeOf(world: World, match: Match): Fought | undefined {
  if (match.at >= world.now) return undefined;
  const { fought } = arena(world);
  const key = keyOf(match);
  fought[key] ??= fight(world, match);
  return fought[key];
}

function fight(world: World, { stage, sides }: Match): Fought {
  const [teams, rivalTeams] = sides.map((id) => teamsOf(world.findPlayer(id), stage)) as [Team[], Team[]];
  const battles = teams.map((team, index) => {
    const { result, uuid } = duel(world, BattleType.EBattleTypeEliminationArena, team, rivalTeams[index]!, { replay: REPLAYS });
    return { result, uuid };
  });
  return { battles, teams: teams.map((team, index) => [petsOf(team), petsOf(rivalTeams[index]!)]) };
}

/** Whether a knockout stage has been computed. */
export const isComputed = (world: World, stage: Stage): boolean =>
  Array.from({ length: countOf(stage) }, (_, index) => `${stage}-${index + 1}`).every((key) => key in arena(world).fought);

export function winnerOf(world: World, match: Match): number {
  return match.sides[checkResult2(outcomeOf(world, match)?.battles) === Result.EBattleResultWin ? 0 : 1];
}

const opening = (world: World): number => openingOf(arena(world).season, calendar());

/** In seven rounds everybody meets everybody. */
export function groupMatches(world: World, groupId: number): Match[] {
  const members = membersOf(world, groupId);
  return Array.from({ length: GROUP_SIZE - 1 }, (_, round) => {
    const at = opening(world) + DRAW_END + round * rules().GroupFightIntervalSec;
    const match = { stage: Stage.GroupStage, groupId, round: round + 1, at };
    return pairsOf(round).map(([a, b]): Match => ({ ...match, sides: [members[a]!, members[b]!] }));
  }).flat();
}

/** Who meets in a round, by index: the last member stays in place, the others turn around them. */
function pairsOf(round: number): [number, number][] {
  const last = GROUP_SIZE - 1;
  const turned = (steps: number): number => (round + steps + last) % last;
  return [[last, round], [turned(1), turned(-1)], [turned(2), turned(-2)], [turned(3), turned(-3)]];
}

/** Matches with fixed players. */
const fixedMatches = new WeakMap<World, Map<string, Match>>();

/** A knockout match. Its players are final once the stage before is over. */
export function knockoutMatch(world: World, stage: Stage, groupId: number): Match {
  const matches = fixedMatches.get(world) ?? new Map<string, Match>();
  fixedMatches.set(world, matches);
  const key = `${arena(world).season}/${stage}-${groupId}`;
  const known = matches.get(key);
  if (known) return known;
  const match = { stage, groupId, round: 1, at: opening(world) + battleTime(stage), sides: knockoutSides(world, stage, groupId) };
  if (match.at > world.now) return match;
  matches.set(key, match);
  onFailure(() => matches.delete(key));
  return match;
}

function knockoutSides(world: World, stage: Stage, groupId: number): [number, number] {
  if (stage === Stage.Elimination64) return firstKnockoutSides(world, groupId);
  const winner = (id: number): number => winnerOf(world, knockoutMatch(world, stage - 1, id));
  return [winner(2 * groupId - 1), winner(2 * groupId)];
}

function firstKnockoutSides(world: World, groupId: number): [number, number] {
  const group = Math.ceil(groupId / PAIRS.length);
  const places = groupPlaces(world, group);
  const [first, last] = PAIRS[(groupId - 1) % PAIRS.length]!;
  return [places[first]!.id, places[last]!.id];
}

/** Matches of a knockout stage: 32 in the first, 1 in the final. */
const countOf = (stage: Stage): number => 2 ** (Stage.FinalStage - stage);

export const matchesOf = (world: World, stage: Stage): Match[] =>
  Array.from({ length: countOf(stage) }, (_, index) => knockoutMatch(world, stage, index + 1));

/** Returns the season's current stage, or the last one once it's over. */
export const currentStage = (world: World): Stage => stageAfter(world.now - opening(world)) ?? Stage.FinalStage;

/** The matches of each knockout stage so far. */
export const knockout = (world: World): Match[][] =>
  Array.from({ length: currentStage(world) - 1 }, (_, index) => matchesOf(world, index + 2));

/** Yields the matches of all stages so far, in order. */
export function* allMatches(world: World): Iterable<Match> {
  if (!arena(world).players.length) return;
  for (let group = 1; group <= GROUPS; group++) yield* groupMatches(world, group);
  for (let stage = Stage.Elimination64; stage <= currentStage(world); stage++) {
    for (let groupId = 1; groupId <= countOf(stage); groupId++) yield knockoutMatch(world, stage, groupId);
  }
}

/** Returns a player's knockout matches so far, up to a defeat. */
export function knockoutsOf(world: World, playerId: number): Match[] {
  const group = groupOf(world, playerId);
  const lastStage = currentStage(world);
  if (!group || lastStage < Stage.Elimination64) return [];
  const place = groupPlaces(world, group).findIndex(({ id }) => id === playerId);
  let groupId = (group - 1) * PAIRS.length + PAIRS.findIndex((pair) => (pair as readonly number[]).includes(place)) + 1;
  const matches: Match[] = [];
  for (let stage: Stage = Stage.Elimination64; stage <= lastStage; stage++) {
    const match = knockoutMatch(world, stage, groupId);
    matches.push(match);
    if (stage < lastStage && winnerOf(world, match) !== playerId) break;
    groupId = Math.ceil(groupId / 2);
  }
  return matches;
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
  const places = membersOf(world, group).map((id) => ({ id, points: 0 }));
  for (const match of groupMatches(world, group)) {
    if (!isOver(match, now)) continue;
    const winner = winnerOf(world, match);
    for (const place of places) if (match.sides.includes(place.id)) place.points += place.id === winner ? WinScore : LoseScore;
  }
  return places.sort((a, b) => b.points - a.points);
}

/** Places of all players. Knockout wins count most. */
export function allPlaces(world: World, now = world.now): Standing[] {
  const places = Array.from({ length: GROUPS }, (_, index) => groupPlaces(world, index + 1, now)).flat();
  const winners = knockout(world).flat().filter((match) => isOver(match, now)).map((match) => winnerOf(world, match));
  for (const place of places) {
    const wins = winners.filter((winner) => winner === place.id).length;
    place.points += wins * KNOCKOUT_WINS * rules().WinScore;
  }
  return places.sort((a, b) => b.points - a.points);
}
