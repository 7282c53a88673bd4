import { RefClass } from "@/extension/basecore/ClassUtils";
import { Component } from "../Component";

/** Hides what stands outside its node's area, as large as that is at the time. */
@RefClass
export class Mask extends Component {
  override onEnable(): void {
    this.node.clips = true;
  }

  override onDisable(): void {
    this.node.clips = false;
  }
}
