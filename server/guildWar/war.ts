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
import { type Player, records, resetDaily } from "../Player";
import { randomInt } from "../random";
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

const own = records("GuildWar", () => ({ day: 0, wars: 0 }));
/** Today's wars for which a player had enrolled. Only the first ones pay. */
export const warsOf = (player: Player, { now }: World): ReturnType<typeof own> => resetDaily(own(player), now, { wars: 0 });
export const arePaid = (player: Player, world: World): boolean => warsOf(player, world).wars < constant("GuildWarPaidNum");

const isPlayed = (guild: Guild, world: World): boolean => membersOf(guild, world).some((member) => !world.isResident(member));

function meets(guild: Guild, world: World, conditions: number): boolean {
  const { num = 0, fightCap = 0 } = guildDetail(guild, world);
  const figures = [num, fightCap, weekDevotes(guild, world)];
  const isFree = isLedByResident(guild, world) || war(world).forced.includes(guild.id);
  return isFree || WAR_CONDITIONS.slice(0, conditions).every((name, i) => figures[i]! >= constant(name));
}

/** A place in a zone takes members and strength. Fighting also takes sign-ins, which start anew each week. */
const hasPlace = (guild: Guild, world: World): boolean => meets(guild, world, 2);
export const mayFight = (guild: Guild, world: World): boolean => meets(guild, world, 3);

const strength = (guild: Guild, world: World): number => guildDetail(guild, world).fightCap ?? 0;

