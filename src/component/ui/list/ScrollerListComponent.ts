import { ScrollEvent, ScrollView } from "@/engine/components/ScrollView";
import { EarlyTaps } from "@/engine/EarlyTaps";
import { Emitter } from "@/engine/Emitter";
import type { Point } from "@/engine/geometry";
import { type Node, NodeEvent } from "@/engine/Node";
import { Prefab } from "@/engine/Prefab";
import { Stage } from "@/engine/Stage";
import { TouchDispatcher, type TouchEvent } from "@/engine/Touch";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { ResourceManager } from "@/extension/resources/ResourceManager";
import { type Entry, ItemsComponent } from "./ItemsComponent";
import { ListEvent } from "./ListEvent";
import { ScroLayoutTool } from "./ScroLayoutTool";

type TouchHandler = (event: string, index: number, entry: Entry) => void;
type ItemCallback = (item: Node) => void;

/** Seconds that a new list takes to scroll to its first entry. */
const FIRST_SCROLL_SECONDS = 0.3;

/**
 * A list with items for the entries in view only, which are reused as it scrolls. Belongs on the node of a scroll view. The layout of the
 * content places the items. Changes appear by the end of the frame, or at once when an item or a position is requested.
 */
@RefClass
export class ScrollerListComponent extends ItemsComponent {
  /** Path of the template, if that isn't part of the screen's prefab. */
  itemPrefabPath = "";
  /** Whether items that don't fill the view are centred. */
  autoFitCenter = false;
  /** Most items created in one frame. */
  onceCreateCount = 10;
  /** Whether the first items appear one after another, by their `ViewAnimation`. */
  needPlayAnimation = false;
  /** Whether that has happened. Set to false, it happens again when `dataProvider` is next set. */
  hasPlayAnimation = false;
  /** Seconds between two items that appear, or between two groups of `oncePlayCount`. */
  animationInterval = 0.05;
  oncePlayCount = 1;
  /** If false, every entry has its own item. */
  useVirtualLayout = true;
  /** Frames to wait before the next data is shown. */
  delayFrame = 0;
  /** Called when an item's animation begins, ends, or is cut short. */
  openAniStart: ItemCallback | undefined;
  openAniComplete: ItemCallback | undefined;
  openAniDoneImmediately: ItemCallback | undefined;

  private inner: Node | null = null;
  private view: ScrollView | null = null;
  private _dataProvider: Entry[] = [];
  private readonly _useItems = new Map<number, Node>();
  private _beginShowIndex = -1;
  private _endShowIndex = -1;
  private _isSetChild = false;
  private readonly _scroLayoutTool = new ScroLayoutTool();
  private readonly touches = new Emitter();
  /** Whether the items show outdated entries. */
  private hasNewData = false;
  /** Whether the view has scrolled since the last update. */
  private _scrollDirty = false;
  /** Number of items created in this frame. */
  private createdCount = 0;
  private loadId = 0;
  /** Whether the current items appear with an animation. */
  private isEntering = false;

  constructor() {
    super();
    this._scroLayoutTool.init(this);
  }

  /** The node that scrolls. Its children are the items. */
  get content(): Node {
    return (this.inner ??= this.scrollerView.content ?? this.node);
  }

  set content(content: Node) {
    this.inner = content;
  }

  get scrollerView(): ScrollView {
    return (this.view ??= this.getComponent(ScrollView)!);
  }

  set scrollerView(view: ScrollView) {
    this.view = view;
  }

  get dataProvider(): Entry[] {
    return this._dataProvider;
  }

  /** Shows new entries from the start, with none selected. */
  set dataProvider(entries: Entry[]) {
    this.selected.clear();
    this.isEntering = this.needPlayAnimation && !this.hasPlayAnimation && entries.length > 0;
    this.hasPlayAnimation ||= this.isEntering;
    this.scrollerView.scrollToOffset({ x: 0, y: 0 });
    this.replaceAll(entries);
  }

  /** Empties the list. The next entries appear one after another, from the start. */
  restart(): void {
    this.hasPlayAnimation = false;
    this.dataProvider = [];
  }

  /** Replaces the entries, but keeps the scroll position. An empty list scrolls to the entry `first`. */
  replaceAll(entries: Entry[], first = 0): void {
    const isNew = !this._dataProvider.length;
    if (entries.length < this._dataProvider.length) this.ignoreEarlyTaps();
    this._dataProvider = entries;
    if (this.emptyTip) this.emptyTip.active = !entries.length;
    this.hasNewData = true;
    Stage.Ins.arrange(this);
    if (isNew && first > 0) this.scrollToIndex(first, FIRST_SCROLL_SECONDS);
  }

  /** Where an entry is gone, others move up. A finger that is down already, or comes down at once, was meant for what stood there. */
  private ignoreEarlyTaps(): void {
    EarlyTaps.Ins.onScreenAppeared(this.node);
    TouchDispatcher.Ins.stealAll(this.node);
  }

