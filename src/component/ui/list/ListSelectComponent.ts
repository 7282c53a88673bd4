import { RefClass } from "@/extension/basecore/ClassUtils";
import { ListEvent } from "./ListEvent";
import { ListSelectType } from "./ListView";
import { SLCHelperBase } from "./SLCHelperBase";

/** Selects entries of a scroller list when their items are tapped, or report a touch. */
@RefClass
export class ListSelectComponent extends SLCHelperBase {
  selectType = ListSelectType.Single;

  override onEnable(): void {
    const { list } = this;
    const onTap = (_event: string, index: number): void => this.setSelect(index, this.isSingle || !list.selected.has(index));
    this.undo(list.addItemTouchEvent(onTap));
    this.listen(list.node, ListEvent.ListItemTouched, this.onTouched);
  }

  /** Selects or deselects an entry as a touch would. The list's node emits the event. */
  setSelect(index: number, select: boolean): void {
    this.list.node.emit(ListEvent.ListItemTouched, index, select);
  }

  private get isSingle(): boolean {
    return this.selectType === ListSelectType.Single;
  }

  private onTouched(index: number, select: boolean): void {
    this.list.select(index, select, { deselectsOthers: this.isSingle });
  }
}
