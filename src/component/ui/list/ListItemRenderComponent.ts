import { NodeEvent } from "@/engine/Node";
import type { TouchEvent } from "@/engine/Touch";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { ListEvent } from "./ListEvent";

/** An item that its list hears the touches of. It draws its entry in `setData`. */
@RefClass
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export class ListItemRenderComponent<Data = any> extends BaseComponent<Data> {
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
