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
  private reportsTouches = false;
  readonly #touchListener = {};

  /** Whether touches are reported to the list. */
  get touchEnable(): boolean {
    return this.reportsTouches;
  }

  set touchEnable(value: boolean) {
    this.reportsTouches = value;
    if (this.enabledInHierarchy) this.followTouches();
  }

  override onEnable(): void {
    this.followTouches();
  }

  private followTouches(): void {
    const { node } = this;
    node.offOwner(this.#touchListener);
    if (!this.reportsTouches) return;
    const report = (touchEvent: string, listEvent: string): void => {
      const onTouch = ({ target }: TouchEvent): void => {
        if (target === node) node.emit(listEvent, this.index, !this.selected);
      };
      node.on(touchEvent, onTouch, this.#touchListener);
    };
    report(NodeEvent.TouchStart, ListEvent.ListItemTouchStart);
    report(NodeEvent.TouchEnd, ListEvent.ListItemTouched);
    report(NodeEvent.TouchCancel, ListEvent.ListItemTouchCancel);
  }
}
