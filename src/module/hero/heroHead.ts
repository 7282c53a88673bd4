import { pop } from "@/component/effects/pop";
import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import { HeroStage } from "@/component/ui/HeroStage";
import { HeroStarComponent } from "@/component/ui/item/HeroStarComponent";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { MathLabel } from "@/extension/game/MathLabel";
import type { Bound } from "@/extension/view/ResBase";
import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { HeroDataLoader } from "./HeroEntity";
import { HeroUtils } from "./HeroUtils";

/** Nodes that a screen binds to show a hero. */
export const HERO_HEAD = {
  stage: HeroStage,
  model: HeroDynamicModel,
  namePlate: GameSprite,
  lb_name: GameLabel,
  lb_power: MathLabel,
  stars: HeroStarComponent,
} as const;

/** Whether a hero's power has grown. `before` is the record shown until now. */
export const hasGrown = (hero: Hero, before?: Hero): boolean =>
  before?.uuid === hero.uuid && (hero.fightCap ?? 0) > (before?.fightCap ?? 0);

/** Shows a hero, who cheers if the power has grown. */
export function showHeroHead(ui: Bound<typeof HERO_HEAD>, hero: Hero, before?: Hero): HeroDataLoader {
  const { stage, model, namePlate, lb_name, lb_power, stars } = ui;
  const loader = HeroDataLoader.of(hero);
  const { fightCap = 0 } = hero;
  stage.color = loader.color;
  if (model.model !== loader.model) model.model = loader.model;
  namePlate.source = HeroUtils.getHeroNameBg(hero);
  lb_name.string = loader.name + HeroUtils.getHeroNameSuffix(hero);
  lb_power.format = NumberFormatUtils.formatNumStyle1;
  if (hasGrown(hero, before)) {
    lb_power.value = fightCap;
    pop(lb_power.node.parent!, 1);
    stage.cheer();
    model.cheer();
  } else if (fightCap !== lb_power.value) lb_power.jump(fightCap);
  stars.data = loader.starInfo(true);
  return loader;
}
