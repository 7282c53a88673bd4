import { watched } from "@/engine/Component";
import type { Rect } from "@/engine/geometry";
import type { Node } from "@/engine/Node";
import { RefClass } from "../basecore/ClassUtils";
import { BaseComponent } from "./BaseComponent";

const SIDES = ["isAlignTop", "isAlignBottom", "isAlignLeft", "isAlignRight", "isHorizontalCenter", "isVerticallCenter"] as const;
const OFFSETS = ["alignTop", "alignBottom", "alignLeft", "alignRight", "horizontalCenter", "verticallCenter"] as const;

/** Keeps its node at the edges or the centre of another one that stands elsewhere in the tree; offsets go right and up. */
@RefClass
export class WidgetFollower extends BaseComponent {
  @watched declare target: Node | null;
  @watched declare isAlignTop: boolean;
  @watched declare isAlignBottom: boolean;
  @watched declare isAlignLeft: boolean;
  @watched declare isAlignRight: boolean;
  @watched declare isHorizontalCenter: boolean;
  @watched declare isVerticallCenter: boolean;
  @watched declare alignTop: number;
  @watched declare alignBottom: number;
  @watched declare alignLeft: number;
  @watched declare alignRight: number;
  @watched declare horizontalCenter: number;
  @watched declare verticallCenter: number;
  /** Both nodes' areas at the last alignment. */
  private alignedAreas = "";

  constructor() {
    super();
    this.target = null;
    for (const name of SIDES) this[name] = false;
    for (const name of OFFSETS) this[name] = 0;
  }

  changed(): void {
    this.updateAlignForce();
  }

  /** Aligns again in the next frame, even if nothing has moved. */
  updateAlignForce(): void {
    this.alignedAreas = "";
  }

  override lateUpdate(): void {
    if (!this.target?.isValid || this.alignedAreas === this.areas) return;
    this.align(this.target);
    this.alignedAreas = this.areas;
  }

  private get areas(): string {
    return JSON.stringify([this.target!.worldRect, this.node.worldRect]);
  }

  private align(target: Node): void {
    const { node } = this;
    const { x, y, width, height } = toLocalRect(node.parent!, target.worldRect);
    const left = x + this.alignLeft;
    const right = x + width + this.alignRight;
    const bottom = y + this.alignBottom;
    const top = y + height + this.alignTop;
    if (this.isAlignLeft && this.isAlignRight) node.width = right - left;
    if (this.isAlignTop && this.isAlignBottom) node.height = top - bottom;
    if (this.isAlignLeft) node.x = left + node.width * node.anchorX;
    else if (this.isAlignRight) node.x = right - node.width * (1 - node.anchorX);
    else if (this.isHorizontalCenter) node.x = x + width / 2 + this.horizontalCenter + node.width * (node.anchorX - 0.5);
    if (this.isAlignBottom) node.y = bottom + node.height * node.anchorY;
    else if (this.isAlignTop) node.y = top - node.height * (1 - node.anchorY);
    else if (this.isVerticallCenter) node.y = y + height / 2 + this.verticallCenter + node.height * (node.anchorY - 0.5);
  }
}

/** Converts a world rectangle to a node's local coordinates. */
function toLocalRect(node: Node, { x, y, width, height }: Rect): Rect {
  const low = node.toLocal({ x, y });
  const high = node.toLocal({ x: x + width, y: y + height });
  return { ...low, width: high.x - low.x, height: high.y - low.y };
}
