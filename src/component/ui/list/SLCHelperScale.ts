import { RefClass } from "@/extension/basecore/ClassUtils";
import { ListEvent } from "./ListEvent";
import { SLCHelperBase } from "./SLCHelperBase";

/** Scales the items of a list down with their distance from the middle of the view. */
@RefClass
export class SLCHelperScale extends SLCHelperBase {
  /** Distance of the smallest items, in pixels. */
  threshold = 300;
  minScale = 0.6;
  maxScale = 1;
  /** Whether larger items are drawn in front of smaller ones. */
  needSortChild = false;

  override onEnable(): void {
    this.listen(this.list, ListEvent.ShowNodeUpdateFinish, this.scaleItems);
  }

  private scaleItems(): void {
    const { content, scrollerView, itemPrefabScale } = this.list;
    const { rect } = scrollerView.node;
    const middle = { x: rect.x + rect.width / 2 - content.x, y: rect.y + rect.height / 2 - content.y };
    for (const item of content.children) {
      const distance = scrollerView.horizontal ? item.x - middle.x : item.y - middle.y;
      const share = Math.min(Math.abs(distance) / this.threshold, 1);
      item.scale = itemPrefabScale * (this.maxScale + (this.minScale - this.maxScale) * share);
      if (this.needSortChild) item.zIndex = Math.round((1 - share) * 100);
    }
  }
}
