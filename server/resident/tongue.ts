import { allGuilds } from "../guild/guilds";
import { wordsOfGuild } from "../guild/residentGuilds";
import { inLanguage, type Language } from "../languages";
import type { Player } from "../Player";
import type { World } from "../World";
import { namesOf } from "./residents";

/** In which language residents speak now. */
const spoken = new WeakMap<World, Language>();

/** Residents and their guilds have names that whoever asks can read, and residents talk in the language of theirs. */
export function speakTo(player: Player, world: World): void {
  const language = world.languageOf(player);
  if (spoken.get(world) === language) return;
  spoken.set(world, language);
  for (const resident of world.residents) resident.name = inLanguage(namesOf(resident), language);
  for (const guild of allGuilds(world)) {
    const known = wordsOfGuild(guild);
    // What its leader has changed stays.
    for (const [i, key] of (["name", "notice"] as const).entries()) {
      if (known?.some((words) => words[i] === guild[key])) guild[key] = inLanguage(known, language)[i]!;
    }
  }
}
