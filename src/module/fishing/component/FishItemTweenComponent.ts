import { copy } from "@/engine/copy";
import { ease } from "@/engine/ease";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";

const PIECES = 5;

/** Coins that fly to a counter. */
@RefClass
export class FishItemTweenComponent extends bind(BaseComponent, { layer: Node, item: Node, iconAdd: Node, iconAdd_label: GameLabel }) {
  private target: Node | undefined;
  private readonly free: Node[] = [];
  private readonly flying = new Set<Node>();

  override onLoad(): void {
    this.ui.item.active = this.ui.iconAdd.active = false;
  }

  override onDisable(): void {
    for (const piece of this.flying) piece.destroy();
    this.flying.clear();
  }

  /** Sets the node that the coins fly to. */
  setAddPosition(target: Node): void {
    this.target = target;
  }

  fly(num: number, from: Node): void {
    const { layer, iconAdd, iconAdd_label } = this.ui;
    const [start, end] = [from, this.target!].map((node) => {
      const { x, y, width, height } = node.worldRect;
      return layer.toLocal({ x: x + width / 2, y: y + height / 2 });
    }) as [{ x: number; y: number }, { x: number; y: number }];
    for (let i = 0; i < PIECES; i++) {
      const piece = this.free.pop() ?? copy(this.ui.item);
      if (piece.parent !== layer) layer.addChild(piece);
      this.flying.add(piece);
      Object.assign(piece, { active: true, x: start.x, y: start.y });
      const aside = { x: start.x + (i - 2) * 46, y: start.y + 60 + (i % 2) * 30 };
      const way = tween(piece).to(0.22, aside, { ease: ease.outCubic }).delay(i * 0.05).to(0.4, end, { ease: ease.inCubic });
      way.call(() => this.putObj(piece)).start();
    }
    iconAdd_label.string = `+${num}`;
    stopTweens(iconAdd);
    Object.assign(iconAdd, { active: true, opacity: 255, x: end.x, y: end.y - 44 });
    tween(iconAdd).delay(0.6).to(0.7, { y: end.y - 74, opacity: 0 }).start();
  }

  /** Returns a coin to the pool. */
  putObj(piece: Node): void {
    this.flying.delete(piece);
    piece.active = false;
    this.free.push(piece);
  }
}
