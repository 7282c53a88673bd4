import { EffectPool } from "@/component/effects/EffectPool";
import type { Point } from "@/engine/geometry";
import { tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import type { IEntityDataLoader } from "../common/entites/entities";

/** How far apart several things rise, and how high. */
const [BESIDE, HIGH] = [60, 80];

/** Small finds rise where they were made, and need no window of their own (`activity/prefabs/found`). */
@RefClass
export class FoundThings extends EffectPool {
  rise({ x, y }: Point, things: readonly IEntityDataLoader[]): void {
    for (const [i, { icon, num }] of things.entries()) {
      const node = this.lend({ x: x + (i - (things.length - 1) / 2) * BESIDE, y: y + 40 });
      node.find("icon")!.getComponent(GameSprite)!.source = icon;
      node.find("num")!.getComponent(GameLabel)!.string = `x${num}`;
      node.opacity = 255;
      tween(node).to(0.5, { y: y + 40 + HIGH }).to(0.3, { opacity: 0 }).call(() => this.giveBack(node)).start();
    }
  }
}
