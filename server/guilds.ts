import type { Fill } from "@/extension/socket/fields";
import type { GuildBaseInfo_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { EGuildPositionType_Guild_Enum as Post } from "@/proxy/proto/GuildProto";
import { powerOf } from "./heroes";
import { type Player, records } from "./Player";
import type { World } from "./World";

export const membership = records("Guild", () => ({ guildId: 0, position: Post.EGuildPositionTypeNone, lastQuitGuildDt: 0 }));

/** Each server's residents have one, which has the server's id. */
const RESIDENTS = { name: "Woof Club", notice: "Fight together, chew together!", level: 3 };

export const membersOf = (guildId: number, world: World): Player[] =>
  world.players.filter((player) => membership(player).guildId === guildId);

/** What everybody sees of a player's guild. */
export function guildOf(player: Player): Fill<GuildBaseInfo_GameDef_S2C> | undefined {
  const { guildId: id } = membership(player);
  return id ? { id, serverId: id, originalServerId: id, ...RESIDENTS } : undefined;
}

/** With what its members make of it. */
export function guildDetail(player: Player, world: World): Fill<GuildBaseInfo_GameDef_S2C> | undefined {
  const guild = guildOf(player);
  if (!guild) return undefined;
  const members = membersOf(guild.id!, world);
  const president = members.find((member) => membership(member).position === Post.EGuildPositionTypePresident);
  const fightCap = members.reduce((sum, member) => sum + powerOf(member), 0);
  return { ...guild, num: members.length, fightCap, presidentId: president?.playerId, presidentName: president?.name };
}

/** All there are. */
export function guildsOf(world: World): Fill<GuildBaseInfo_GameDef_S2C>[] {
  const members = new Map(world.players.map((player) => [membership(player).guildId, player]));
  return [...members.values()].flatMap((member) => guildDetail(member, world) ?? []);
}
