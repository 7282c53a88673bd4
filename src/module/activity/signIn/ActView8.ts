import { BaseItem } from "@/component/ui/item/BaseItem";
import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { UIUtils } from "@/core/utils/UIUtils";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { Row } from "@/rules/activity";
import { signIn } from "@/rules/activity/signIn";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { activity } from "../ActivityConfig";
import { ActivityBaseView } from "../base/ActivityBaseView";

/** A day of the sign-in. */
@RefClass
export class ActView8Component extends bind(ListItemRenderComponent<Row>, {
  bg: GameSprite, lb_day: GameLabel, vo: BaseItem, received: Node,
}) {
  override setData(row: Row): void {
    super.setData(row);
    const { bg, lb_day, vo, received } = this.ui;
    bg.source = `activity/new_ui/8/auto/mrqd_img_hdk${row.status === Status.AVAILABLE ? 1 : 2}`;
    lb_day.string = i18n`第${row.id}天`;
    vo.data = GeneralConfig.entityOf(row.rewards?.[0]) ?? null;
    received.active = row.status === Status.RECEIVED;
    UIUtils.setBlack(vo.node, received.active, 0.6);
  }
}

@RefClass
export class ActView8 extends bind(ActivityBaseView<typeof signIn>, { list: ScrollerListComponent, lb_tips: GameLabel }) {
  override skinName = "activity/prefabs/views/ActView8";

  override addEvents(): void {
    super.addEvents();
    this.undo(this.ui.list.addItemTouchEvent((_event, _index, row: Row) => this.tap(row)));
  }

  override draw(): void {
    this.ui.lb_tips.string = i18n`已签到${this.data.days}天`;
    this.ui.list.replaceAll(this.rows);
  }
}

activity(signIn)([8], { view: ActView8 });
