import { BaseItem } from "@/component/ui/item/BaseItem";
import { ScrollEvent, ScrollView } from "@/engine/components/ScrollView";
import type { Point } from "@/engine/geometry";
import type { Node } from "@/engine/Node";
import type { Prefab } from "@/engine/Prefab";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { Mathf } from "@/extension/utils/Mathf";

export enum LiveStreamUILayout {
  HORIZONTAL = 0,
  VERTICAL = 1,
}

export enum LiveStreamUIDirection {
  HEADER_TO_FOOTER = 0,
  FOOTER_TO_HEADER = 1,
}

/** Emitted when an item gets another predecessor, which is passed along. */
export const UIChangeBrotherEvnet = "UIChangeBrotherEvnet";

@RefClass
export class LiveStreamBaseItem extends BaseItem {}

interface Item {
  node: Node;
  /** Index in the endless row. */
  place?: number;
}

/** Returns the remainder, which is never negative. */
const mod = (value: number, divisor: number): number => ((value % divisor) + divisor) % divisor;

/** Scrolls a LiveStreamLayout, without end if that loops. */
@RefClass
export class LiveStreamScrollView extends ScrollView {
  private minOffset: Point = { x: 0, y: 0 };
  private maxOffset: Point = { x: 0, y: 0 };

  private get layout(): LiveStreamLayout | null | undefined {
    return this.content?.getComponent(LiveStreamLayout);
  }

  get view(): Node {
    return this.node;
  }

  get autoScrolling(): boolean {
    return this.isScrolling();
  }

  set autoScrolling(goesOn: boolean) {
    if (!goesOn) this.stopAutoScroll();
  }

  /** Full rounds scrolled past the header, and past the footer. */
  get headerProgress(): number {
    return Math.max(0, -(this.layout?.round ?? 0));
  }

  get footerProgress(): number {
    return Math.max(0, this.layout?.round ?? 0);
  }

  /** Returns to the first round, which looks the same. */
  clearProgress(): void {
    const { layout } = this;
    if (layout?.round) layout.scrollTo(layout.offset - layout.round * layout.period);
  }

  calculateBoundary(): void {
    const { headerLoop, footerLoop, headerToFooter } = this.layout!;
    const loopsAtStart = headerToFooter ? headerLoop : footerLoop;
    const loopsAtEnd = headerToFooter ? footerLoop : headerLoop;
    this.minOffset = loopsAtStart ? { x: -Infinity, y: -Infinity } : { x: 0, y: 0 };
    this.maxOffset = loopsAtEnd ? { x: Infinity, y: Infinity } : this.getMaxScrollOffset();
  }

  getHowMuchOutOfBoundary({ x, y }: Point): Point {
    const nearest = this.within({ x, y });
    return { x: this.horizontal ? x - nearest.x : 0, y: this.vertical ? y - nearest.y : 0 };
  }

  protected override within({ x, y }: Point): Point {
    const { minOffset, maxOffset } = this;
    return {
      x: this.horizontal ? Mathf.clamp(x, minOffset.x, maxOffset.x) : this.offsetX,
      y: this.vertical ? Mathf.clamp(y, minOffset.y, maxOffset.y) : this.offsetY,
    };
  }
}

/** Arranges entries in groups along an axis. It makes only as many items as the view needs, and reuses those that leave it. */
@RefClass
export class LiveStreamLayout extends BaseComponent<readonly unknown[]> {
  startAxis = LiveStreamUILayout.VERTICAL;
  direction = LiveStreamUIDirection.HEADER_TO_FOOTER;
  paddingTop = 0;
  paddingBottom = 0;
  paddingLeft = 0;
  paddingRight = 0;
  spacing: Point = { x: 0, y: 0 };
  /** Items per group, across the axis. */
  column = 1;
  /** Number of items made, as a multiple of those that fit into the view. */
  multiple = 2;
  prefab: Prefab | null = null;
  headerLoop = false;
  footerLoop = false;
  /** Item sizes include their scale. */
  affectedByScale = false;
  /** Callbacks that show an entry in an item. Without any, the item's component gets the entry. */
  refreshItemEvents: readonly ((item: Node, entry: unknown, index: number) => void)[] = [];

  maxItemTotal = 0;
  /** In the order of the entries. */
  private _children: Node[] = [];
  private items: Item[] = [];
  /** Size of an item. */
  private cell: Point = { x: 0, y: 0 };
  private layoutDirection: Point = { x: 0, y: 0 };
  private lastOffset: Point = { x: 0, y: 0 };

  get vertical(): boolean {
    return this.startAxis === LiveStreamUILayout.VERTICAL;
  }

  get horizontal(): boolean {
    return !this.vertical;
  }

  get headerToFooter(): boolean {
    return this.direction === LiveStreamUIDirection.HEADER_TO_FOOTER;
  }

  get footerToHeader(): boolean {
    return !this.headerToFooter;
  }

  get isScrollToFooter(): boolean {
    return this.vertical ? this.layoutDirection.y < 0 : this.layoutDirection.x > 0;
  }

  get spacingWidth(): number {
    return this.spacing.x * (this.column - 1);
  }

  get spacingHeight(): number {
    return this.spacing.y * (this.column - 1);
  }

  get children(): readonly Node[] {
    return this._children;
  }

  get header(): Node | undefined {
    return this._children[0];
  }

  get footer(): Node | undefined {
    return this._children.at(-1);
  }

  getSiblingIndex(item: Node): number {
    return this._children.indexOf(item);
  }

  getBrotherNode(item: Node): Node | undefined {
    return this._children[this.getSiblingIndex(item) - 1];
  }

