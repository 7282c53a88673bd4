import { BaseItem } from "@/component/ui/item/BaseItem";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { IEntityData } from "../common/entites/BaseEntityDataLoader";

export interface ChallengeReward {
  id: number;
  /** Number of battles that earn it. */
  count: number;
  reward: IEntityData;
  isReached: boolean;
  isClaimed: boolean;
  /** Claims all rewards that are due. */
  claim(): void;
}

/** A reward for the day's battles. */
@RefClass
export class QualifyingMainViewChallengeRewardItem extends bind(BaseComponent<ChallengeReward>, {
  lb_count: GameLabel,
  item: BaseItem,
  btn_get: CommonButtonComponent,
  img_taken: Node,
}) {
  override onEnable(): void {
    this.onPress(this.ui.btn_get, () => this.data.claim());
  }

  override setData(row: ChallengeReward): void {
    super.setData(row);
    const { lb_count, item, btn_get, img_taken } = this.ui;
    lb_count.string = i18n`挑战${row.count}次`;
    item.setData(row.reward);
    btn_get.node.active = !row.isClaimed;
    btn_get.string = i18n(row.isReached ? "领 取" : "未达成");
    btn_get.color = row.isReached ? BTN_COLOR.GREEN : BTN_COLOR.GRAY;
    btn_get.enabled = row.isReached;
    img_taken.active = row.isClaimed;
  }
}
