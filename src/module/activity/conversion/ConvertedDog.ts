import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import { HeroStarComponent } from "@/component/ui/item/HeroStarComponent";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { HeroDataLoader } from "../../hero/HeroEntity";

interface Shown {
  /** The hero to show; any code of a species shows that species. */
  hero: Hero;
  name?: string;
  /** The hero whose level and stars are shown; none are without it. */
  grown?: Hero | null;
}

/** One side of a conversion. */
@RefClass
export class ConvertedDog extends bind(BaseComponent<Shown>, {
  model: HeroDynamicModel, lb_name: GameLabel, growth: Node, lb_level: GameLabel, stars: HeroStarComponent,
}) {
  override setData(shown: Shown): void {
    super.setData(shown);
    const { model, lb_name, growth, lb_level, stars } = this.ui;
    const loader = HeroDataLoader.of(shown.hero);
    const { grown } = shown;
    if (model.model !== loader.model) model.model = loader.model;
    lb_name.string = shown.name ?? loader.name;
    growth.active = !!grown;
    if (!grown) return;
    lb_level.string = i18n`lv.${grown.level}`;
    stars.data = HeroDataLoader.of(grown).starInfo();
  }
}
