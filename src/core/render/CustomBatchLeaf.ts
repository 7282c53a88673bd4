import { Component } from "@/engine/Component";
import { RefClass } from "@/extension/basecore/ClassUtils";

/** Marks what a `CustomBatchRender` above leaves whole. */
@RefClass
export class CustomBatchLeaf extends Component {
  override onEnable(): void {
    this.node.isPart = true;
  }

  override onDisable(): void {
    this.node.isPart = false;
  }
}
