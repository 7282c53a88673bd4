import { GeneralConfig } from "@/core/config/GeneralConfig";
import { Layout } from "@/engine/components/Layout";
import type { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import type { GameSpine } from "@/extension/game/GameSpine";
import type { GameSprite } from "@/extension/game/GameSprite";
import type { StarInfo } from "@/module/common/entites/BaseItemRenderData";

/** The line of stars of a hero or an item. */
@RefClass
export class HeroStarComponent extends BaseComponent<StarInfo> {
  /** The stars of a tier, in order. */
  stars: GameSprite[] = [];
  /** Effects on the stars. There may be fewer. */
  effects: GameSpine[] = [];
  /** Its layout spaces the stars. */
  normalStarLevelNode: Node | null = null;

  override setData(
    info: StarInfo | number,
    images?: StarInfo["customStarImg"],
    effects?: StarInfo["customStarEffect"],
    big?: boolean,
  ): void {
    const { starLevel, customStarImg = [], customStarEffect = [], isBig } =
      typeof info === "number" ? { starLevel: info, customStarImg: images, customStarEffect: effects, isBig: big } : info;
    const { src, num } = GeneralConfig.getHeroStarInfo(starLevel, isBig);
    this.stars.forEach((star, i) => {
      star.node.active = i < num;
      star.source = i < num ? (customStarImg[i] ?? src) : "";
    });
    this.effects.forEach((effect, i) => {
      const { path = "", action = "" } = (i < num && customStarEffect[i]) || {};
      effect.source = path;
      effect.repeat(action);
    });
  }

  setGap(gap: number): void {
    const layout = this.normalStarLevelNode?.getComponent(Layout);
    if (layout) layout.spacingX = gap;
  }
}
