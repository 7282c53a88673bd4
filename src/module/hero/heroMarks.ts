import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { FishTankModule } from "../fish_tank/FishTankModule";
import { HeroDermaModule } from "../hero_derma/HeroDermaModule";
import { HorseModule } from "../horse/HorseModule";
import { RuneModule } from "../rune/RuneModule";
import { HeroModule } from "./HeroModule";

/** Whether the hero has a skin to activate. */
export const hasNewSkin = ({ code = 0 }: Hero): boolean => HeroDermaModule.Ins.isHeroCanActiveSkin(code);

export const canGainRunes = ({ uuid = "" }: Hero): boolean =>
  RuneModule.Ins.checkOneHeroHaveRuneCanUp(uuid) || RuneModule.Ins.checkRuneCombineRed();

/** Whether a hero of the team has an upgrade other than the next level. */
export const hasOtherUpgrade = (hero: Hero): boolean =>
  HeroModule.Ins.isHeroCanUpStar(hero) || canGainRunes(hero) || hasNewSkin(hero) || HorseModule.Ins.canEquipHorse(hero.uuid ?? "") ||
  FishTankModule.Ins.checkFishTankRpByUuid(hero.uuid ?? "");
