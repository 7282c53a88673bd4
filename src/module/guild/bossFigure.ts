import { CreepLO } from "@/config/battle";
import type { GuildTranscriptLO } from "@/config/guild";
import { HeroLO } from "@/config/hero";
import { creepsOf } from "@/rules/battle/creeps";

/** The creep that a boss looks like: the last one who stands there. */
export function bossFigure(boss: GuildTranscriptLO): { creep?: CreepLO; name: string } {
  const creep = creepsOf(boss).flatMap(({ code }) => CreepLO.get(code) ?? []).at(-1);
  return { creep, name: HeroLO.get(creep?.heroId ?? 0)?.name ?? "" };
}
