import type { DailyTaskBoxRewardLO } from "@/config/task";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { UIUtils } from "@/core/utils/UIUtils";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { openScreen } from "../common/openScreen";

export interface DailyTaskRewardBoxCompVo {
  config: DailyTaskBoxRewardLO;
  isReady: boolean;
  isClaimed: boolean;
  open(): void;
}

/** A box for activity points: it glows and hops once they're reached. */
@RefClass
export class DailyTaskRewardBoxComp extends bind(BaseComponent<DailyTaskRewardBoxCompVo>, {
  light: Node,
  box: GameSprite,
  baseItemNode: BaseItem,
  expLb: GameLabel,
  redPoint: Node,
  tickImg: Node,
}) {
  override onEnable(): void {
    this.onPress(this, this.onTap);
  }

  override setData(data: DailyTaskRewardBoxCompVo): void {
    super.setData(data);
    const { light, box, baseItemNode, expLb, redPoint, tickImg } = this.ui;
    const { config, isReady, isClaimed } = data;
    baseItemNode.loader = config.rewards.entites.get(0);
    expLb.string = String(config.exp);
    box.source = `task/new_ui/ui/box_${config.id}`;
    light.active = redPoint.active = isReady;
    tickImg.active = isClaimed;
    UIUtils.setGrey(box.node, isClaimed);
    stopTweens(box.node);
    Object.assign(box.node, { scaleX: 1, scaleY: 1 });
    if (!isReady) return;
    tween(box.node)
      .to(0.3, { scaleX: 1.1, scaleY: 0.92 })
      .to(0.3, { scaleX: 0.96, scaleY: 1.08 })
      .to(0.3, { scaleX: 1, scaleY: 1 })
      .repeat()
      .start();
  }

  private onTap(): void {
    const { config, isReady, open } = this.data;
    if (isReady) open();
    else openScreen("CommonRewardPreviewView", { entityList: config.rewards, tip: i18n`积分达到${config.exp}可领取` });
  }
}
