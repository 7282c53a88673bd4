import { RefClass } from "@/extension/basecore/ClassUtils";
import { Component } from "../Component";
import { NodeEvent } from "../Node";

/** Keeps touches on its node from whatever stands beneath. */
@RefClass
export class BlockInput extends Component {
  override onEnable(): void {
    this.listen(this.node, NodeEvent.TouchStart, () => {});
  }
}
