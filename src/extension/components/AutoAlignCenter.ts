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
    const visibleChildren = node.children.filter((child) => child.active);
    const isRow = direction === AlignDirection.Horizontal;
    const length = visibleChildren.reduce((sum, child) => sum + (isRow ? child.width : child.height) + space, -space);
    let edge = isRow ? x + (width - length) / 2 : y + (height + length) / 2;
    for (const child of visibleChildren) {
      if (isRow) {
        child.x = edge + child.width * child.anchorX;
        edge += child.width + space;
      } else {
        child.y = edge - child.height * (1 - child.anchorY);
        edge -= child.height + space;
      }
    }
  }
}
