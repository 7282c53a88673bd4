import type { AnyRule, DataOf } from "@/rules/activity";
import { guildOf, membersOf } from "../guild/guilds";
import type { Player } from "../Player";
import type { PlayerActivity } from "./operations";

/** Returns what each member has done for the guild's place, the most active first. */
export function contributions<R extends AnyRule>(
  { player, world, dataOf }: PlayerActivity<R>, figure: (data: DataOf<R> | undefined, member: Player) => number,
): { name: string; value: number }[] {
  const guild = guildOf(player, world);
  const members = guild ? membersOf(guild, world) : [];
  return members.map((member) => ({ name: member.name, value: figure(dataOf(member), member) })).sort((a, b) => b.value - a.value);
}
