import { Component } from "@/engine/Component";
import { RefClass } from "@/extension/basecore/ClassUtils";

/** Makes its node a render group: the renderer reuses its work on the subtree while only other things change. */
@RefClass
export class ConstListRender extends Component {
  override onEnable(): void {
    this.node.isRenderGroup = true;
  }

  override onDisable(): void {
    this.node.isRenderGroup = false;
  }
}
