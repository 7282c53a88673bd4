import { type Cells, Layout } from "@/engine/components/Layout";
import type { ScrollView } from "@/engine/components/ScrollView";
import type { Point } from "@/engine/geometry";
import type { Node } from "@/engine/Node";
import { Listener } from "../eventListener/Listener";

/** It raises none. */
export enum ItemListLayoutEvents {}

/** What the positions of a list's items depend on. */
export interface ItemListLayoutRecord {
  readonly scrollerView: ScrollView;
  /** Its `Layout` arranges the items; without one they form a column. */
  readonly content: Node;
  readonly itemWidth: number;
  readonly itemHeight: number;
  readonly itemAnchorX: number;
  readonly itemAnchorY: number;
  /** Centres the items when they don't fill the view. */
  readonly autoFitCenter?: boolean;
}

/** Computes the positions of a list's items and which are visible, without needing their nodes. */
export class ItemListLayout extends Listener {
  private count = 0;
  private record: ItemListLayoutRecord | undefined;
  private cells: Cells | undefined;
  private shift: Point = { x: 0, y: 0 };
  /** The sizes for which `cells` and `shift` were computed. */
  private measuredSizes = "";
  private hasMoved = false;
  private _beginShowIndex = -1;
  private _endShowIndex = -1;

  /** The first entry in view. */
  get beginShowIndex(): number {
    return this._beginShowIndex;
  }

  /** The entry after the last one in view. */
  get endShowIndex(): number {
    return this._endShowIndex;
  }

  get colCount(): number {
    return this.cells?.columns ?? 0;
  }

  get rowCount(): number {
    return this.cells?.rows ?? 0;
  }

  /** Sets the number of entries and resizes the content. */
  setDataCount(count = 0): void {
    if (count === this.count) return;
    this.count = count;
    this.measure();
  }

  /** The record is read again at each `updateWindow`. */
  updateLayout(record: ItemListLayoutRecord): void {
    this.record = record;
    this.measuredSizes = "";
  }

  /** Updates the visible range. Returns whether the items have moved since the last call. */
  updateWindow(): boolean {
    if (!this.record) return false;
    if (this.measuredSizes !== this.currentSizes()) this.measure();
    const { content, scrollerView } = this.record;
    const { x, y, width, height } = scrollerView.node.rect;
    const area = { x: x - content.x - this.shift.x, y: y - content.y - this.shift.y, width, height };
    [this._beginShowIndex, this._endShowIndex] = this.cells!.within(area);
    const { hasMoved } = this;
    this.hasMoved = false;
    return hasMoved;
  }

  /** Returns the position of an entry's node within the content. */
  getItemPosition(index: number): Point {
    if (!this.record || !this.cells) return { x: 0, y: 0 };
    const { itemWidth, itemHeight, itemAnchorX, itemAnchorY } = this.record;
    const { x, y } = this.cells.at(index);
    return { x: x + itemWidth * itemAnchorX + this.shift.x, y: y + itemHeight * itemAnchorY + this.shift.y };
  }

  /** Returns the scroll offset that puts an entry at the view's upper left. */
  getScrollOffset(index: number): Point {
    const item = this.getItemPosition(index);
    const first = this.getItemPosition(0);
    const last = this.getItemPosition(this.count - 1);
    return { x: item.x - Math.min(first.x, last.x), y: Math.max(first.y, last.y) - item.y };
  }

  private measure(): void {
    if (!this.record) return;
    const { content, scrollerView: view, itemWidth, itemHeight, autoFitCenter } = this.record;
    const layout = content.getComponent(Layout) ?? Object.assign(content.addComponent(Layout), { type: "column" });
    // Otherwise it would arrange the few visible items by itself.
    layout.enabled = false;
    this.cells = layout.cells(this.count, { width: itemWidth, height: itemHeight });
    const { size } = this.cells;
    if (layout.fitWidth) content.width = size.width;
    if (layout.fitHeight) content.height = size.height;
    const spare = (side: "width" | "height"): number => (autoFitCenter ? Math.max(0, view.node[side] - content[side]) / 2 : 0);
    this.shift = { x: view.horizontal ? spare("width") : 0, y: view.vertical ? -spare("height") : 0 };
    this.measuredSizes = this.currentSizes();
    this.hasMoved = true;
  }

  private currentSizes(): string {
    const { content, scrollerView, itemWidth, itemHeight } = this.record!;
    return [itemWidth, itemHeight, content.width, content.height, scrollerView.node.width, scrollerView.node.height].join();
  }
}
