import { RefClass } from "@/extension/basecore/ClassUtils";
import { ListEvent } from "./ListEvent";
import { ListSelectType } from "./ListView";
import { SLCHelperBase } from "./SLCHelperBase";

/** Taps on the items of a scroller list select their entries, and so do the touches that items report themselves. */
@RefClass
export class ListSelectComponent extends SLCHelperBase {
  selectType = ListSelectType.Single;

  override onEnable(): void {
    const { list } = this;
    this.undo(list.addItemTouchEvent((_, index) => this.setSelect(index, this.isSingle || !list.selected.has(index))));
    this.listen(list.node, ListEvent.ListItemTouched, this.onTouched);
  }

  /** Selects an entry or not, as a touch would; the list's node tells of it. */
  setSelect(index: number, select: boolean): void {
    this.list.node.emit(ListEvent.ListItemTouched, index, select);
  }

  private get isSingle(): boolean {
    return this.selectType === ListSelectType.Single;
  }

  private onTouched(index: number, select: boolean): void {
    this.list.select(index, select, this.isSingle);
  }
}
