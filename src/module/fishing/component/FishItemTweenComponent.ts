import { copy } from "@/engine/copy";
import { ease } from "@/engine/ease";
import type { Point } from "@/engine/geometry";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";

const COINS = 5;

/** Coins that fly to a counter. */
@RefClass
export class FishItemTweenComponent extends bind(BaseComponent, { layer: Node, item: Node, iconAdd: Node, iconAdd_label: GameLabel }) {
  private target: Node | undefined;
  private readonly pool: Node[] = [];
  private readonly flying = new Set<Node>();

  override onLoad(): void {
    this.ui.item.active = this.ui.iconAdd.active = false;
  }

  override onDisable(): void {
    for (const coin of this.flying) coin.destroy();
    this.flying.clear();
  }

  /** Sets the node that the coins fly to. */
  setAddPosition(target: Node): void {
    this.target = target;
  }

  /** Lets coins fly from a node to the target, which then shows the number gained. */
  fly(num: number, from: Node): void {
    const { layer, item, iconAdd, iconAdd_label } = this.ui;
    const start = this.centreOf(from);
    const end = this.centreOf(this.target!);
    for (let i = 0; i < COINS; i++) {
      const coin = this.pool.pop() ?? copy(item);
      if (coin.parent !== layer) layer.addChild(coin);
      this.flying.add(coin);
      Object.assign(coin, { active: true, x: start.x, y: start.y });
      const aside = { x: start.x + (i - 2) * 46, y: start.y + 60 + (i % 2) * 30 };
      tween(coin)
        .to(0.22, aside, { ease: ease.outCubic })
        .delay(i * 0.05)
        .to(0.4, end, { ease: ease.inCubic })
        .call(() => this.putObj(coin))
        .start();
    }
    iconAdd_label.string = `+${num}`;
    stopTweens(iconAdd);
    Object.assign(iconAdd, { active: true, opacity: 255, x: end.x, y: end.y - 44 });
    tween(iconAdd).delay(0.6).to(0.7, { y: end.y - 74, opacity: 0 }).start();
  }

  /** Returns a node's centre within the layer. */
  private centreOf(node: Node): Point {
    const { x, y, width, height } = node.worldRect;
    return this.ui.layer.toLocal({ x: x + width / 2, y: y + height / 2 });
  }

  /** Returns a coin to the pool. */
  putObj(coin: Node): void {
    this.flying.delete(coin);
    coin.active = false;
    this.pool.push(coin);
  }
}
