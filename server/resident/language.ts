import { allGuilds } from "../guild/guilds";
import { wordsOfGuild } from "../guild/residentGuilds";
import { inLanguage, type Language } from "../languages";
import type { Player } from "../Player";
import type { World } from "../World";
import { namesOf } from "./residents";

/** The language that residents use now. */
const currentLanguage = new WeakMap<World, Language>();

/** Switches the names of residents and their guilds, and what residents say, to a player's language. */
export function switchLanguage(player: Player, world: World): void {
  const language = world.languageOf(player);
  if (currentLanguage.get(world) === language) return;
  currentLanguage.set(world, language);
  for (const resident of world.residents) resident.name = inLanguage(namesOf(resident), language);
  for (const guild of allGuilds(world)) {
    const translations = wordsOfGuild(guild);
    if (!translations) continue;
    const [name, notice] = inLanguage(translations, language) as [string, string];
    // Keep what a leader has changed.
    if (translations.some(([original]) => original === guild.name)) guild.name = name;
    if (translations.some(([_name, original]) => original === guild.notice)) guild.notice = notice;
  }
}
