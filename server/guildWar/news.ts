import type { Fill } from "@/extension/socket/fields";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { GuildWarStatus_Guild_Enum as Phase } from "@/proxy/proto/GuildProto";
import {
  type BattleRecordP_GuildWar_S2C, GuildWarInfoP_GuildWar_S2C, type RouteBattleRecord_GuildWar_S2C as LaneRecord,
  type WarBattleInfo_GuildWar_S2C, type WarGuildEntity_GuildWar_S2C, type ZhaoMingInfo_GuildWar_S2C,
} from "@/proxy/proto/GuildWarProto";
import { LANES, phaseAt } from "@/rules/guildWar";
import type { Guild } from "../guild/Guild";
import { allGuilds, guildDetail, guildOf, membersOf, weekDevotes } from "../guild/guilds";
import { lineUp } from "../hero/lineUps";
import type { Player } from "../Player";
import { baseInfo } from "../profile";
import type { World } from "../World";
import {
  arePaid, type Duel, kindOf, lanesOf, type Match, matchesOf, matchOf, outcomeFor, rivalIn, type War, warNow, zoneOf,
} from "./war";

/** A guild's lanes for clients. Hidden lanes have no fighters. */
function sideInfo(guild: Guild, lanes: readonly (readonly number[])[], world: World): Fill<WarGuildEntity_GuildWar_S2C> {
  const fighter = (id: number) => {
    const player = world.findPlayer(id);
    return { baseInfo: baseInfo(player, world), heroList: lineUp(player, Feature.GuildWar) };
  };
  return { guild: guildDetail(guild, world), routes: LANES.map((index, lane) => ({ index, entities: lanes[lane]!.map(fighter) })) };
}

/** The current lanes; once locked, those that fight. */
function currentLanes(state: War, guild: Guild, world: World): readonly (readonly number[])[] {
  const match = phaseAt(world.now).status >= Phase.LockTeam && matchOf(matchesOf(state, world), guild.id);
  return match ? match.lanes.map(({ sides }) => sides[match.guilds.indexOf(guild.id)]!) : lanesOf(state, guild, world);
}

/** Returns which of the rival's lanes a guild has lit. */
export function flaresOf(state: War, player: Player, guild: Guild): Fill<ZhaoMingInfo_GuildWar_S2C> {
  const litLanes = Object.keys(guild.posts).map((memberId) => state.flares[Number(memberId)]);
  const { playerId } = player;
  const canLight = state.enrolled[playerId] === guild.id && !state.flares[playerId];
  return { left: Number(canLight), routes: LANES.map((index) => ({ index, num: litLanes.filter((lane) => lane === index).length })) };
}

export function warInfo(player: Player, world: World): Fill<GuildWarInfoP_GuildWar_S2C> {
  const guild = guildOf(player, world);
  if (!guild) return {};
  const state = warNow(world);
  const { status } = phaseAt(world.now);
  const zone = zoneOf(state, guild.id);
  const zhaoMing = flaresOf(state, player, guild);
  const rivalId = status > Phase.GuildMatch && rivalIn(state, guild.id);
  const rival = allGuilds(world).find(({ id }) => id === rivalId);
  const flares = [...(zhaoMing.routes ?? [])];
  const isLit = (lane: number): boolean => status >= Phase.Battle || !!flares[lane]!.num;
  const lanes = currentLanes(state, guild, world);
  return {
    self: { ...sideInfo(guild, lanes, world), selfEnrolled: lanes.flat().includes(player.playerId) },
    opponent: rival && sideInfo(rival, currentLanes(state, rival, world).map((ids, lane) => (isLit(lane) ? ids : [])), world),
    zoneInfo: { id: zone, warType: kindOf(state, zone) },
    lastEnroll: { guildId: state.enrolled[player.playerId] ?? 0 },
    activeNum: weekDevotes(guild, world),
    zhaoMing,
    isUnpaid: state.enrolled[player.playerId] !== guild.id || !arePaid(player, world),
  };
}

/** Power in percent, by units left. */
const PERCENT = [0, 33, 67, 100];
const powers = (left: Duel["left"], cost: Duel["cost"]) => ({
  challengerPower: PERCENT[left[0]],
  beChallengerPower: PERCENT[left[1]],
  challengerCostPower: PERCENT[left[0] + cost[0]]! - PERCENT[left[0]]!,
  beChallengerCostPower: PERCENT[left[1] + cost[1]]! - PERCENT[left[1]]!,
});

/** The lanes of a match, with results as a guild sees them. */
const laneRecords = (match: Match, guildId: number): Fill<LaneRecord>[] => {
  const { results } = outcomeFor(match, guildId);
  return match.lanes.map(({ duels }, lane) => ({
    index: lane + 1,
    result: results[lane],
    records: duels.map(({ left, cost, ...duel }) => ({ ...duel, ...powers(left, cost) })),
  }));
};

const infoFor = (match: Match, guildId: number) => {
  const { lanesWon, result } = outcomeFor(match, guildId);
  return { guildId, result, score: lanesWon };
};

/** The battle of the player's guild, once it has begun. */
export function battleRecord(player: Player, world: World): Fill<BattleRecordP_GuildWar_S2C> {
  const guild = guildOf(player, world);
  if (!guild || phaseAt(world.now).status < Phase.Battle) return {};
  const match = matchOf(matchesOf(warNow(world), world), guild.id);
  return match ? { records: laneRecords(match, guild.id), info: infoFor(match, guild.id) } : {};
}

/** Returns a match with the player's own guild on the left, and with its duels or without. */
export function matchInfo(match: Match, { ownId, hasDuels }: { ownId?: number; hasDuels: boolean }): Fill<WarBattleInfo_GuildWar_S2C> {
  const guilds = match.guilds[1] === ownId ? match.guilds.toReversed() : match.guilds;
  const [leftGuildId = 0, rightGuildId] = guilds;
  const records = laneRecords(match, leftGuildId).map((lane) => (hasDuels ? lane : { ...lane, records: [] }));
  return { leftGuildId, rightGuildId, infos: guilds.map((id) => infoFor(match, id)), records };
}

/** Tells members who are online the state of the war. */
export function pushWar(guild: Guild, world: World, except?: Player): void {
  for (const member of membersOf(guild, world)) {
    if (member !== except && world.isOnline(member)) world.push(member, GuildWarInfoP_GuildWar_S2C, warInfo(member, world));
  }
}
