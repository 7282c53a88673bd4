import { Layout } from "@/engine/components/Layout";
import { ScrollView } from "@/engine/components/ScrollView";
import type { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { GameButton } from "@/extension/game/GameButton";
import { type Entry, type ItemComponent, ItemsComponent } from "./ItemsComponent";
import { ListEvent } from "./ListEvent";

export enum ListSelectType {
  Single = 0,
  Multi = 1,
}

/** A short list with an item for every entry. Belongs on the node of its layout, or on a scroll view around it. */
@RefClass
export class ListView extends ItemsComponent {
  selectType = ListSelectType.Single;
  /** Most items created in one step, or 0 for all at once. */
  maxCountPerProcess = 0;
  /** The frames from one step to the next. */
  framePreProcess = 1;
  /** Width to which wider rows are scaled down. 0 for no limit. */
  maxWidth = 0;
  private layout: Layout | null = null;
  private view: ScrollView | null = null;
  private _dataProvider: Entry[] = [];
  private readonly items: Node[] = [];
  /** Frames until the next step. */
  private framesToWait = 0;

  /** Arranges the items, which are its node's children in the order of their entries. */
  get content(): Layout {
    return (this.layout ??= this.node.getComponentInChildren(Layout) ?? this.node.addComponent(Layout));
  }

  set content(layout: Layout) {
    this.layout = layout;
  }

  get scrollView(): ScrollView | null {
    return (this.view ??= this.getComponent(ScrollView));
  }

  set scrollView(view: ScrollView | null) {
    this.view = view;
  }

  get dataProvider(): Entry[] {
    return this._dataProvider;
  }

  /** The entries. Setting them clears the selection and reuses existing items. */
  set dataProvider(entries: Entry[]) {
    if (this.maxCountPerProcess > 0) this.recycleFrom(0);
    this.selected.clear();
    this.reSetDataProvider = entries;
  }

  /** Sets the entries, but keeps the selection. */
  set reSetDataProvider(entries: Entry[]) {
    this._dataProvider = entries;
    if (this.emptyTip) this.emptyTip.active = !entries.length;
    this.recycleFrom(entries.length);
    this.redraw();
    this.unschedule(this.createMissing);
    this.framesToWait = 0;
    this.createMissing();
  }

  /** Redraws an entry, or replaces it by another one. */
  updateOneItem(index: number, entry?: Entry): void {
    if (entry !== undefined) this._dataProvider[index] = entry;
    const item = this.items[index];
    if (item) this.setEntry(item, index, this._dataProvider[index]);
  }

  /** Redraws all entries in the next frame. */
  updateRender(): void {
    this.scheduleOnce(this.redraw);
  }

  getItemNodeByIndex(index: number): Node | null {
    return this.items[index] ?? null;
  }

  getItemCompByIndex<T = ItemComponent>(index: number): T | null {
    const item = this.items[index];
    return item ? (this.componentOf(item) as T | null) : null;
  }

  addPickListener(act: (entry: Entry, index: number) => void): () => void {
    const onTouched = (index: number): void => act(this._dataProvider[index], index);
    this.node.on(ListEvent.ListItemTouched, onTouched);
    return () => this.node.off(ListEvent.ListItemTouched, onTouched);
  }

  /** Selects or deselects an entry as a touch would. */
  setSelect(index: number, select: boolean): void {
    this.onTouched(index, select);
  }

  /** Returns all items to the pool. */
  onClose(): void {
    this.recycleFrom(0);
    this.unschedule(this.createMissing);
    this._dataProvider = [];
  }

  protected override get itemParent(): Node {
    return this.content.node;
  }

  protected override get shownItems(): Iterable<[number, Node]> {
    return this.items.entries();
  }

  /** Also follows taps on items that are buttons. */
  protected override createItem(): Node {
    const item = super.createItem();
    item.getComponent(GameButton)?.addListener(BtnEventType.OnTouchTap, () => {
      const index = this.items.indexOf(item);
      if (!this.componentOf(item)?.touchEnable) this.onTouched(index, !this.selected.has(index));
    });
    return item;
  }

  protected override onTouched(index: number, select: boolean): void {
    this.select(index, select, { deselectsOthers: this.selectType === ListSelectType.Single });
    super.onTouched(index, select);
  }

  private redraw(): void {
    this.items.forEach((item, i) => this.setEntry(item, i, this._dataProvider[i]));
  }

  /** Returns items in reverse order. The pool reuses the last one first, so entries get their old items back. */
  private recycleFrom(count: number): void {
    for (const item of this.items.splice(count).reverse()) this.pool.putNode(item);
  }

  /** Makes the items that are missing, in one step or several. */
  private createMissing(): void {
    if (this.framesToWait > 0) {
      this.framesToWait--;
      return;
    }
    const { items, maxCountPerProcess } = this;
    const stepEnd = maxCountPerProcess > 0 ? items.length + maxCountPerProcess : Infinity;
    this.content.itemScale = this.itemPrefabScale;
    // An item may replace the list's entries while it draws its own.
    while (items.length < Math.min(stepEnd, this._dataProvider.length)) this.addNextItem();
    if (this.maxWidth) this.node.scale = Math.min(1, this.maxWidth / (this.node.width || 1));
    if (items.length >= this._dataProvider.length) return this.unschedule(this.createMissing);
    this.framesToWait = this.framePreProcess - 1;
    this.schedule(this.createMissing);
  }

  private addNextItem(): void {
    const index = this.items.length;
    const item = this.pool.getNode(() => this.createItem());
    this.items.push(item);
    this.content.node.addChild(item);
    this.setEntry(item, index, this._dataProvider[index]);
  }
}
