import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { HeroModule } from "../hero/HeroModule";
import { BattleFormationModule } from "./BattleFormationModule";

/** Whether somebody on the team uses this hero's level. */
export const isLent = (teamId: number, uuid: string | undefined): boolean =>
  BattleFormationModule.Ins.getTeamFormationHeroInfoList(teamId).some(({ originalHeroUuid }) => originalHeroUuid === uuid);

/** Returns the heroes who can lend this one a higher level, as nobody on the team uses theirs yet. */
export function lenders(teamId: number, uuid: string): Hero[] {
  const { level: ownLevel = 1 } = HeroModule.Ins.getHero(uuid) ?? {};
  return [...HeroModule.Ins.heroList].filter((hero) => (hero.level ?? 1) > ownLevel && !isLent(teamId, hero.uuid));
}
