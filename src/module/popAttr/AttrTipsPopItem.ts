import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import type { IPoolInstance } from "@/extension/pool/PoolMgr";

/** A line that rises and fades. */
@RefClass
export class AttrTipsPopItem implements IPoolInstance {
  readonly node = new Node("attrTip");
  private readonly label = this.node.addComponent(GameLabel);

  impl(): void {}

  recover(): void {
    this.node.removeFromParent();
  }

  show(text: string, color: number): void {
    this.label.style = "heading";
    this.label.string = text;
    this.node.color = color;
  }
}
