import { RefClass } from "@/extension/basecore/ClassUtils";
import { Component } from "../Component";
import { NodeEvent } from "../Node";

/** Keeps touches on its node from whatever stands beneath. */
@RefClass
export class BlockInput extends Component {
  override onEnable(): void {
    this.node.on(NodeEvent.TouchStart, this.take, this);
  }

  override onDisable(): void {
    this.node.off(NodeEvent.TouchStart, this.take, this);
  }

  private take(): void {}
}
