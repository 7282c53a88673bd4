import { Component } from "@/engine/Component";
import { RefClass } from "@/extension/basecore/ClassUtils";

/** The renderer keeps its work on what is below this node: it draws that again at no cost while only other things change. */
@RefClass
export class ConstListRender extends Component {
  override onEnable(): void {
    this.node.isWindow = true;
  }

  override onDisable(): void {
    this.node.isWindow = false;
  }
}
