import { Component, watched } from "@/engine/Component";
import { Stage } from "@/engine/Stage";
import { RefClass } from "../basecore/ClassUtils";

export enum AlignDirection {
  Horizontal = 0,
  Vertical = 1,
}

/** Lays out the visible children in a row or column that is centred on the node. */
@RefClass
export class AutoAlignCenter extends Component {
  @watched declare direction: AlignDirection;
  /** Pixels between neighbours. */
  @watched declare space: number;

  constructor() {
    super();
    this.direction = AlignDirection.Horizontal;
    this.space = 0;
  }

  changed(): void {
    if (this.node) Stage.Ins.arrange(this);
  }

  override arrange(): void {
    const { node, direction, space } = this;
    const { x, y, width, height } = node.rect;
    const shown = node.children.filter((child) => child.active);
    const across = direction === AlignDirection.Horizontal;
    const length = shown.reduce((sum, child) => sum + (across ? child.width : child.height) + space, -space);
    let at = across ? x + (width - length) / 2 : y + (height + length) / 2;
    for (const child of shown) {
      if (across) {
        child.x = at + child.width * child.anchorX;
        at += child.width + space;
      } else {
        child.y = at - child.height * (1 - child.anchorY);
        at -= child.height + space;
      }
    }
  }
}
