import { TOGGLE, Toggle } from "@/engine/components/Toggle";
import { Node, NodeEvent } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { bind } from "@/extension/view/ResBase";
import type { IEntityData } from "@/module/common/entites/BaseEntityDataLoader";
import { ListEvent } from "../list/ListEvent";
import { BaseItem } from "./BaseItem";

/** An entry of a choice. Without `selectEnable` it can't be chosen. */
export interface IChosenItemDataInfo extends IEntityData {
  selectEnable: boolean;
  isSelect: boolean;
}

/** An item to choose. A tap is reported to the list, which then updates the entry. An item that can't be chosen opens its details. */
@RefClass
export class ItemSelecter extends bind(BaseComponent<IChosenItemDataInfo>, { item: BaseItem, toggle: Toggle, mask: Node }) {
  index = 0;

  override onEnable(): void {
    const { item, toggle } = this.ui;
    this.listen(toggle.node, TOGGLE, () => this.choose(toggle.isChecked));
    this.listen(item.node, NodeEvent.TouchEnd, () => {
      if (this.data.selectEnable) this.choose(!toggle.isChecked);
    });
  }

  override setData(data: IChosenItemDataInfo): void {
    super.setData(data);
    const { item, toggle, mask } = this.ui;
    item.data = data;
    item.touchEnable = !data.selectEnable;
    item.isShowNameLabel = data.selectEnable;
    toggle.node.active = data.selectEnable;
    toggle.isChecked = data.isSelect;
    mask.active = data.isSelect;
  }

  private choose(isChosen: boolean): void {
    this.node.emit(ListEvent.ListItemTouched, this.index, isChosen);
  }
}
