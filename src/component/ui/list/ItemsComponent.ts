import type { Component } from "@/engine/Component";
import { copy } from "@/engine/copy";
import type { Node } from "@/engine/Node";
import type { Prefab } from "@/engine/Prefab";
import { Stage } from "@/engine/Stage";
import { ClassUtils } from "@/extension/basecore/ClassUtils";
import { ComponentListener } from "@/extension/eventListener/ComponentListener";
import { NodePoolForListHelper } from "@/extension/pool/NodePoolForListHelper";

/** What an owner makes of it. */
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export type Entry = any;

/** Draws one entry of a list. */
export interface ItemComponent extends Component {
  data: Entry;
  /** Told where there is one. */
  index?: number;
}

/** The ground of the lists: makes their items after a template, and gives each the entry that it shows. */
export abstract class ItemsComponent extends ComponentListener {
  /** The template as a prefab; mostly one of the screen's own `templates`. */
  itemPrefab: Prefab | null = null;
  itemPrefabScale = 1;
  /** The class of the component that draws an entry, unless the owner sets it; by default the first that takes `data`. */
  itemComponentName = "";
  /** Shown while there are no entries. */
  emptyTip: Node | null = null;
  private template: Node | null = null;
  private itemClass: (new () => Component) | undefined;

  /** The template, which never stands among the items. What is set on it and its components holds for all made later. */
  get item(): Node | null {
    return (this.template ??= this.itemPrefab?.instantiate() ?? null);
  }

  set item(item: Node | null) {
    this.template = item;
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
    this.template?.removeFromParent();
  }

  override onDestroy(): void {
    this.template?.destroy();
  }

  protected get pool(): NodePoolForListHelper {
    return this.getComponent(NodePoolForListHelper) ?? this.node.addComponent(NodePoolForListHelper);
  }

  protected createItem(): Node {
    const { itemClass, itemPrefabScale } = this;
    const template = this.item!;
    template.removeFromParent();
    if (itemClass && !template.getComponent(itemClass)) template.attach(new itemClass());
    const node = copy(template);
    node.active = true;
    node.scaleX *= itemPrefabScale;
    node.scaleY *= itemPrefabScale;
    return node;
  }

  protected componentOf(item: Node): ItemComponent | null {
    const cls = this.itemClass ?? ClassUtils.getClass<Component>(this.itemComponentName);
    const found = cls ? item.getComponent(cls) : item.components.find((one) => "data" in Object.getPrototypeOf(one));
    return (found as ItemComponent | undefined) ?? null;
  }

  /** Has an item draw its entry. One that fails leaves the others alone. */
  protected give(item: Node, index: number, entry: Entry): void {
    const component = this.componentOf(item);
    Stage.Ins.guard(() => component && Object.assign(component, "index" in component && { index }, { data: entry }));
  }
}
