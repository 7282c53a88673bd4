import type { Fill } from "@/extension/socket/fields";
import { EGuildPositionType_Guild_Enum as Post, type GuildMember_Guild_S2C, GuildUpdateP_Guild_S2C } from "@/proxy/proto/GuildProto";
import { hasPermission } from "@/rules/guild";
import type { Player } from "../Player";
import { baseInfo } from "../profile";
import type { World } from "../World";
import { type Guild, guildRecord } from "./Guild";
import { allGuilds, guildDetail, guildOf, membersOf, playersBy, weekDevotes } from "./guilds";

export const memberList = (guild: Guild, world: World): Fill<GuildMember_Guild_S2C>[] =>
  membersOf(guild, world).map((member) => ({ baseInfo: baseInfo(member, world), position: guild.posts[member.playerId] }));

/** All that a player sees of their own guild and their applications. */
export function guildUpdate(player: Player, world: World): Fill<GuildUpdateP_Guild_S2C> {
  const guild = guildOf(player, world);
  const position = guild?.posts[player.playerId] ?? Post.EGuildPositionTypeNone;
  const guildIds = allGuilds(world).filter(({ applicants }) => player.playerId in applicants).map(({ id }) => id);
  const playerGuild = { ...guildRecord(player), guildId: guild?.id ?? 0, position };
  if (!guild) return { playerGuild, guildIds };
  const { exp, applicants } = guild;
  const applyList = playersBy(applicants, world).map((applicant) => ({
    baseInfo: baseInfo(applicant, world), applyDt: applicants[applicant.playerId],
  }));
  return {
    playerGuild,
    playerGuildDetail: { guild: guildDetail(guild, world), exp, weekDevotes: weekDevotes(guild, world), iconList: guild.won },
    memberList: memberList(guild, world),
    applyList: hasPermission(position, "applicants") ? applyList : [],
  };
}

/** Sends each player online their update. */
export function pushGuild(players: readonly Player[], world: World): void {
  for (const player of players) if (world.isOnline(player)) world.push(player, GuildUpdateP_Guild_S2C, guildUpdate(player, world));
}
