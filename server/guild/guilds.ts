import { GuildLevelUpgradeLO } from "@/config/guild";
import type { Fill } from "@/extension/socket/fields";
import type { GuildBaseInfo_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import {
  EGuildActionLogType_Guild_Enum as Log, EGuildPositionType_Guild_Enum as Post, GuildActionLogP_Guild_S2C,
} from "@/proxy/proto/GuildProto";
import { startOfServerWeek } from "@/rules/serverZone";
import { ErrorCode, refuse } from "../errors";
import { powerOf } from "../hero/heroes";
import type { Player } from "../Player";
import { shared } from "../shared";
import { constant, row } from "../tables";
import type { World } from "../World";
import { type Guild, guildRecord, newGuild } from "./Guild";
import { foundGuilds, renewGuild } from "./residentGuilds";

const LOG_LENGTH = 100;

const guilds = shared("Guild", (world) => ({ all: foundGuilds(world), nextId: 1001 }), renewGuild);

export const allGuilds = (world: World): Guild[] => Object.values(guilds(world).all);
export const findGuild = (id: number | undefined, world: World): Guild => guilds(world).all[id ?? 0] ?? refuse(ErrorCode.Missing);
export const guildOf = ({ playerId }: Player, world: World): Guild | undefined => allGuilds(world).find(({ posts }) => posts[playerId]);
/** The player's guild. Refused without one. */
export const ownGuildOf = (player: Player, world: World): Guild => guildOf(player, world) ?? refuse(ErrorCode.NoGuild);

/** The players whose ids are the keys. */
export const playersBy = (ids: object, world: World): Player[] => world.players.filter(({ playerId }) => playerId in ids);
export const membersOf = ({ posts }: Pick<Guild, "posts">, world: World): Player[] => playersBy(posts, world);
export const isFull = ({ posts, level }: Guild): boolean => Object.keys(posts).length >= row(GuildLevelUpgradeLO, level).mLimit;
export const leaderOf = ({ posts }: Guild): number =>
  Number(Object.keys(posts).find((id) => posts[Number(id)] === Post.EGuildPositionTypePresident));

export const isLedByResident = (guild: Guild, world: World): boolean => world.isResident(world.findPlayer(leaderOf(guild)));

/** Returns what everybody sees of a guild. */
export const guildInfo = ({ id, name, level, notice, icon, avatar, serverId }: Guild): Fill<GuildBaseInfo_GameDef_S2C> => ({
  id, name, level, notice, icon, avatar, serverId, originalServerId: serverId,
});

/** Also has the figures of its members. */
export function guildDetail(guild: Guild, world: World): Fill<GuildBaseInfo_GameDef_S2C> {
  const members = membersOf(guild, world);
  const president = members.find(({ playerId }) => playerId === leaderOf(guild));
  return {
    ...guildInfo(guild),
    num: members.length,
    fightCap: members.reduce((sum, member) => sum + powerOf(member), 0),
    presidentId: president?.playerId,
    presidentName: president?.name,
    requireInfo: { requireFightCap: guild.requireFightCap },
  };
}

/** Adds an entry to the guild's log, and tells the members. */
export function addLogEntry(guild: Guild, world: World, playerId: number, logType: Log): void {
  const entry = { playerId, logType, dt: world.now };
  guild.log = [...guild.log, entry].slice(-LOG_LENGTH);
  for (const member of membersOf(guild, world)) world.push(member, GuildActionLogP_Guild_S2C, { log: entry });
}

export function createGuild(player: Player, world: World, fields: Partial<Guild>): Guild {
  const state = guilds(world);
  withdrawApplications(player, world);
  const id = state.nextId++;
  const guild = newGuild(id, player.serverId, { ...fields, posts: { [player.playerId]: Post.EGuildPositionTypePresident } });
  state.all[id] = guild;
  addLogEntry(guild, world, player.playerId, Log.Join);
  return guild;
}

/** Withdraws a player's applications. */
export function withdrawApplications({ playerId }: Player, world: World): void {
  for (const { applicants } of allGuilds(world)) delete applicants[playerId];
}

export function admit(guild: Guild, player: Player, world: World): void {
  withdrawApplications(player, world);
  guild.posts[player.playerId] = Post.EGuildPositionTypeOridinary;
  addLogEntry(guild, world, player.playerId, Log.Join);
}

/** Removes a member. A guild without members is dissolved. */
export function dismiss(guild: Guild, player: Player, world: World, logType: Log): void {
  delete guild.posts[player.playerId];
  if (Object.keys(guild.posts).length) addLogEntry(guild, world, player.playerId, logType);
  else delete guilds(world).all[guild.id];
}

/** How often members have signed in this week. */
export const weekDevotes = ({ week, devotes }: Guild, { now }: World): number => (week === startOfServerWeek(now) ? devotes : 0);

/** A member signs in, which lets the guild grow. */
export function devote(guild: Guild, player: Player, world: World): void {
  const week = startOfServerWeek(world.now);
  if (guild.week !== week) Object.assign(guild, { week, devotes: 0 });
  guild.devotes++;
  guildRecord(player).lastDevoteDt = world.now;
  grow(guild, constant("GuildDevoteExp"));
  addLogEntry(guild, world, player.playerId, Log.Devote);
}

function grow(guild: Guild, exp: number): void {
  guild.exp += exp;
  const expToNext = (): number => row(GuildLevelUpgradeLO, guild.level).exp;
  for (let need = expToNext(); need && guild.exp >= need; need = expToNext()) {
    guild.exp -= need;
    guild.level++;
  }
}
