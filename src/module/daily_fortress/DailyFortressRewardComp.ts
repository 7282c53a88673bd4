import { BaseItem } from "@/component/ui/item/BaseItem";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { bind } from "@/extension/view/ResBase";
import type { IEntityData } from "../common/entites/BaseEntityDataLoader";

export interface DailyFortressRewardCompVo {
  entityData: IEntityData;
  /** Whether the reward comes by chance. */
  isShowPro: boolean;
}

@RefClass
export class DailyFortressRewardComp extends bind(BaseComponent<DailyFortressRewardCompVo>, { item: BaseItem, pro_img: Node }) {
  override setData(reward: DailyFortressRewardCompVo): void {
    super.setData(reward);
    this.ui.item.data = reward.entityData;
    this.ui.pro_img.active = reward.isShowPro;
  }
}
