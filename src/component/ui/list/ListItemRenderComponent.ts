import { UIUtils } from "@/core/utils/UIUtils";
import { parseColor } from "@/engine/color";
import type { Component } from "@/engine/Component";
import { Node, NodeEvent } from "@/engine/Node";
import type { TouchEvent } from "@/engine/Touch";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import type { Binding, Bound, Elements } from "@/extension/view/ResBase";
import { ListEvent } from "./ListEvent";

/** Which of an item's functions tells what a component shows. */
export interface ListItemRenderComponentHandler {
  component: Component | Node;
  value: string;
}

/** What a function tells: properties of the component, and how its node looks. */
export interface ItemPart {
  string?: string;
  source?: string;
  active?: boolean;
  color?: string | number;
  setGrey?: boolean;
  setBlack?: boolean;
  data?: unknown;
  [property: string]: unknown;
}

/**
 * An item that draws itself part by part. A child of its `bind` is drawn by the function of the same name:
 *
 *     class FriendItem extends bind(ListItemRenderComponent<Friend>, { lb_name: GameLabel }) {
 *       lb_name(): ItemPart { return { string: this.data.name }; }
 *     }
 *
 * In prefabs that share a class, `attachData` names the function of each component.
 */
@RefClass
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export class ListItemRenderComponent<Data = any> extends BaseComponent<Data> {
  attachData: ListItemRenderComponentHandler[] = [];
  index = 0;
  /** As the list has it. */
  selected = false;
  private touches = false;
  /** Owns what follows the touches. */
  readonly #follower = {};

  /** The list hears of touches on the item. */
  get touchEnable(): boolean {
    return this.touches;
  }

  set touchEnable(value: boolean) {
    this.touches = value;
    if (this.enabledInHierarchy) this.followTouches();
  }

  override onEnable(): void {
    this.followTouches();
  }

  override setData(data: Data): void {
    super.setData(data);
    this.dataChanged();
  }

  /** Draws the data. */
  dataChanged(): void {
    const { elements = {} } = this.constructor as Partial<Binding>;
    const functions = this as unknown as Record<string, (() => ItemPart) | undefined>;
    const named = Object.keys(elements).filter((name) => typeof functions[name] === "function");
    const parts = [
      ...this.attachData,
      ...named.map((value) => ({ value, component: (this as unknown as { ui: Bound<Elements> }).ui[value]! })),
    ];
    for (const { component, value } of parts) {
      if (functions[value]) show(component, functions[value].call(this));
      else this.logError(`${this.node.name} is to be drawn by ${value}, which isn't there`);
    }
    this.onUpdateComponentDone(parts.map(({ component }) => component));
  }

  /** For a component that draws the whole entry. */
  originData(): ItemPart {
    return { data: this.data };
  }

  onUpdateComponentDone(_components: readonly (Component | Node)[]): void {}

  private followTouches(): void {
    const { node } = this;
    node.offOwner(this.#follower);
    if (!this.touches) return;
    const tell = (type: string, event: string): void =>
      node.on(type, ({ target }: TouchEvent) => target === node && node.emit(event, this.index, !this.selected), this.#follower);
    tell(NodeEvent.TouchStart, ListEvent.ListItemTouchStart);
    tell(NodeEvent.TouchEnd, ListEvent.ListItemTouched);
    tell(NodeEvent.TouchCancel, ListEvent.ListItemTouchCancel);
  }
}

function show(target: Component | Node, part: ItemPart): void {
  const node = target instanceof Node ? target : target.node;
  const { active = node.active, color = node.color, setGrey = false, setBlack = false, ...properties } = part;
  node.active = active;
  node.color = typeof color === "string" ? parseColor(color) : color;
  UIUtils.setGrey(node, setGrey);
  UIUtils.setBlack(node, setBlack);
  // What has nothing to show shows nothing, rather than what the entry before left there.
  if (!Object.keys(part).length) for (const name of ["string", "source"]) if (name in target) properties[name] = "";
  Object.assign(target, properties);
}
