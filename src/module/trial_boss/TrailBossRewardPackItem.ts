import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { UIUtils } from "@/core/utils/UIUtils";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";
import type { BossTarget } from "./BossModule";

export interface TrailBossRewardPackItemVo {
  config: BossTarget;
  isReached: boolean;
  isClaimed: boolean;
  onTap(pack: TrailBossRewardPackItemVo): void;
}

/** The reward of a target. */
@RefClass
export class TrailBossRewardPackItem extends bind(BaseComponent<TrailBossRewardPackItemVo>, {
  box: GameSprite,
  target_lb: GameLabel,
  red_point: Node,
  taken: Node,
}) {
  override onEnable(): void {
    this.onPress(this, () => this.data.onTap(this.data));
  }

  override setData(pack: TrailBossRewardPackItemVo): void {
    super.setData(pack);
    const { box, target_lb, red_point, taken } = this.ui;
    target_lb.string = NumberFormatUtils.formatNumStyle1(pack.config.target);
    red_point.active = pack.isReached && !pack.isClaimed;
    taken.active = pack.isClaimed;
    UIUtils.setGrey(box.node, pack.isClaimed);
  }
}
