import { BaseItem } from "@/component/ui/item/BaseItem";
import type { Triple } from "@/config/table";
import { UIUtils } from "@/core/utils/UIUtils";
import type { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import type { GameSpine } from "@/extension/game/GameSpine";
import { toReward } from "@/rules/costs";

export interface RewardCell {
  rewards: Triple;
  isReceive?: boolean;
  no_touchEnable?: boolean;
  /** Shows a light moving around it. */
  isEffect?: boolean;
  isGray?: boolean;
}

const EFFECT = "ui_mrrw";

/** A reward that can be shown as claimed, highlighted or out of reach. */
@RefClass
export class ActView417Comp extends BaseComponent<RewardCell> {
  itemNode: Node | null = null;
  item_receive: Node | null = null;
  spine: GameSpine | null = null;

  override setData(cell: RewardCell): void {
    super.setData(cell);
    const { itemNode, item_receive, spine } = this;
    const item = itemNode!.getComponentInChildren(BaseItem)!;
    item.data = toReward(cell.rewards);
    item.touchEnable = !cell.no_touchEnable;
    UIUtils.setGrey(item.node, !!cell.isGray);
    item_receive!.active = !!cell.isReceive;
    spine!.node.active = !!cell.isEffect;
    if (!cell.isEffect) return;
    spine!.source = `resources/spine/new_ui/${EFFECT}/${EFFECT}`;
    spine!.repeat(EFFECT);
  }
}
