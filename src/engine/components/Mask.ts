import { RefClass } from "@/extension/basecore/ClassUtils";
import type { SpriteFrame } from "../assets";
import { Component, watched } from "../Component";
import { Dirty } from "../Node";

/** Hides everything outside its node's area. */
@RefClass
export class Mask extends Component {
  /** Limits what is visible to what the picture covers. Without one, the node's whole area is visible. */
  @watched declare frame: SpriteFrame | null;

  constructor() {
    super();
    this.frame = null;
  }

  changed(): void {
    this.node?.markDirty(Dirty.Leaf);
  }

  override onEnable(): void {
    this.node.clips = true;
  }

  override onDisable(): void {
    this.node.clips = false;
  }
}
