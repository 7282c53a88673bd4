import { NodeEvent } from "@/engine/Node";
import type { TouchEvent } from "@/engine/Touch";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { ListEvent } from "./ListEvent";

/** An item that reports its touches to the list. Subclasses draw the entry in `setData`. */
@RefClass
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export class ListItemRenderComponent<Data = any> extends BaseComponent<Data> {
  index = 0;
  /** Set by the list. */
  selected = false;
  private touches = false;
  /** Owner of the touch listeners. */
  readonly #follower = {};

  /** Whether touches are reported to the list. */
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
