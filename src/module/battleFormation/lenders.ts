import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { HeroModule } from "../hero/HeroModule";
import { BattleFormationModule } from "./BattleFormationModule";

/** Somebody on a team has the level that a hero owns. */
export const isLent = (teamId: number, uuid: string | undefined): boolean =>
  BattleFormationModule.Ins.getTeamFormationHeroInfoList(teamId).some(({ originalHeroUuid }) => originalHeroUuid === uuid);

/** Heroes whose level a hero would gain from in a team, where nobody has it yet. */
export function lenders(teamId: number, uuid: string): Hero[] {
  const { level: own = 1 } = HeroModule.Ins.getHero(uuid) ?? {};
  return [...HeroModule.Ins.heroList].filter((hero) => (hero.level ?? 1) > own && !isLent(teamId, hero.uuid));
}
