import { EffectPool } from "@/component/effects/EffectPool";
import type { Point } from "@/engine/geometry";
import { tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import type { IEntityDataLoader } from "../common/entites/entities";

const SPACING = 60;
const RISE = 80;

/** Shows small rewards that rise from where they were found, instead of a pop-up (`activity/prefabs/found`). */
@RefClass
export class FoundThings extends EffectPool {
  rise({ x, y }: Point, things: readonly IEntityDataLoader[]): void {
    for (const [i, { icon, num }] of things.entries()) {
      const node = this.lend({ x: x + (i - (things.length - 1) / 2) * SPACING, y: y + 40 });
      node.find("icon")!.getComponent(GameSprite)!.source = icon;
      node.find("num")!.getComponent(GameLabel)!.string = `x${num}`;
      node.opacity = 255;
      tween(node).to(0.5, { y: y + 40 + RISE }).to(0.3, { opacity: 0 }).call(() => this.giveBack(node)).start();
    }
  }
}
