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

/** What an owner makes of it. */
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export type Entry = any;

/** Draws one entry of a list. It is told its place and whether it is selected if it has a field for that. */
export interface ItemComponent extends Component {
  data: Entry;
  index?: number;
  selected?: boolean;
  /** It does something with touches itself. */
  touchEnable?: boolean;
}

/** The ground of the lists: makes their items after a template, and gives each the entry that it shows. */
export abstract class ItemsComponent extends ComponentListener {
  /** The template as a prefab; mostly one of the screen's own `templates`. */
  itemPrefab: Prefab | null = null;
  itemPrefabScale = 1;
  /** The class of the component that draws an entry, unless the owner sets it; by default the first that takes `data`. */
  itemComponentName = "";
  /** The entries that are selected, by index. */
  readonly selected = new Set<number>();
  private template: Node | null = null;
  private tip: Node | null = null;
  private itemClass: (new () => Component) | undefined;
  /** A template that stood in the scene ends with the list. */
  #taken: Node | undefined;

  /** The template, which never stands among the items. What is set on it and its components holds for all made later. */
  get item(): Node | null {
    return (this.template ??= this.itemPrefab?.instantiate() ?? null);
  }

  set item(item: Node | null) {
    this.template = item;
  }

  /** Shown while there are no entries; hidden until the list has heard of any. */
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

  /** The class of the component that draws an entry; items whose template lacks it get one. */
  setItemComponent(cls: new () => Component): void {
    this.itemClass = cls;
  }

  override onLoad(): void {
    this.takeTemplate();
  }

  override onDestroy(): void {
    this.#taken?.destroy();
  }

  /** Selects an entry or not; alone where there may be but one. */
  select(index: number, select: boolean, alone = false): void {
    if (alone) this.selected.clear();
    if (select) this.selected.add(index);
    else this.selected.delete(index);
    for (const [i, item] of this.shown) {
      const component = this.componentOf(item);
      if (component && "selected" in component) component.selected = this.selected.has(i);
    }
  }

  /** A tap on an item calls `act`. Gives what ends that: a screen's `onPick` does so by itself. */
  abstract hearPicks(act: (entry: Entry, index: number) => void): () => void;

  /** What holds the items. */
  protected abstract get holder(): Node;
  /** The items there are, by index. */
  protected abstract get shown(): Iterable<[index: number, item: Node]>;

  protected get pool(): NodePoolForListHelper {
    return this.getComponent(NodePoolForListHelper) ?? this.node.addComponent(NodePoolForListHelper);
  }

  protected createItem(): Node {
    const { item: template, itemPrefabScale } = this;
    if (!template) throw new Error(`${this.node.name} has no template for its items`);
    if (!this.holder.getComponent(CustomListRender)) this.prepare(template);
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
    // All copies of a list inside the item share its template.
    for (const inner of template.getComponentsInChildren(ItemsComponent)) void inner.item;
    this.holder.addComponent(CustomListRender).orderLike(template);
  }

  private takeTemplate(): void {
    if (!this.template?.parent) return;
    this.#taken = this.template;
    this.template.removeFromParent();
  }

  /** An item reports a touch. */
  protected onTouched(index: number, select: boolean): void {
    this.node.emit(ListEvent.ListItemTouched, index, select);
  }

  protected componentOf(item: Node): ItemComponent | null {
    const cls = this.itemClass ?? ClassUtils.getClass<Component>(this.itemComponentName);
    const found = cls ? item.getComponent(cls) : item.components.find((one) => "data" in Object.getPrototypeOf(one));
    return (found as ItemComponent | undefined) ?? null;
  }

  /** Has an item draw its entry. One that fails leaves the others alone. */
  protected give(item: Node, index: number, entry: Entry): void {
    const component = this.componentOf(item);
    if (!component) return;
    if ("index" in component) component.index = index;
    if ("selected" in component) component.selected = this.selected.has(index);
    Stage.Ins.guard(() => (component.data = entry));
  }
}
