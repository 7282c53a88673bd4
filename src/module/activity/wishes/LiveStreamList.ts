import type { ListView } from "@/component/ui/list/ListView";
import { ScrollEvent, type ScrollView } from "@/engine/components/ScrollView";
import type { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { Mathf } from "@/extension/utils/Mathf";

/** Seconds until a tapped item stands in the middle. */
const MOVE_SECONDS = 0.25;

/** A carousel. The item in the middle is selected and the largest; a tap moves another one there. */
@RefClass
export class LiveStreamList extends BaseComponent {
  list!: ListView;
  scrollView!: ScrollView;
  maxScale = 1;
  minScale = 0.6;
  selectedIndex = 0;
  private onItemTap: (item: Node) => void = () => {};

  override onEnable(): void {
    this.onPick(this.list, (_entry, index) => {
      this._doChangeAnim(index - this.selectedIndex);
      this._callItemTapCB(this.items[index]!);
    });
    this.listen(this.scrollView.node, ScrollEvent.Scrolling, this._updateScale);
    // Also raised when another scroll begins, hence the delay.
    this.listen(this.scrollView.node, ScrollEvent.Ended, () => this.scheduleOnce(this.settle));
  }

  override start(): void {
    this._updateScale();
  }

  addItemTapEvent(callback: (item: Node) => void): void {
    this.onItemTap = callback;
  }

  _callItemTapCB(item: Node): void {
    this.onItemTap(item);
  }

  /** Selects the item `difference` places further on. */
  _doChangeAnim(difference: number): void {
    const item = this.items[this.selectedIndex + difference];
    if (!item) return;
    this.selectedIndex += difference;
    const { offsetX, offsetY, horizontal } = this.scrollView;
    const distance = this.distanceOf(item);
    if (this._isEqual(distance, 0)) return;
    this.scrollView.scrollToOffset(horizontal ? { x: offsetX + distance } : { y: offsetY - distance }, MOVE_SECONDS);
  }

  _updateScale(): void {
    const { horizontal, node } = this.scrollView;
    const halfView = (horizontal ? node.width : node.height) / 2;
    for (const item of this.items) {
      // 0 in the middle, 1 at the edge.
      const remoteness = Mathf.clamp(Math.abs(this.distanceOf(item)) / halfView, 0, 1);
      item.scale = Mathf.lerp(this.maxScale, this.minScale, remoteness);
      item.zIndex = Math.round((1 - remoteness) * 100);
    }
  }

  _isEqual(a: number, b: number): boolean {
    return Math.abs(a - b) < 1;
  }

  private get items(): readonly Node[] {
    return this.list.content.node.children;
  }

  /** Distance from the middle of the view, to the right or up. */
  private distanceOf(item: Node): number {
    const { content, node, horizontal } = this.scrollView;
    const { x, y, width, height } = node.rect;
    return horizontal ? content!.x + item.x - x - width / 2 : content!.y + item.y - y - height / 2;
  }

  /** Centres the item nearest to the middle. */
  private settle(): void {
    if (this.scrollView.isScrolling()) return;
    const distances = this.items.map((item) => Math.abs(this.distanceOf(item)));
    const nearest = distances.indexOf(Math.min(...distances));
    this._doChangeAnim(nearest - this.selectedIndex);
  }
}
