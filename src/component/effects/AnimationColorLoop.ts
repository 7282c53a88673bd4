import { Component } from "@/engine/Component";
import { ease } from "@/engine/ease";
import { type Tween, tween } from "@/engine/Tween";
import type { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";

/** Fades its node's colour to another one and back, in a loop. */
@RefClass
export class AnimationColorLoop extends Component {
  toColor = 0xffffff;
  /** Seconds for each direction. */
  time = 0.5;
  private originalColor = 0;
  private loop: Tween<Node> | undefined;

  override onEnable(): void {
    const { node, toColor, time } = this;
    this.originalColor = node.color;
    const soft = { ease: ease.inOutSine };
    this.loop = tween(node).to(time, { color: toColor }, soft).to(time, { color: this.originalColor }, soft).repeat().start();
  }

  override onDisable(): void {
    this.loop?.stop();
    this.node.color = this.originalColor;
  }
}