  /** Distance from the header, in pixels. */
  get offset(): number {
    const { offsetX, offsetY } = this.scrollView;
    const scrolled = this.vertical ? offsetY : offsetX;
    return this.headerToFooter ? scrolled : this.maxScrolled - scrolled;
  }

  scrollTo(offset: number): void {
    const scrolled = this.headerToFooter ? offset : this.maxScrolled - offset;
    this.scrollView.scrollToOffset(this.vertical ? { y: scrolled } : { x: scrolled });
  }

  private get maxScrolled(): number {
    const { x, y } = this.scrollView.getMaxScrollOffset();
    return this.vertical ? y : x;
  }

  /** Distance between two groups. */
  private get step(): number {
    return this.vertical ? this.cell.y + this.spacing.y : this.cell.x + this.spacing.x;
  }

  /** How many groups may show at once. */
  private get visibleGroups(): number {
    const { width, height } = this.scrollView.node;
    return Math.ceil((this.vertical ? height : width) / this.step) + 1;
  }

  private get groupCount(): number {
    return Math.ceil((this.data?.length ?? 0) / this.column);
  }

  /** Length of one round of a loop. */
  get period(): number {
    return this.groupCount * this.step;
  }

  /** Rounds scrolled since the start; negative past the header. */
  get round(): number {
    return this.period && Math.floor(this.offset / this.period);
  }

  resetScrollView(): void {
    this.scrollTo(0);
  }

  override onEnable(): void {
    this.listen(this.scrollView.node, ScrollEvent.Scrolling, this.onScroll);
    this.arrangeItems();
  }

  override setData(entries: readonly unknown[]): void {
    super.setData(entries);
    this.initlized();
  }

  /** Makes the items, and shows the first entries. */
  initlized(): void {
    const { node, scrollView, prefab, vertical, column, spacing, data } = this;
    for (const item of this.items) item.node.destroy();
    this.items = [];
    this._children = [];
    if (!prefab || !data?.length) return;
    const first = prefab.instantiate();
    this.items.push({ node: first });
    const scale = this.affectedByScale ? first.scaleX : 1;
    this.cell = { x: first.width * scale, y: first.height * scale };
    const length = this.period - (vertical ? spacing.y : spacing.x);
    node.setSize(
      this.paddingLeft + (vertical ? column * this.cell.x + this.spacingWidth : length) + this.paddingRight,
      this.paddingTop + (vertical ? length : column * this.cell.y + this.spacingHeight) + this.paddingBottom,
    );
    const usefulGroups = Math.max(this.visibleGroups, Math.ceil((this.visibleGroups - 1) * this.multiple));
    const loops = this.headerLoop || this.footerLoop;
    this.maxItemTotal = column * (loops ? usefulGroups : Math.min(usefulGroups, this.groupCount));
    while (this.items.length < this.maxItemTotal) this.items.push({ node: prefab.instantiate() });
    for (const item of this.items) node.addChild(item.node);
    scrollView.calculateBoundary();
    this.resetScrollView();
    this.lastOffset = scrollView.getScrollOffset();
    this.arrangeItems();
  }

  private get scrollView(): LiveStreamScrollView {
    return this.node.parent!.getComponent(LiveStreamScrollView)!;
  }

  private onScroll(): void {
    const { x, y } = this.scrollView.getScrollOffset();
    this.layoutDirection = { x: x - this.lastOffset.x, y: this.lastOffset.y - y };
    this.lastOffset = { x, y };
    this.arrangeItems();
  }

  /** Places the items around the visible part. */
  private arrangeItems(): void {
    const { items, column, step, groupCount } = this;
    if (!items.length) return;
    const itemGroups = items.length / column;
    const groupsAhead = Math.max(0, Math.floor((itemGroups - this.visibleGroups) / 2));
    let firstGroup = Math.floor(this.offset / step) - groupsAhead;
    if (!this.footerLoop) firstGroup = Math.min(firstGroup, groupCount - itemGroups);
    if (!this.headerLoop) firstGroup = Math.max(firstGroup, 0);
    const firstPlace = firstGroup * column;
    const first = items[mod(firstPlace, items.length)]!;
    if (first.place === firstPlace && first.node === this.header) return;
    const previousChildren = this._children;
    this._children = items.map((_, i) => {
      const place = firstPlace + i;
      const item = items[mod(place, items.length)]!;
      if (item.place !== place) this.put(item, place);
      return item.node;
    });
    for (const [i, item] of this._children.entries()) {
      const brother = this._children[i - 1];
      const previousBrother = previousChildren[previousChildren.indexOf(item) - 1];
      if (brother !== previousBrother) item.emit(UIChangeBrotherEvnet, brother);
    }
  }

  private put(item: Item, place: number): void {
    const { node, column, cell, spacing, vertical, headerToFooter, data } = this;
    const group = Math.floor(place / column);
    const across = mod(place, column);
    const index = mod(group, this.groupCount) * column + across;
    const { x, y, width, height } = node.rect;
    const right = (vertical ? across : group) * (cell.x + spacing.x) + cell.x / 2;
    const down = (vertical ? group : across) * (cell.y + spacing.y) + cell.y / 2;
    item.place = place;
    item.node.active = index < data.length;
    item.node.setPosition(
      vertical || headerToFooter ? x + this.paddingLeft + right : x + width - this.paddingRight - right,
      vertical && !headerToFooter ? y + this.paddingBottom + down : y + height - this.paddingTop - down,
    );
    if (!item.node.active) return;
    for (const refresh of this.refreshItemEvents) refresh(item.node, data[index], index);
    if (!this.refreshItemEvents.length) item.node.getComponent(BaseItem)!.data = data[index] as BaseItem["data"];
  }
}
