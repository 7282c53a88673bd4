import { RefClass } from "@/extension/basecore/ClassUtils";
import type { SpriteFrame } from "../assets";
import { Component, watched } from "../Component";
import { Dirty } from "../Node";

/** Hides what stands outside its node's area, as large as that is at the time. */
@RefClass
export class Mask extends Component {
  /** Without one the node's whole area shows, else what the picture covers of it. */
  @watched declare frame: SpriteFrame | null;

  constructor() {
    super();
    this.frame = null;
  }

  changed(): void {
    this.node?.change(Dirty.Leaf);
  }

  override onEnable(): void {
    this.node.clips = true;
  }

  override onDisable(): void {
    this.node.clips = false;
  }
}
