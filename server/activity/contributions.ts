import type { AnyRule, DataOf } from "@/rules/activity";
import { guildOf, membersOf } from "../guild/guilds";
import type { Player } from "../Player";
import type { OwnActivity } from "./operations";

/** What each member has done for the guild's place. */
export function contributions<R extends AnyRule>(
  { player, world, dataOf }: OwnActivity<R>, figure: (data: DataOf<R> | undefined, member: Player) => number,
): { name: string; value: number }[] {
  const guild = guildOf(player, world);
  const members = guild ? membersOf(guild, world) : [];
  return members.map((one) => ({ name: one.name, value: figure(dataOf(one), one) })).sort((a, b) => b.value - a.value);
}
