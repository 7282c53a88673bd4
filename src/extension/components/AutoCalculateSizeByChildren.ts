import { Component, watched } from "@/engine/Component";
import { Stage } from "@/engine/Stage";
import { RefClass } from "../basecore/ClassUtils";

/** Sizes its node to fit its visible children, plus a margin. */
@RefClass
export class AutoCalculateSizeByChildren extends Component {
  override readonly sizesNode = true;
  @watched declare top: number;
  @watched declare bottom: number;
  @watched declare left: number;
  @watched declare right: number;

  constructor() {
    super();
    this.top = this.bottom = this.left = this.right = 0;
  }

  changed(): void {
    if (this.node) Stage.Ins.arrange(this);
  }

  override arrange(): void {
    const areas = this.node.children.filter((child) => child.active).map(({ x, y, rect }) => ({ ...rect, x: x + rect.x, y: y + rect.y }));
    const extent = (starts: number[], ends: number[]): number => (areas.length ? Math.max(...ends) - Math.min(...starts) : 0);
    const width = extent(areas.map((area) => area.x), areas.map((area) => area.x + area.width));
    const height = extent(areas.map((area) => area.y), areas.map((area) => area.y + area.height));
    this.node.setSize(width + this.left + this.right, height + this.top + this.bottom);
  }
}
