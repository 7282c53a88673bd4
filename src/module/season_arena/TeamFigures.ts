import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { HeroDataLoader } from "../hero/HeroEntity";

/** Shows a team: one model below this node for each position. */
@RefClass
export class TeamFigures extends BaseComponent<readonly Hero[]> {
  override setData(heroes: readonly Hero[]): void {
    super.setData(heroes);
    this.node.getComponentsInChildren(HeroDynamicModel).forEach((figure, i) => {
      const hero = heroes.find(({ pos }) => pos === i + 1);
      figure.model = hero && HeroDataLoader.of(hero).model;
    });
  }
}
