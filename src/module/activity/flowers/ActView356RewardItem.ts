import { BaseItem } from "@/component/ui/item/BaseItem";
import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";
import type { Row } from "@/rules/activity";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";

/** What so many strokes bring, where its part of the bar ends. */
@RefClass
export class ActView356RewardItem extends bind(ListItemRenderComponent<Row>, {
  vo: BaseItem, light: Node, received: Node, lb_max: GameLabel,
}) {
  override setData(row: Row): void {
    super.setData(row);
    const { vo, light, received, lb_max } = this.ui;
    vo.data = GeneralConfig.entityOf(row.rewards?.[0]) ?? null;
    light.active = row.status === Status.AVAILABLE;
    received.active = row.status === Status.RECEIVED;
    lb_max.string = String(row.max);
  }
}
