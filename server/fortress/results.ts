import type { Fill } from "@/extension/socket/fields";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { EMailType_Mail_Enum as Letter, EMailValueType_Mail_Enum as Value } from "@/proxy/proto/MailProto";
import {
  type GetRankInfoR_GuildFortress_S2C, type MemberRecord_GuildFortress_S2C, type PersonalFightRecord_GuildFortress_S2C,
  type RankInfo_GuildFortress_S2C,
  WarfieldActivityEndP_GuildFortress_S2C,
} from "@/proxy/proto/GuildFortressProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { payPlace } from "../boards";
import { isUnlocked } from "../features";
import { allGuilds, guildOf, membersOf } from "../guild/guilds";
import { powerOf } from "../hero/heroes";
import { sendMail } from "../mails";
import type { Player } from "../Player";
import { profile } from "../profile";
import type { World } from "../World";
import type { Fought, MemberInfo, WarField } from "./field";
import { isMonthly } from "./rounds";
import { type Past, type Place, war } from "./war";

/** The rounds of a season. */
const ROUNDS_KEPT = 7;
/** Most places that the ranks list. */
const MAX_RANKS = 50;
const MAIL_DAYS = 30;

/** Boards of the first field. Those with a 2 are for all other fields, also in the monthly war. */
const {
  RankingTypeGuildFortressGuild: GUILD, RankingTypeGuildFortressGuild2: GUILD2, RankingTypeGuildFortressMonthGuild: GUILD_MONTH,
  RankingTypeGuildFortressPersonal: PLAYERS, RankingTypeGuildFortressPersonal2: PLAYERS2,
  RankingTypeGuildFortressMonthPersonal: PLAYERS_MONTH,
} = RankType;
const GUILDS = [GUILD, GUILD2, GUILD_MONTH];

const sortPlaces = (places: Place[]): Place[] => places.sort((a, b) => b.score - a.score || b.fightCap - a.fightCap);

/** Guilds by what they hold, players by what they have done. */
function boardsOf(field: WarField): Past["fields"][number] {
  const guildsById = new Map(allGuilds(field.world).map((guild) => [guild.id, guild]));
  const strength = (id: number): number =>
    field.members.filter(({ guildId }) => guildId === id).reduce((sum, { fightCap }) => sum + fightCap, 0);
  const guilds = sortPlaces(field.record.guilds.map(({ id }) => ({ id, score: field.scoreOf(id), fightCap: strength(id) })));
  const scorers = field.members.filter(({ score }) => score);
  const players = sortPlaces(scorers.map(({ playerId: id, score, fightCap }) => ({ id, score, fightCap })));
  return {
    guilds: guilds.map((place) => {
      const { name = "", icon = "", avatar = "", serverId = 0 } = guildsById.get(place.id) ?? {};
      return { ...place, name, icon, avatar, serverId };
    }),
    players,
  };
}

/** What members of a guild have done. */
export const recordsOf = (field: WarField, guildId: number): { id: number; kills: number; captures: number }[] =>
  field.members.filter((member) => member.guildId === guildId).map(({ playerId: id, kills, captures }) => ({ id, kills, captures }));

export function memberRecords(world: World, list: ReturnType<typeof recordsOf> = []): Fill<MemberRecord_GuildFortress_S2C>[] {
  return list.flatMap(({ id, kills, captures }) => {
    const player = world.playerOf(id);
    if (!player) return [];
    const info = { playerId: id, name: player.name, fightCap: powerOf(player), avatar: profile(player).avatar };
    return { info, totalKillCount: kills, totalCaptureCount: captures };
  });
}

/** A player's fights, with both sides as they were. */
export function fightsOf(
  world: World, playerId: number | undefined, fights: readonly Fought[],
): Fill<PersonalFightRecord_GuildFortress_S2C>[] {
  const playersFights = fights.filter(({ sides }) => sides.some((side) => side?.[0] === playerId));
  return playersFights.map(({ sides, result, uuid, dt }) => {
    const [attacker, defender] = sides.map((side): MemberInfo | undefined => {
      if (!side) return undefined;
      const [id, power, fightCap, gridId] = side;
      const player = world.playerOf(id);
      return {
        playerId: id, name: player?.name, serverId: player?.serverId, avatar: player && profile(player).avatar, power, fightCap, gridId,
      };
    });
    return { attacker, defender, fightResult: result, fightUuid: uuid, dt };
  });
}

export const pastOf = (world: World, gameId: number | undefined): Past | undefined =>
  war(world).past.find((round) => round.gameId === gameId);

/** The guild for which a player fought; they may have left it. */
function foughtFor({ playerId }: Player, world: World, fields: readonly WarField[], gameId: number): number | undefined {
  if (!gameId) return fields.find(({ record }) => playerId in record.members)?.record.members[playerId]!.guildId;
  const guilds = Object.entries(pastOf(world, gameId)?.members ?? {});
  const [guildId] = guilds.find(([_guildId, members]) => members.some(({ id }) => id === playerId)) ?? [];
  return guildId === undefined ? undefined : Number(guildId);
}

