import { RefClass } from "@/extension/basecore/ClassUtils";
import { ListEvent } from "./ListEvent";
import { ListSelectType } from "./ListView";
import { SLCHelperBase } from "./SLCHelperBase";

/** Taps on the items of a scroller list select their entries. */
@RefClass
export class ListSelectComponent extends SLCHelperBase {
  selectType = ListSelectType.Single;

  override onEnable(): void {
    this.undo(this.list.addItemTouchEvent((_, index) => this.setSelect(index, this.selectType === ListSelectType.Single || !this.list.selected.has(index))));
  }

  /** Selects an entry or not, as a touch would; the list's node tells of it. */
  setSelect(index: number, select: boolean): void {
    this.list.select(index, select, this.selectType === ListSelectType.Single);
    this.list.node.emit(ListEvent.ListItemTouched, index, select);
  }
}
