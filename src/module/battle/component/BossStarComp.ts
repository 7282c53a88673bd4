import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import type { GameSprite } from "@/extension/game/GameSprite";

/** How hard a boss is, in stars. */
@RefClass
export class BossStarComp extends BaseComponent<number> {
  stars: GameSprite[] = [];

  override setData(count: number): void {
    super.setData(count);
    this.stars.forEach(({ node }, i) => (node.active = i < count));
  }
}
