import { RefClass } from "@/extension/basecore/ClassUtils";
import { Component, watched } from "../Component";
import type { Node } from "../Node";
import { Stage } from "../Stage";

/** Stretches a bar inside its node to a share of its full length. */
@RefClass
export class ProgressBar extends Component {
  /** The node that is stretched. By default the first child. */
  @watched declare bar: Node | null;
  /** From 0 to 1. */
  @watched declare progress: number;
  /** Least length of a bar that isn't empty, to keep its round ends. */
  @watched declare shortest: number;
  /** Whether the bar grows upwards, rather than to the right. */
  @watched declare vertical: boolean;
  /** Whether the bar grows from the other end. */
  @watched declare reverse: boolean;
  /** Set by `totalLength`. 0 for the node's length. */
  @watched private declare ownLength: number;

  constructor() {
    super();
    this.bar = null;
    this.progress = 1;
    this.ownLength = this.shortest = 0;
    this.vertical = this.reverse = false;
  }

  /** Length of the full bar, which is centred in the node. By default the node's own length. */
  get totalLength(): number {
    return this.ownLength || (this.vertical ? this.node.height : this.node.width);
  }

  set totalLength(length: number) {
    this.ownLength = length;
  }

  changed(): void {
    if (this.node) Stage.Ins.arrange(this);
  }

  override arrange(): void {
    const bar = this.bar ?? this.node.children[0];
    if (!bar) return;
    const { x, y, width, height } = this.node.rect;
    const nodeLength = this.vertical ? height : width;
    const { totalLength } = this;
    const length = this.progress > 0 ? Math.max(totalLength * Math.min(this.progress, 1), this.shortest) : 0;
    const start = (nodeLength - totalLength) / 2 + (this.reverse ? totalLength - length : 0);
    if (this.vertical) {
      bar.height = length;
      bar.y = y + start + length * bar.anchorY;
    } else {
      bar.width = length;
      bar.x = x + start + length * bar.anchorX;
    }
  }
}
