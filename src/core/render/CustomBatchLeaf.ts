import { Component } from "@/engine/Component";
import { RefClass } from "@/extension/basecore/ClassUtils";

/** Marks a node that a `CustomBatchRender` above draws as a whole. */
@RefClass
export class CustomBatchLeaf extends Component {
  override onEnable(): void {
    this.node.isPart = true;
  }

  override onDisable(): void {
    this.node.isPart = false;
  }
}
