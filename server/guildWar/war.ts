import { EBattleResult_Battle_Enum as Result, EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { GuildWarStatus_Guild_Enum as Phase, GuildWarType_Guild_Enum as Zone } from "@/proxy/proto/GuildProto";
import {
  duelTimes, type GuildWarDuel, laneResult, LANES, phaseAt, reversedResult, rivalOf, ROUND_SECONDS, roundAt, ROUNDS, seasonOf, type Sides,
  spanOf, UNITS, WAR_CONDITIONS, ZONE_SIZE,
} from "@/rules/guildWar";
import { precompute } from "../calendar";
import { duel, type Party } from "../modes/fight";
import type { Guild } from "../guild/Guild";
import { allGuilds, guildDetail, isLedByResident, membersOf, weekDevotes } from "../guild/guilds";
import { powerOf } from "../hero/heroes";
import type { Player } from "../Player";
import { randomInt } from "../random";
import { records, resetDaily } from "../records";
import { shared } from "../shared";
import { constant } from "../tables";
import type { World } from "../World";

export interface Duel extends Required<GuildWarDuel> {
  uuid: string;
  /** Units left on both sides, and units lost. */
  left: [number, number];
  cost: [number, number];
}

/** A match of two guilds, the left one first; 0 for none. */
export interface Match {
  guilds: [left: number, right: number];
  lanes: { sides: Sides; duels: Duel[]; result: Result }[];
}

/** Saved state of the war. `warNow` brings it up to date. */
export const war = shared("GuildWar", () => ({
  season: -1,
  /** Ids of guilds by place; 0 for a free one. The first zone is the peak. */
  zones: [] as number[][],
  /** Points of the season by guild, and victories by player. */
  points: {} as Record<number, number>,
  wins: {} as Record<number, number>,
  /** The season's matches, by round. */
  matches: {} as Record<number, Match[]>,
  round: -1,
  /** Ids of players on each lane, by guild. */
  lanes: {} as Record<number, number[][]>,
  /** By player: the guild they enrolled for, and the rival lane they light. */
  enrolled: {} as Record<number, number>,
  flares: {} as Record<number, number>,
  /** Guilds let in by developers, without conditions. */
  forced: [] as number[],
}));
export type War = ReturnType<typeof war>;

const recordOf = records("GuildWar", () => ({ day: 0, wars: 0 }));
/** Today's wars for which a player had enrolled. Only the first ones pay. */
export const warsOf = (player: Player, { now }: World): ReturnType<typeof recordOf> => resetDaily(recordOf(player), now, { wars: 0 });
export const arePaid = (player: Player, world: World): boolean => warsOf(player, world).wars < constant("GuildWarPaidNum");

const hasPlayers = (guild: Guild, world: World): boolean => membersOf(guild, world).some((member) => !world.isResident(member));

/** Whether a guild meets the first so many `WAR_CONDITIONS`, or needs none. */
function meets(guild: Guild, world: World, conditions: number): boolean {
  if (isLedByResident(guild, world) || war(world).forced.includes(guild.id)) return true;
  const { num = 0, fightCap = 0 } = guildDetail(guild, world);
  const figures = [num, fightCap, weekDevotes(guild, world)];
  return WAR_CONDITIONS.slice(0, conditions).every((name, index) => figures[index]! >= constant(name));
}

/** A place in a zone takes members and strength. Fighting also takes sign-ins, which start anew each week. */
const hasPlace = (guild: Guild, world: World): boolean => meets(guild, world, 2);
export const mayFight = (guild: Guild, world: World): boolean => meets(guild, world, 3);

const strength = (guild: Guild, world: World): number => guildDetail(guild, world).fightCap ?? 0;

/** Begins a round, and its season if that is new. */
function beginRound(state: War, round: number, world: World): void {
  const season = seasonOf(round);
  if (state.season !== season) {
    const entrants = allGuilds(world).filter((guild) => hasPlace(guild, world));
    const powers = new Map(entrants.map((guild) => [guild.id, strength(guild, world)]));
    const ids = [...powers.keys()].sort((a, b) => powers.get(b)! - powers.get(a)!);
    const zones: number[][] = [];
    for (let start = 0; start < ids.length; start += ZONE_SIZE) zones.push(ids.slice(start, start + ZONE_SIZE));
    for (const zone of zones) while (zone.length < ZONE_SIZE) zone.push(0);
    Object.assign(state, { season, zones, points: {}, wins: {}, matches: {} });
  }
  if (state.round === round) return;
  Object.assign(state, { round, lanes: {}, enrolled: {}, flares: {} });
  const guilds = allGuilds(world);
  for (const zone of state.zones) {
    for (const [place, id] of zone.entries()) if (!guilds.some((guild) => guild.id === id)) zone[place] = 0;
  }
  // New guilds take free places during the season.
  for (const guild of guilds) {
    const openZone = state.zones.findLast((zone) => zone.includes(0));
    if (openZone && !zoneOf(state, guild.id) && hasPlace(guild, world)) openZone[openZone.indexOf(0)] = guild.id;
  }
}

export function warNow(world: World): War {
  const state = war(world);
  beginRound(state, roundAt(world.now), world);
  return state;
}

/** Lets a guild fight from now on. If no place is free, it takes the last one. */
export function forceEntry(guild: Guild, world: World): void {
  const state = warNow(world);
  if (!state.forced.includes(guild.id)) state.forced.push(guild.id);
  const zone = state.zones.at(-1)!;
  if (!zoneOf(state, guild.id)) zone[zone.includes(0) ? zone.indexOf(0) : zone.length - 1] = guild.id;
}

/** Zones count from 1; 0 for none. */
export const zoneOf = ({ zones }: War, guildId: number): number => zones.findIndex((zone) => zone.includes(guildId)) + 1;
export const isPeak = (zone: number): boolean => zone === 1;

export function kindOf({ zones }: War, zone: number): Zone {
  if (isPeak(zone)) return Zone.Peak;
  return zone === 2 && zones.length > 2 ? Zone.Master : Zone.Normal;
}

export function rivalIn(state: War, guildId: number): number {
  const zone = state.zones[zoneOf(state, guildId) - 1];
  return zone?.[rivalOf(zone.indexOf(guildId), state.round)] ?? 0;
}

/** Returns the players on a guild's lanes. Residents enrol once the guild may fight, spread evenly by strength. */
export function lanesOf(state: War, guild: Guild, world: World): number[][] {
  if (!state.lanes[guild.id] && mayFight(guild, world) && phaseAt(world.now).status >= Phase.Adjust) {
    const residents = membersOf(guild, world).filter((member) => world.isResident(member)).sort((a, b) => powerOf(b) - powerOf(a));
    const ids = residents.map(({ playerId }) => playerId);
    const order = [0, 1, 2, 2, 1, 0];
    state.lanes[guild.id] = LANES.map((_, lane) => ids.filter((_id, index) => order[index % order.length] === lane));
  }
  const lanes = state.lanes[guild.id] ?? LANES.map(() => []);
  return lanes.map((ids) => ids.filter((id) => id in guild.posts));
}

/** The matches of the running round. They are fought once, so later changes don't count. */
export function matchesOf(state: War, world: World): Match[] {
  const known = state.matches[state.round];
  if (known) return known;
  const matches: Match[] = [];
  // All lanes at once, since somebody waits for the result.
  for (const _lane of fightOut(world, matches));
  state.matches[state.round] = matches;
  return matches;
}

precompute(function* (world) {
  const { round, matches } = warNow(world);
  if (matches[round] || phaseAt(world.now).status < Phase.LockTeam) return;
  const fought: Match[] = [];
  yield* fightOut(world, fought);
  const state = warNow(world);
  if (state.round === round) state.matches[round] ??= fought;
});

export const matchOf = (matches: readonly Match[] | undefined, guildId: number): Match | undefined =>
  matches?.find(({ guilds }) => guilds.includes(guildId));

/** Fights the round's matches, lane by lane, and adds them to a list. */
function* fightOut(world: World, matches: Match[]): Generator<unknown> {
  const { round, zones } = war(world);
  for (const zone of zones) {
    for (const [place, id] of zone.entries()) {
      const rivalId = zone[rivalOf(place, round)]!;
      // Both guilds come up here; the match is fought once, at the lower id.
      if (!id || (rivalId && rivalId < id)) continue;
      const guilds = [id, rivalId].map((guildId) => allGuilds(world).find((guild) => guild.id === guildId));
      const lanesByGuild = guilds.map((guild) => (guild ? lanesOf(war(world), guild, world) : LANES.map((): number[] => [])));
      const lanes = LANES.map((_, lane): Sides => [lanesByGuild[0]![lane]!, lanesByGuild[1]![lane]!]);
      const isWatched = guilds.some((guild) => guild && hasPlayers(guild, world));
      const duelsByLane: Omit<Duel, "battleDt">[][] = [];
      for (const sides of lanes) {
        duelsByLane.push(fightLane(sides, world, isWatched ? fight : guess));
        yield;
      }
      const timeOf = duelTimes(duelsByLane.map(({ length }) => length), spanOf(round, Phase.Battle));
      matches.push({
        guilds: [id, rivalId],
        lanes: lanes.map((sides, lane) => {
          const duels = duelsByLane[lane]!.map((duel, index) => ({ ...duel, battleDt: timeOf(lane, index) }));
          return { sides, duels, result: laneResult(sides, duels) };
        }),
      });
    }
  }
}

/** Replays kept: enough for one round. */
const REPLAYS = 200;
type Fight = (challenger: Player, rival: Player, world: World) => Pick<Duel, "uuid" | "result">;

const fight: Fight = (challenger, rival, world) => {
  const attacker: Party = { player: challenger, feature: Feature.GuildWar };
  const defender: Party = { player: rival, feature: Feature.GuildWar };
  return duel(world, BattleType.EBattleTypePvP, attacker, defender, { replay: { seconds: ROUND_SECONDS, most: REPLAYS } });
};

/** Without players, strength decides: nobody can watch. */
const guess: Fight = (challenger, rival) => {
  const power = powerOf(challenger);
  const hasWon = randomInt(power + powerOf(rival)) < power;
  return { uuid: "", result: hasWon ? Result.EBattleResultWin : Result.EBattleResultLose };
};

/** Fights duels one after the other, until a side has nobody left. */
function fightLane(sides: Sides, world: World, decide: Fight): Duel[] {
  const queues = sides.map((ids) => ids.map((id) => world.findPlayer(id)));
  const units: [number, number] = [UNITS, UNITS];
  const duels: Duel[] = [];
  /** The result with which each side loses. */
  const defeats = [Result.EBattleResultLose, Result.EBattleResultWin];
  while (queues.every(({ length }) => length)) {
    const [challenger, rival] = queues.map(([player]) => player!) as [Player, Player];
    const { uuid, result } = decide(challenger, rival, world);
    // A winner loses one unit, a loser all.
    const cost = units.map((num, side) => (result === defeats[side] ? num : 1)) as [number, number];
    const left = units.map((num, side) => num - cost[side]!) as [number, number];
    duels.push({ uuid, challenger: challenger.playerId, beChallenger: rival.playerId, result, battleDt: 0, left, cost });
    for (const side of [0, 1] as const) {
      if (!left[side]) queues[side]!.shift();
      units[side] = left[side] || UNITS;
    }
  }
  return duels;
}

/** A guild's results in a match: of each lane, and of all. */
export function outcomeFor({ guilds, lanes }: Match, guildId: number): { results: Result[]; lanesWon: number; result: Result } {
  const results = lanes.map(({ result }) => (guilds[0] === guildId ? result : reversedResult(result)));
  const lanesWon = results.filter((result) => result === Result.EBattleResultWin).length;
  const lanesLost = results.filter((result) => result === Result.EBattleResultLose).length;
  let result = Result.EBattleResultDraw;
  if (lanesWon > lanesLost) result = Result.EBattleResultWin;
  if (lanesWon < lanesLost) result = Result.EBattleResultLose;
  return { results, lanesWon, result };
}

const POINTS: Partial<Record<Result, number>> = { [Result.EBattleResultWin]: 3, [Result.EBattleResultDraw]: 1 };

/** Adds the points and victories of a round that is over. */
export function countRound(state: War, world: World, round: number): Match[] {
  beginRound(state, round, world);
  const matches = matchesOf(state, world);
  for (const match of matches) {
    for (const id of match.guilds.filter(Boolean)) {
      const { lanesWon, result } = outcomeFor(match, id);
      state.points[id] = (state.points[id] ?? 0) + lanesWon + (POINTS[result] ?? 0);
    }
    for (const { sides, duels } of match.lanes) {
      for (const { challenger, beChallenger, result } of duels) {
        let winner = 0;
        if (result === Result.EBattleResultWin) winner = challenger;
        if (result === Result.EBattleResultLose) winner = beChallenger;
        if (winner && sides.flat().includes(winner)) state.wins[winner] = (state.wins[winner] ?? 0) + 1;
      }
    }
  }
  return matches;
}

/** Returns the rounds of the last season that have ended but aren't counted yet, and the one that was running. */
export function roundsSince({ round }: War, lastEnded: number, lastCountDt: number): number[] {
  const first = Math.max(seasonOf(lastEnded) * ROUNDS, round + 1);
  const missed = Array.from({ length: Math.max(0, lastEnded - first + 1) }, (_, index) => first + index);
  const isOpen = round >= 0 && round <= lastEnded && spanOf(round, Phase.Battle).endDt > lastCountDt;
  return isOpen ? [round, ...missed] : missed;
}