/** A leaderboard of a round, or of the current one for 0. */
export function ranksOf(
  player: Player, world: World, fields: readonly WarField[], rankType: RankType, round: number,
): Fill<GetRankInfoR_GuildFortress_S2C> {
  // Clients whose clocks are ahead ask for the current round's just before it ends.
  const gameId = round === fields[0]?.gameId && !pastOf(world, round) ? 0 : round;
  const isOfGuilds = GUILDS.includes(rankType);
  const currentGuildId = guildOf(player, world)?.id;
  const guildId = (!isOfGuilds && foughtFor(player, world, fields, gameId)) || currentGuildId;
  const pastFields = gameId ? (pastOf(world, gameId)?.fields ?? []) : undefined;
  const fieldGuilds = (pastFields ?? fields.map(({ record }) => record)).map(({ guilds }) => guilds);
  const playersField = fieldGuilds.findIndex((guilds) => guilds.some(({ id }) => id === guildId));
  // The player's own field, or else the first one of the board's kind.
  const index = Math.max(playersField, [GUILD2, PLAYERS2].includes(rankType) ? 1 : 0);
  const currentField = fields[index];
  const boards = pastFields ? pastFields[index] : currentField && boardsOf(currentField);
  const places = (isOfGuilds ? boards?.guilds : boards?.players) ?? [];
  const ranks = places.map((place, placeIndex): Fill<RankInfo_GuildFortress_S2C> => {
    const rank = placeIndex + 1;
    if (isOfGuilds) return { rank, ...place };
    const fighter = world.playerOf(place.id);
    return { rank, ...place, name: fighter?.name, avatar: fighter && profile(fighter).avatar, serverId: fighter?.serverId };
  });
  const id = isOfGuilds ? currentGuildId : player.playerId;
  const myRanks = ranks.find((place) => place.id === id) ?? { rank: 0, id };
  return { warfieldId: boards ? index + 1 : 0, rankType, ranks: ranks.slice(0, MAX_RANKS), myRanks };
}

/** Returns a round's result for a fighter of a guild. */
function resultOf({ gameId, fields }: Past, guildId: number, totalKillCount: number): Fill<WarfieldActivityEndP_GuildFortress_S2C> {
  const index = fields.findIndex(({ guilds }) => guilds.some(({ id }) => id === guildId));
  const guilds = fields[index]?.guilds ?? [];
  const place = guilds.findIndex(({ id }) => id === guildId);
  return {
    guildRank: place + 1, guildScore: guilds[place]?.score, totalKillCount, gameId, warfieldId: index + 1, isMonth: isMonthly(gameId),
  };
}

/** The last round's result for a player who was absent at its end, until the next matching. */
export function lastResult(player: Player, world: World, fields: readonly WarField[]): ReturnType<typeof resultOf> | undefined {
  const past = pastOf(world, fields[0]?.gameId);
  const guildId = guildOf(player, world)?.id ?? 0;
  const record = past?.members[guildId]?.find(({ id }) => id === player.playerId);
  return past && record && resultOf(past, guildId, record.kills);
}

/** Players who haven't unlocked the war by its end had no part in it. */
function leaveOutLocked(field: WarField): void {
  for (const member of field.members) {
    const isLocked = field.isRealPlayer(member) && !isUnlocked(Feature.GuildFortress, field.playerOf(member)!, field.world);
    if (isLocked) delete field.record.members[member.playerId];
  }
}

/** Ends a round: tells everybody the result, and mails the rewards for places. */
export function settleRound(world: World, fields: readonly WarField[]): void {
  const state = war(world);
  const { gameId } = state;
  if (!fields.length || state.past.some((round) => round.gameId === gameId)) return;
  for (const field of fields) leaveOutLocked(field);
  const members: Past["members"] = {};
  for (const guild of allGuilds(world)) {
    if (membersOf(guild, world).every((member) => world.isResident(member))) continue;
    for (const field of fields) {
      const records = recordsOf(field, guild.id);
      if (records.length) members[guild.id] = records;
    }
  }
  const past: Past = { gameId, fields: fields.map(boardsOf), members, fights: fields.flatMap(({ record }) => record.fights) };
  state.past = [...state.past, past].slice(-ROUNDS_KEPT);
  fields.forEach((field, index) => {
    for (const member of field.members) {
      if (field.isRealPlayer(member)) world.run(() => tellResult(field, past, field.playerOf(member)!, index));
    }
  });
}

function tellResult({ world, record, gameId }: WarField, past: Past, player: Player, index: number): void {
  const { guildId, kills } = record.members[player.playerId]!;
  const { guilds, players } = past.fields[index]!;
  const result = resultOf(past, guildId, kills);
  world.push(player, WarfieldActivityEndP_GuildFortress_S2C, result);
  const isMonth = isMonthly(gameId);
  let [guildBoard, playerBoard] = isMonth ? [GUILD_MONTH, PLAYERS_MONTH] : [GUILD, PLAYERS];
  if (index > 0) [guildBoard, playerBoard] = [GUILD2, PLAYERS2];
  payPlace(world, guildBoard, result.guildRank!, [player]);
  payPlace(world, playerBoard, players.findIndex(({ id }) => id === player.playerId) + 1, [player]);
  const killerId = record.guilds.find(({ id }) => id === guildId)?.killer;
  const killer = guilds.find(({ id }) => id === killerId);
  if (!killer) return;
  const key = isMonth ? Letter.EMailTypeGuildFortressMonthEliminate : Letter.EMailTypeGuildFortressEliminate;
  sendMail(world, player, { key, values: [[Value.EMailValueTypeText, killer.name]], days: MAIL_DAYS });
}