  /** Fills an empty list as `dataProvider` does, and any other as `replaceAll`. */
  refill(entries: Entry[]): void {
    if (this._dataProvider.length) this.replaceAll(entries);
    else this.dataProvider = entries;
  }

  updateItem(index: number, entry: Entry): void {
    this._dataProvider[index] = entry;
    const item = this._useItems.get(index);
    if (item) this.setEntry(item, index, entry);
  }

  /** Returns an entry's item, or null if that isn't in view. */
  getItemByIndex(index: number): Node | null {
    this.applyPending();
    return this._useItems.get(index) ?? null;
  }

  /** Returns the position of an entry's item in the content. */
  getItemPosition(index: number): Point {
    this.applyPending();
    return this._scroLayoutTool.getItemPosition(index);
  }

  /** Returns the scroll offset at which an entry is at the start of the view. */
  getScrollOffset(index: number): Point {
    this.applyPending();
    return this._scroLayoutTool.getScrollOffset(index);
  }

  /** Scrolls an entry to the start of the view, or as near as possible. */
  scrollToIndex(index: number, seconds?: number): void {
    this.scrollerView.scrollToOffset(this.getScrollOffset(index), seconds);
  }

  /** Arranges at once, for owners that move the content themselves. */
  updateLayout(): void {
    this._scroLayoutTool.updateLayout(this);
    Stage.Ins.arrangeNow(this);
  }

  onScrollerChange(): void {
    this._scrollDirty = true;
    Stage.Ins.arrange(this);
  }

  addPickListener(act: (entry: Entry, index: number) => void): () => void {
    return this.addItemTouchEvent((_event, index, entry) => act(entry, index));
  }

  /** Calls the handler for taps on items. Returns a function that stops this: `this.undo(list.addItemTouchEvent(…))`. */
  addItemTouchEvent(handler: TouchHandler, owner?: object): () => void {
    this.touches.on(ListEvent.ListItemTouched, handler, owner);
    return () => this.removeItemTouchEvent(handler, owner);
  }

  removeItemTouchEvent(handler: TouchHandler, owner?: object): void {
    this.touches.off(ListEvent.ListItemTouched, handler, owner);
  }

  /** Animates an item's appearance after some seconds. */
  setNodeAnimation(node: Node, delay = 0): void {
    this._scroLayoutTool.setNodeAnimation(node, delay);
  }

  setItemOpenAniStartCallback(callback?: ItemCallback): void {
    this.openAniStart = callback;
  }

  setItemOpenAniCompleteCallback(callback?: ItemCallback): void {
    this.openAniComplete = callback;
  }

  setitemOpenAniDoneImmediatelyCallback(callback?: ItemCallback): void {
    this.openAniDoneImmediately = callback;
  }

  onAnimationDoneImmediately(item: Node): void {
    this.openAniDoneImmediately?.(item);
  }

  /** Returns all items to the pool. New data starts from scratch. */
  onClose(): void {
    for (const item of this._useItems.values()) this.recycleItem(item);
    this._useItems.clear();
    this._dataProvider = [];
    this._beginShowIndex = -1;
    this._endShowIndex = -1;
    this._isSetChild = false;
    this.hasNewData = false;
  }

  recycleItem(item: Node): void {
    this._scroLayoutTool.finishAnimation(item);
    this.pool.putNode(item);
  }

  /** Index of the first entry in view. */
  get beginShowIndex(): number {
    return this._beginShowIndex;
  }

  /** Index after the last entry in view, or -1 before anything is shown. */
  get endShowIndex(): number {
    return this._endShowIndex;
  }

  get contentWidth(): number {
    this.applyPending();
    return this.content.width;
  }

  get contentHeight(): number {
    this.applyPending();
    return this.content.height;
  }

  get colCount(): number {
    this.applyPending();
    return this._scroLayoutTool.colCount;
  }

  get rowCount(): number {
    this.applyPending();
    return this._scroLayoutTool.rowCount;
  }

  get isSetChild(): boolean {
    return this._isSetChild;
  }

  /** If true, items are added to the content at once, for owners that look for them there. */
  set isSetChild(value: boolean) {
    this._isSetChild = value;
    if (value) this.applyPending();
  }

  override onLoad(): void {
    super.onLoad();
    const { node } = this.scrollerView;
    node.on(ScrollEvent.Began, () => this.dispatchEvent(ListEvent.ScrollBegin), this);
    node.on(ScrollEvent.Scrolling, this.onScrollerChange, this);
    node.on(ScrollEvent.Ended, () => this.dispatchEvent(ListEvent.ScrollEnd), this);
    node.on(NodeEvent.TouchEnd, this.onTouchEnd, this);
  }

  override onDestroy(): void {
    super.onDestroy();
    ResourceManager.sInstance.stopLoad(this.loadId);
  }

