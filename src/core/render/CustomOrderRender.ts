import { Component } from "@/engine/Component";
import type { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { NodeUtils } from "@/extension/utils/NodeUtils";

/** Draws its node's children part by part: first the frames of all cells, then all icons. The children must not overlap. */
@RefClass
export class CustomOrderRender extends Component {
  private names: string[] = [];

  override onEnable(): void {
    this.node.partOrder = this.names;
  }

  override onDisable(): void {
    this.node.partOrder = null;
  }

  /** Takes the drawing order from the children's template, which has all parts. By default it is that of the first children shown. */
  orderLike(template: Node): void {
    this.names = [];
    NodeUtils.getRenderOrder(template, this.names);
    if (this.enabledInHierarchy) this.node.partOrder = this.names;
  }
}
