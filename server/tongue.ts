import { allGuilds } from "./guilds";
import { isChinese, namesOf } from "./residents";
import { wordsOfGuild } from "./residentGuilds";
import type { World } from "./World";

/** Residents and their guilds have names that whoever comes can read, and residents talk in the language of theirs. */
export function speakTo(world: World, language?: string): void {
  const place = isChinese(language) ? 0 : 1;
  for (const resident of world.residents) resident.name = namesOf(resident)[place]!;
  for (const guild of allGuilds(world)) {
    const known = wordsOfGuild(guild);
    // What its leader has changed stays.
    for (const [i, key] of (["name", "notice"] as const).entries()) {
      if (known?.some((words) => words[i] === guild[key])) guild[key] = known[place]![i]!;
    }
  }
}