  override arrange(): void {
    if (!this.hasNewData && this._beginShowIndex < 0) return;
    if (!this.item) return this.loadTemplate();
    if (this.hasNewData && this.delayFrame > 0) {
      this.delayFrame--;
      return this.scheduleOnce(this.continueUpdate);
    }
    this.showEntries();
    // Items and listeners may refresh or scroll the list while it updates. If that goes on, it waits for the next frame.
    if (this.hasNewData || this._scrollDirty) this.showEntries();
    if (this.hasNewData || this._scrollDirty) this.scheduleOnce(this.continueUpdate);
  }

  private showEntries(): void {
    const { _useItems: shownItems, _dataProvider: entries, _scroLayoutTool: tool, hasNewData } = this;
    this.hasNewData = false;
    this._scrollDirty = false;
    tool.setDataCount(entries.length);
    const hasMoved = tool.updateWindow();
    const begin = this.useVirtualLayout ? tool.beginShowIndex : 0;
    const end = this.useVirtualLayout ? tool.endShowIndex : entries.length;
    const spareItems = this.takeItemsOutside(begin, end);
    let isIncomplete = false;
    for (let index = begin; index < end; index++) {
      const shownItem = shownItems.get(index);
      const item = shownItem ?? spareItems.pop() ?? this.nextItem();
      if (!item) {
        isIncomplete = true;
        continue;
      }
      if (!shownItem || hasMoved) this.place(item, index);
      if (!shownItem) this.add(item, index);
      if (shownItem && !hasNewData) continue;
      this.setEntry(item, index, entries[index]);
      if (this.isEntering) this.enter(item, index - begin);
    }
    for (const item of spareItems) this.recycleItem(item);
    this._beginShowIndex = begin;
    this._endShowIndex = end;
    this.isEntering &&= isIncomplete;
    this.dispatchEvent(ListEvent.ShowNodeUpdateFinish);
  }

  /** Takes the items that are no longer in view, for other entries. */
  private takeItemsOutside(begin: number, end: number): Node[] {
    const spareItems: Node[] = [];
    for (const [index, item] of this._useItems) {
      if (index >= begin && index < end) continue;
      this._useItems.delete(index);
      this._scroLayoutTool.finishAnimation(item);
      spareItems.push(item);
    }
    return spareItems;
  }

  private place(item: Node, index: number): void {
    this._scroLayoutTool.finishAnimation(item);
    const { x, y } = this._scroLayoutTool.getItemPosition(index);
    item.setPosition(x, y);
  }

  private add(item: Node, index: number): void {
    this._useItems.set(index, item);
    if (item.parent !== this.content) this.content.addChild(item);
  }

  /** Lets an item appear after those before it. `position`: its place among the items in view. */
  private enter(item: Node, position: number): void {
    this.setNodeAnimation(item, Math.floor(position / this.oncePlayCount) * this.animationInterval);
  }

  protected override get itemParent(): Node {
    return this.content;
  }

  protected override get shownItems(): Iterable<[number, Node]> {
    return this._useItems;
  }

  /** Shows new data at once, unless `delayFrame` holds them back. */
  private applyPending(): void {
    if (this.hasNewData && !this.delayFrame) Stage.Ins.arrangeNow(this);
  }

  /** Returns a pooled item, or a new one if the frame may create more. */
  private nextItem(): Node | undefined {
    if (!this.pool.hasFree) {
      if (this.createdCount >= Math.max(this.onceCreateCount, 1)) return undefined;
      if (this.createdCount === 0) this.scheduleOnce(this.continueUpdate);
      this.createdCount++;
    }
    return this.pool.getNode(() => this.createItem());
  }

  private continueUpdate(): void {
    this.createdCount = 0;
    Stage.Ins.arrange(this);
  }

  private loadTemplate(): void {
    if (this.loadId) return;
    if (!this.itemPrefabPath) return this.logError(`${this.node.name} has no template for its items`);
    this.loadId = ResourceManager.sInstance.load(this.itemPrefabPath, Prefab, (error, prefab) => {
      this.loadId = 0;
      if (error) return this.logError(error);
      this.itemPrefab = prefab;
      Stage.Ins.arrange(this);
    });
  }

  /** Ignores taps on buttons inside an item, on items that handle touches themselves, and on items whose own button is off. */
  private onTouchEnd({ target, point, holder }: TouchEvent): void {
    if (holder) return;
    for (const [index, item] of this._useItems) {
      const isTouched = target === item || (target === this.scrollerView.node && item.hit(point));
      if (!isTouched) continue;
      const button = item.getComponent(GameButton);
      const isButtonOff = !!button && (!button.enabled || button.blockClickEvent);
      if (isButtonOff || this.componentOf(item)?.touchEnable) return;
      return this.touches.emit(ListEvent.ListItemTouched, ListEvent.ListItemTouched, index, this._dataProvider[index]);
    }
  }
}
