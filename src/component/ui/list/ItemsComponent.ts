import { CustomListRender } from "@/core/render/CustomListRender";
import type { Component } from "@/engine/Component";
import { copy } from "@/engine/copy";
import type { Node } from "@/engine/Node";
import type { Prefab } from "@/engine/Prefab";
import { Stage } from "@/engine/Stage";
import { ClassUtils } from "@/extension/basecore/ClassUtils";
import { ComponentListener } from "@/extension/eventListener/ComponentListener";
import { NodePoolForListHelper } from "@/extension/pool/NodePoolForListHelper";
import { ListEvent } from "./ListEvent";

/** Each owner has its own type of entries. */
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export type Entry = any;

/** Draws one entry of a list. The list sets `index` and `selected` if the component has these fields. */
export interface ItemComponent extends Component {
  data: Entry;
  index?: number;
  selected?: boolean;
  /** Whether the component handles touches itself. */
  touchEnable?: boolean;
}

/** Base of the lists. Creates items from a template, and gives each its entry. */
export abstract class ItemsComponent extends ComponentListener {
  /** Template as a prefab, mostly one of the screen's own `templates`. */
  itemPrefab: Prefab | null = null;
  itemPrefabScale = 1;
  /** Class of the component that draws an entry, unless `setItemComponent` sets it. By default the first component with `data`. */
  itemComponentName = "";
  /** Indices of the selected entries. */
  readonly selected = new Set<number>();
  private template: Node | null = null;
  private tip: Node | null = null;
  private itemClass: (new () => Component) | undefined;
  /** Template that was a node of the scene. It is destroyed with the list. */
  #sceneTemplate: Node | undefined;

  /** The template. Changes to it and its components apply to all items created later. */
  get item(): Node | null {
    return (this.template ??= this.itemPrefab?.instantiate() ?? null);
  }

  set item(item: Node | null) {
    this.template = item;
  }

  /** Shown while there are no entries. Hidden until the list gets its first data. */
  get emptyTip(): Node | null {
    return this.tip;
  }

  set emptyTip(tip: Node | null) {
    this.tip = tip;
    if (tip) tip.active = false;
  }

  get itemWidth(): number {
    return (this.item?.width ?? 0) * this.itemPrefabScale;
  }

  get itemHeight(): number {
    return (this.item?.height ?? 0) * this.itemPrefabScale;
  }

  get itemAnchorX(): number {
    return this.item?.anchorX ?? 0.5;
  }

  get itemAnchorY(): number {
    return this.item?.anchorY ?? 0.5;
  }

  /** Sets the class of the component that draws an entry. Templates without that component get it. */
  setItemComponent(cls: new () => Component): void {
    this.itemClass = cls;
  }

  override onLoad(): void {
    this.takeTemplate();
  }

  override onDestroy(): void {
    this.#sceneTemplate?.destroy();
  }

  /** Selects or deselects an entry. */
  select(index: number, isSelected: boolean, { deselectsOthers = false } = {}): void {
    if (deselectsOthers) this.selected.clear();
    if (isSelected) this.selected.add(index);
    else this.selected.delete(index);
    for (const [i, item] of this.shownItems) {
      const component = this.componentOf(item);
      if (component && "selected" in component) component.selected = this.selected.has(i);
    }
  }

  /** Calls `act` for each tap on an item. Returns a function that stops this. A screen's `onPick` stops by itself. */
  abstract addPickListener(act: (entry: Entry, index: number) => void): () => void;

  /** Parent of the items. */
  protected abstract get itemParent(): Node;
  /** The existing items, by index. */
  protected abstract get shownItems(): Iterable<[index: number, item: Node]>;

  protected get pool(): NodePoolForListHelper {
    return this.getComponent(NodePoolForListHelper) ?? this.node.addComponent(NodePoolForListHelper);
  }

  protected createItem(): Node {
    const { item: template, itemPrefabScale } = this;
    if (!template) throw new Error(`${this.node.name} has no template for its items`);
    if (!this.itemParent.getComponent(CustomListRender)) this.prepare(template);
    const node = copy(template);
    node.active = true;
    node.scaleX *= itemPrefabScale;
    node.scaleY *= itemPrefabScale;
    node.on(ListEvent.ListItemTouched, this.onTouched, this);
    return node;
  }

  private prepare(template: Node): void {
    const { itemClass } = this;
    this.takeTemplate();
    if (itemClass && !template.getComponent(itemClass)) template.attach(new itemClass());
    // Copies share the templates of inner lists, so these are created first.
    for (const inner of template.getComponentsInChildren(ItemsComponent)) void inner.item;
    this.itemParent.addComponent(CustomListRender).orderLike(template);
  }

  private takeTemplate(): void {
    if (!this.template?.parent) return;
    this.#sceneTemplate = this.template;
    this.template.removeFromParent();
  }

  /** Called when an item reports a touch. */
  protected onTouched(index: number, select: boolean): void {
    this.node.emit(ListEvent.ListItemTouched, index, select);
  }

  protected componentOf(item: Node): ItemComponent | null {
    const cls = this.itemClass ?? ClassUtils.getClass<Component>(this.itemComponentName);
    const component = cls ? item.getComponent(cls) : item.components.find((candidate) => "data" in Object.getPrototypeOf(candidate));
    return (component as ItemComponent | undefined) ?? null;
  }

  /** Gives an item its entry to draw. An error in one item doesn't affect the others. */
  protected setEntry(item: Node, index: number, entry: Entry): void {
    const component = this.componentOf(item);
    if (!component) return;
    if ("index" in component) component.index = index;
    if ("selected" in component) component.selected = this.selected.has(index);
    Stage.Ins.guard(() => {
      component.data = entry;
    });
  }
}
