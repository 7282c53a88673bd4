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

/** A short list, with an item for every entry. It stands on the node of its layout, or around it on that of a scroll view. */
@RefClass
export class ListView extends ItemsComponent {
  selectType = ListSelectType.Single;
  /** How many items are made in a step at most; 0 for all at once. */
  maxCountPerProcess = 0;
  /** The frames from one step to the next. */
  framePreProcess = 1;
  /** A wider row is drawn smaller; 0 for none. */
  maxWidth = 0;
  private layout: Layout | null = null;
  private view: ScrollView | null = null;
  private _dataProvider: Entry[] = [];
  private readonly items: Node[] = [];
  private wait = 0;

  /** What arranges the items; the children of its node are the items in the order of their entries. */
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

  /** What the list shows; nothing of it is selected. Items that are there already draw the new entries. */
  set dataProvider(entries: Entry[]) {
    if (this.maxCountPerProcess > 0) this.shorten(0);
    this.selected.clear();
    this.reSetDataProvider = entries;
  }

  /** The same, but what the player has selected stays so. */
  set reSetDataProvider(entries: Entry[]) {
    this._dataProvider = entries;
    if (this.emptyTip) this.emptyTip.active = !entries.length;
    this.shorten(entries.length);
    this.redraw();
    this.unschedule(this.grow);
    this.wait = 0;
    this.grow();
  }

  /** Draws an entry again, or another one in its place. */
  updateOneItem(index: number, entry?: Entry): void {
    if (entry !== undefined) this._dataProvider[index] = entry;
    const item = this.items[index];
    if (item) this.give(item, index, this._dataProvider[index]);
  }

  /** Draws all entries again in the next frame. */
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

  hearPicks(act: (entry: Entry, index: number) => void): () => void {
    const hear = (index: number): void => act(this._dataProvider[index], index);
    this.node.on(ListEvent.ListItemTouched, hear);
    return () => this.node.off(ListEvent.ListItemTouched, hear);
  }

  /** Selects an entry or not, as a touch would. */
  setSelect(index: number, select: boolean): void {
    this.onTouched(index, select);
  }

  /** Gives all items back. */
  onClose(): void {
    this.shorten(0);
    this.unschedule(this.grow);
    this._dataProvider = [];
  }

  protected override get holder(): Node {
    return this.content.node;
  }

  protected override get shown(): Iterable<[number, Node]> {
    return this.items.entries();
  }

  /** Items that are buttons are heard without a word. */
  protected override createItem(): Node {
    const item = super.createItem();
    item.getComponent(GameButton)?.addListener(BtnEventType.OnTouchTap, () => {
      const index = this.items.indexOf(item);
      if (!this.componentOf(item)?.touchEnable) this.onTouched(index, !this.selected.has(index));
    });
    return item;
  }

  protected override onTouched(index: number, select: boolean): void {
    this.select(index, select, this.selectType === ListSelectType.Single);
    super.onTouched(index, select);
  }

  private redraw(): void {
    this.items.forEach((item, i) => this.give(item, i, this._dataProvider[i]));
  }

  /** The pool gives its last node first: the entries find those again that showed them. */
  private shorten(count: number): void {
    for (const item of this.items.splice(count).reverse()) this.pool.putNode(item);
  }

  /** Makes the items that are missing, in one step or several. */
  private grow(): void {
    if (this.wait-- > 0) return;
    const { items, maxCountPerProcess: most } = this;
    this.content.itemScale = this.itemPrefabScale;
    const end = most > 0 ? items.length + most : Infinity;
    // An item that draws its entry can bring the list other ones.
    while (items.length < Math.min(end, this._dataProvider.length)) {
      const index = items.length;
      const item = this.pool.getNode(() => this.createItem());
      items.push(item);
      this.content.node.addChild(item);
      this.give(item, index, this._dataProvider[index]);
    }
    if (this.maxWidth) this.node.scale = Math.min(1, this.maxWidth / (this.node.width || 1));
    if (items.length >= this._dataProvider.length) return this.unschedule(this.grow);
    this.wait = this.framePreProcess - 1;
    this.schedule(this.grow);
  }
}
