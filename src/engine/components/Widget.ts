import { RefClass } from "@/extension/basecore/ClassUtils";
import { Component, watched } from "../Component";
import { Stage } from "../Stage";

/** The distance to an edge or centre of the parent; null leaves that side free. */
type Offset = number | null;

/**
 * Keeps its node at the parent's edges or centre; held at both edges, it is stretched between them. It follows changes
 * by the end of the frame, or at once with `updateAlignment`. The node's scale doesn't count.
 */
@RefClass
export class Widget extends Component {
  override readonly sizesNode = true;
  @watched declare left: Offset;
  @watched declare right: Offset;
  @watched declare top: Offset;
  @watched declare bottom: Offset;
  /** Distance to the right of the parent's centre. */
  @watched declare horizontalCenter: Offset;
  /** Distance above the parent's centre. */
  @watched declare verticalCenter: Offset;
  /** Whether the top edge also avoids the area that the device covers there, unless an ancestor already does. */
  @watched declare safeTop: boolean;
  @watched declare safeBottom: boolean;
  /** Scales the node so that it just fits into its parent, for drawings whose parts have fixed places. */
  @watched declare fit: boolean;
  /** Scales it so that it just covers its parent, for landscapes. */
  @watched declare cover: boolean;

  constructor() {
    super();
    this.left = this.right = this.top = this.bottom = this.horizontalCenter = this.verticalCenter = null;
    this.safeTop = this.safeBottom = this.fit = this.cover = false;
  }

  changed(): void {
    if (this.node) Stage.Ins.arrange(this);
  }

  /** Aligns at once. */
  updateAlignment(): void {
    if (this.enabled) Stage.Ins.arrangeNow(this);
  }

  override arrange(): void {
    const { node, left, right } = this;
    if (!node.parent) return;
    const top = this.offset("top", "safeTop");
    const bottom = this.offset("bottom", "safeBottom");
    const area = node.parent.rect;
    if (left !== null && right !== null) node.width = area.width - left - right;
    if (top !== null && bottom !== null) node.height = area.height - top - bottom;
    const scales = [area.width / node.width, area.height / node.height] as const;
    if (this.fit) node.scale = Math.min(...scales);
    else if (this.cover) node.scale = Math.max(...scales);
    const scale = this.fit || this.cover ? node.scale : 1;
    const width = node.width * scale;
    const height = node.height * scale;
    const x = startOf(width, area.width, { start: left, end: right, center: this.horizontalCenter });
    const y = startOf(height, area.height, { start: bottom, end: top, center: this.verticalCenter });
    if (x !== null) node.x = area.x + x + width * node.anchorX;
    if (y !== null) node.y = area.y + y + height * node.anchorY;
  }

  private offset(edge: "top" | "bottom", safe: "safeTop" | "safeBottom"): Offset {
    const offset = this[edge];
    if (offset === null || !this[safe]) return offset;
    for (let ancestor = this.node.parent; ancestor; ancestor = ancestor.parent) {
      const widget = ancestor.getComponent(Widget);
      if (widget?.[safe] && widget[edge] !== null) return offset;
    }
    return offset + Stage.Ins.insets[edge];
  }
}

/** Returns where a length with these offsets begins within its parent's, or null if it's free. */
function startOf(length: number, parentLength: number, { start, end, center }: Record<"start" | "end" | "center", Offset>): number | null {
  if (center !== null) return (parentLength - length) / 2 + center;
  if (start !== null) return start;
  return end === null ? null : parentLength - length - end;
}
