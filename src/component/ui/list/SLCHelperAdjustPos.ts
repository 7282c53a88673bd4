import { RefClass } from "@/extension/basecore/ClassUtils";
import { ListEvent } from "./ListEvent";
import { SLCHelperBase } from "./SLCHelperBase";

const SNAP_SECONDS = 0.2;

/** Lets a list stop only where an entry is at the start of the view. */
@RefClass
export class SLCHelperAdjustPos extends SLCHelperBase {
  /** Pixels of a pull that lead to the next entry, or 0 for half the way. */
  threshold = 0;
  /** The entry at which the list last stopped. */
  private index = 0;

  override onEnable(): void {
    this.listen(this.list, ListEvent.ScrollEnd, this.snap);
  }

  /** Returns the nearest entry. Checks all, as the visible range may be out of date. */
  getIndex(): number {
    let nearest = 0;
    for (let i = 1; i < this.list.dataProvider.length; i++) {
      if (Math.abs(this.gapTo(i)) < Math.abs(this.gapTo(nearest))) nearest = i;
    }
    return nearest;
  }

  private snap(): void {
    const { list, threshold, index: lastIndex } = this;
    let index = this.getIndex();
    const pull = this.gapTo(lastIndex);
    if (threshold && index === lastIndex && Math.abs(pull) > threshold) index += Math.sign(pull);
    this.index = Math.min(Math.max(index, 0), list.dataProvider.length - 1);
    const { horizontal, offsetX, offsetY } = list.scrollerView;
    const maxOffset = list.scrollerView.getMaxScrollOffset();
    const target = list.getScrollOffset(this.index);
    const distance = horizontal ? Math.min(target.x, maxOffset.x) - offsetX : Math.min(target.y, maxOffset.y) - offsetY;
    if (Math.abs(distance) > 0.5) list.scrollToIndex(this.index, SNAP_SECONDS);
  }

  /** Returns how far the view is beyond an entry's start, in pixels. */
  private gapTo(index: number): number {
    const { horizontal, offsetX, offsetY } = this.list.scrollerView;
    const { x, y } = this.list.getScrollOffset(index);
    return horizontal ? offsetX - x : offsetY - y;
  }
}