/** Begins a round, and its season if that is new. */
function beginRound(state: War, round: number, world: World): void {
  const season = seasonOf(round);
  if (state.season !== season) {
    const able = allGuilds(world).filter((guild) => hasPlace(guild, world));
    const powers = new Map(able.map((guild) => [guild.id, strength(guild, world)]));
    const ids = [...powers.keys()].sort((a, b) => powers.get(b)! - powers.get(a)!);
    const zones = Array.from({ length: Math.ceil(ids.length / ZONE_SIZE) }, (_, i) => ids.slice(i * ZONE_SIZE, (i + 1) * ZONE_SIZE));
    for (const zone of zones) while (zone.length < ZONE_SIZE) zone.push(0);
    Object.assign(state, { season, zones, points: {}, wins: {}, matches: {} });
  }
  if (state.round === round) return;
  Object.assign(state, { round, lanes: {}, enrolled: {}, flares: {} });
  const all = allGuilds(world);
  for (const zone of state.zones) zone.forEach((id, i) => all.some((guild) => guild.id === id) || (zone[i] = 0));
  // New guilds take free places during the season.
  for (const guild of all) {
    const free = state.zones.findLast((zone) => zone.includes(0));
    if (free && !zoneOf(state, guild.id) && hasPlace(guild, world)) free[free.indexOf(0)] = guild.id;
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

export const zoneOf = ({ zones }: War, guildId: number): number => zones.findIndex((zone) => zone.includes(guildId)) + 1;
export const isPeak = (zone: number): boolean => zone === 1;
export const kindOf = ({ zones }: War, zone: number): Zone =>
  isPeak(zone) ? Zone.Peak : zone === 2 && zones.length > 2 ? Zone.Master : Zone.Normal;

export function rivalIn(state: War, guildId: number): number {
  const zone = state.zones[zoneOf(state, guildId) - 1];
  return zone?.[rivalOf(zone.indexOf(guildId), state.round)] ?? 0;
}

/** Returns the players on a guild's lanes. Residents enrol once the guild may fight, spread evenly by strength. */
export function lanesOf(state: War, guild: Guild, world: World): number[][] {
  if (!state.lanes[guild.id] && mayFight(guild, world) && phaseAt(world.now).status >= Phase.Adjust) {
    const residents = membersOf(guild, world).filter((member) => world.isResident(member)).sort((a, b) => powerOf(b) - powerOf(a));
    const ids = residents.map(({ playerId }) => playerId);
    state.lanes[guild.id] = LANES.map((_, lane) => ids.filter((_id, i) => [0, 1, 2, 2, 1, 0][i % 6] === lane));
  }
  const lanes = state.lanes[guild.id] ?? LANES.map(() => []);
  return lanes.map((ids) => ids.filter((id) => id in guild.posts));
}

/** Computed once, so later changes don't count. */
export function matchesOf(state: War, world: World): Match[] {
  const all: Match[] = [];
  if (!state.matches[state.round]) for (const _lane of fightOut(world, all));
  return (state.matches[state.round] ??= all);
}

precompute(function* (world) {
  const { round, matches } = warNow(world);
  if (matches[round] || phaseAt(world.now).status < Phase.LockTeam) return;
  const all: Match[] = [];
  yield* fightOut(world, all);
  const state = warNow(world);
  if (state.round === round) state.matches[round] ??= all;
});

export const matchOf = (matches: readonly Match[] | undefined, guildId: number): Match | undefined =>
  matches?.find(({ guilds }) => guilds.includes(guildId));

/** Fights the round's matches, lane by lane. */
function* fightOut(world: World, all: Match[]): Generator<unknown> {
  const { round, zones } = war(world);
  for (const zone of zones) {
    for (const [place, id] of zone.entries()) {
      const other = zone[rivalOf(place, round)]!;
      if (!id || (other && other < id)) continue;
      const guilds = [id, other].map((one) => allGuilds(world).find((guild) => guild.id === one));
      const sides = guilds.map((guild) => (guild ? lanesOf(war(world), guild, world) : LANES.map((): number[] => [])));
      const lanes = LANES.map((_, lane) => [sides[0]![lane]!, sides[1]![lane]!] as const);
      const isWatched = guilds.some((guild) => guild && isPlayed(guild, world));
      const fights: Omit<Duel, "battleDt">[][] = [];
      for (const ids of lanes) yield fights.push(duels(ids, world, isWatched ? fight : guess));
      const at = duelTimes(fights.map(({ length }) => length), spanOf(round, Phase.Battle));
      all.push({
        guilds: [id, other],
        lanes: lanes.map((ids, lane) => {
          const timed = fights[lane]!.map((one, i) => ({ ...one, battleDt: at(lane, i) }));
          return { sides: ids, duels: timed, result: laneResult(ids, timed) };
        }),
      });
    }
  }
}

/** Replays kept: enough for one round. */
const REPLAYS = 200;
type Fight = (one: Player, other: Player, world: World) => Pick<Duel, "uuid" | "result">;

const fight: Fight = (one, other, world) => {
  const [attacker, defender] = [one, other].map((player) => ({ player, feature: Feature.GuildWar })) as [Party, Party];
  return duel(world, BattleType.EBattleTypePvP, attacker, defender, { kept: { seconds: ROUND_SECONDS, most: REPLAYS } });
};

/** Without players, strength decides: nobody can watch. */
const guess: Fight = (one, other) => {
  const [own, rival] = [powerOf(one), powerOf(other)];
  return { uuid: "", result: randomInt(own + rival) < own ? Result.EBattleResultWin : Result.EBattleResultLose };
};

/** Fights duels one after the other, until a side has nobody left. */
function duels(sides: Sides, world: World, decide: Fight): Duel[] {
  const queues = sides.map((ids) => ids.map((id) => world.findPlayer(id)));
  const power: [number, number] = [UNITS, UNITS];
  const all: Duel[] = [];
  const lost = [Result.EBattleResultLose, Result.EBattleResultWin];
  while (queues.every(({ length }) => length)) {
    const [one, other] = queues.map(([player]) => player!) as [Player, Player];
    const { uuid, result } = decide(one, other, world);
    const cost = power.map((units, side) => (result === lost[side] ? units : 1)) as [number, number];
    const left = power.map((units, side) => units - cost[side]!) as [number, number];
    all.push({ uuid, challenger: one.playerId, beChallenger: other.playerId, result, battleDt: 0, left, cost });
    for (const side of [0, 1] as const) {
      if (!left[side]) queues[side]!.shift();
      power[side] = left[side] || UNITS;
    }
  }
  return all;
}

/** Results of a match for one guild: each lane, lanes won, and the whole. */
export function outcomeFor({ guilds, lanes }: Match, guildId: number): { results: Result[]; broken: number; result: Result } {
  const results = lanes.map(({ result }) => (guilds[0] === guildId ? result : reversedResult(result)));
  const broken = results.filter((one) => one === Result.EBattleResultWin).length;
  const lead = broken - results.filter((one) => one === Result.EBattleResultLose).length;
  const result = lead > 0 ? Result.EBattleResultWin : lead < 0 ? Result.EBattleResultLose : Result.EBattleResultDraw;
  return { results, broken, result };
}

const POINTS: Partial<Record<Result, number>> = { [Result.EBattleResultWin]: 3, [Result.EBattleResultDraw]: 1 };

/** Adds the points and victories of a round that is over. */
export function countRound(state: War, world: World, round: number): Match[] {
  beginRound(state, round, world);
  const matches = matchesOf(state, world);
  for (const match of matches) {
    for (const id of match.guilds.filter(Boolean)) {
      const { broken, result } = outcomeFor(match, id);
      state.points[id] = (state.points[id] ?? 0) + broken + (POINTS[result] ?? 0);
    }
    for (const { sides, duels } of match.lanes) {
      for (const { challenger, beChallenger, result } of duels) {
        const winner = result === Result.EBattleResultWin ? challenger : result === Result.EBattleResultLose ? beChallenger : 0;
        if (winner && sides.flat().includes(winner)) state.wins[winner] = (state.wins[winner] ?? 0) + 1;
      }
    }
  }
  return matches;
}

/** Returns the rounds of the last season that have ended but aren't counted yet, and the one that was running. */
export function roundsSince({ round }: War, ended: number, counted: number): number[] {
  const first = Math.max(seasonOf(ended) * ROUNDS, round + 1);
  const missed = Array.from({ length: Math.max(0, ended - first + 1) }, (_, i) => first + i);
  const isOpen = round >= 0 && round <= ended && spanOf(round, Phase.Battle).endDt > counted;
  return isOpen ? [round, ...missed] : missed;
}
