import { allGuilds } from "../guild/guilds";
import { wordsOfGuild } from "../guild/residentGuilds";
import type { Player } from "../Player";
import type { World } from "../World";
import { isChinese, namesOf } from "./residents";

/** In which of their languages residents speak now. */
const spoken = new WeakMap<World, number>();

/** Residents and their guilds have names that whoever asks can read, and residents talk in the language of theirs. */
export function speakTo(player: Player, world: World): void {
  const place = isChinese(world.accountOf(player)?.language) ? 0 : 1;
  if (spoken.get(world) === place) return;
  spoken.set(world, place);
  for (const resident of world.residents) resident.name = namesOf(resident)[place]!;
  for (const guild of allGuilds(world)) {
    const known = wordsOfGuild(guild);
    // What its leader has changed stays.
    for (const [i, key] of (["name", "notice"] as const).entries()) {
      if (known?.some((words) => words[i] === guild[key])) guild[key] = known[place]![i]!;
    }
  }
}
