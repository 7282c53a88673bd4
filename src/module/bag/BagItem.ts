import { BaseItem } from "@/component/ui/item/BaseItem";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { bind } from "@/extension/view/ResBase";
import type { IEntityDataLoader } from "../common/entites/entities";

/** Something in the bag; the chosen one is marked. */
@RefClass
export class BagItem extends bind(BaseComponent<IEntityDataLoader>, { item: BaseItem, chosen: Node }) {
  private isSelected = false;

  get selected(): boolean {
    return this.isSelected;
  }

  set selected(value: boolean) {
    this.isSelected = this.ui.chosen.active = value;
  }

  override setData(info: IEntityDataLoader): void {
    super.setData(info);
    this.ui.item.loader = info;
  }
}
