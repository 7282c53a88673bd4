import { Component } from "@/engine/Component";
import type { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { NodeUtils } from "@/extension/utils/NodeUtils";

/** Has like parts of its node's children drawn together: the frames of all cells, then all icons. The children mustn't overlap. */
@RefClass
export class CustomOrderRender extends Component {
  private names: string[] = [];

  override onEnable(): void {
    this.node.partOrder = this.names;
  }

  override onDisable(): void {
    this.node.partOrder = null;
  }

  /** Takes the order from the template of the children, which knows all parts; else it is that of the first ones shown. */
  orderLike(template: Node): void {
    NodeUtils.getRenderOrder(template, (this.names = []));
    if (this.enabledInHierarchy) this.node.partOrder = this.names;
  }
}
