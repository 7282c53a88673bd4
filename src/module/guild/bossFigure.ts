import { CreepLO } from "@/config/battle";
import type { GuildTranscriptLO } from "@/config/guild";
import { creepsOf } from "@/rules/battle/creeps";
import { HeroModule } from "../hero/HeroModule";

/** Returns the last creep of a boss's line-up, whose model and name stand for the boss. */
export function bossFigure(boss: GuildTranscriptLO): { creep?: CreepLO; name: string } {
  const creep = creepsOf(boss).flatMap(({ code }) => CreepLO.get(code) ?? []).at(-1);
  return { creep, name: HeroModule.Ins.getHeroNameFromCode(creep?.heroId ?? 0) ?? "" };
}
