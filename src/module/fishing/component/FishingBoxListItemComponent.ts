import { BaseItem } from "@/component/ui/item/BaseItem";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { bind } from "@/extension/view/ResBase";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { Fish_GameDef_S2C as Fish } from "@/proxy/proto/GameDefProto";
import { FishTankModule } from "../../fish_tank/FishTankModule";

export interface FishingBoxEntry {
  fish: Fish;
}

/** A fish of the box. Marks show whether it's selected or in a hero's tank. */
@RefClass
export class FishingBoxListItemComponent extends bind(BaseComponent<FishingBoxEntry>, { item: BaseItem, chosen: Node, worn: Node }) {
  private isSelected = false;

  get selected(): boolean {
    return this.isSelected;
  }

  set selected(value: boolean) {
    this.isSelected = this.ui.chosen.active = value;
  }

  override setData(entry: FishingBoxEntry): void {
    super.setData(entry);
    const { code = 0, uuid = "" } = entry.fish;
    this.ui.item.data = { type: Entity.EEntityTypeFish, code, originData: entry.fish };
    this.ui.worn.active = FishTankModule.Ins.isInFishTank(uuid);
  }
}
