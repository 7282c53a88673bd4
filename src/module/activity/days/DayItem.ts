import { BaseItem } from "@/component/ui/item/BaseItem";
import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { UIUtils } from "@/core/utils/UIUtils";
import { Node } from "@/engine/Node";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { isClaimable, type Row } from "@/rules/activity";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";

/** A day of a ladder (`activity/prefabs/day`). */
export abstract class DayItem extends bind(ListItemRenderComponent<Row>, {
  bg: GameSprite, lb_day: GameLabel, vo: BaseItem, received: Node,
}) {
  protected abstract backgroundOf(status: Status): string;

  override setData(row: Row): void {
    super.setData(row);
    const { bg, lb_day, vo, received } = this.ui;
    bg.source = this.backgroundOf(row.status);
    lb_day.string = i18n`第${row.id}天`;
    vo.data = GeneralConfig.entityOf(row.rewards?.[0]);
    received.active = row.status === Status.RECEIVED;
    this.shade(vo.node, received.active);
  }

  /** Shades the item of a claimed day. */
  protected shade(item: Node, isClaimed: boolean): void {
    UIUtils.setBlack(item, isClaimed, 0.6);
  }

  /** Lets a tap anywhere claim a reward that is due, and else one on its item show what it is. */
  protected claimOrExplain(row: Row): void {
    const isDue = isClaimable(row);
    this.ui.vo.touchEnable = !isDue;
    this.getComponent(GameButton)!.enabled = isDue;
  }
}
