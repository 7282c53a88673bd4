import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import { HeroStarComponent } from "@/component/ui/item/HeroStarComponent";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import type { Bound } from "@/extension/view/ResBase";
import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { HeroDataLoader } from "./HeroEntity";
import { HeroUtils } from "./HeroUtils";

/** What a screen about one hero binds, to show who it is. */
export const HERO_HEAD = {
  model: HeroDynamicModel,
  namePlate: GameSprite,
  lb_name: GameLabel,
  lb_power: GameLabel,
  stars: HeroStarComponent,
} as const;

export function showHeroHead({ model, namePlate, lb_name, lb_power, stars }: Bound<typeof HERO_HEAD>, hero: Hero): HeroDataLoader {
  const loader = HeroDataLoader.of(hero);
  if (model.model !== loader.model) model.model = loader.model;
  namePlate.source = HeroUtils.getHeroNameBg(hero);
  lb_name.string = loader.name + HeroUtils.getHeroNameSuffix(hero);
  lb_power.string = NumberFormatUtils.formatNumStyle1(hero.fightCap ?? 0);
  stars.data = loader.starInfo(true);
  return loader;
}
