import { BaseItem } from "@/component/ui/item/BaseItem";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { UIAnimationScale } from "@/extension/view/animation/ViewAnimation";
import { bind } from "@/extension/view/ResBase";
import type { IEntityDataLoader } from "./entites/entities";
import { EntityActionType } from "./entites/EntityActionType";

/** Names of the light effects, by quality. Plain things have none. */
const LIGHTS: Readonly<Record<number, string>> = { 2: "lv", 3: "lan", 4: "zi", 5: "cheng", 6: "hong", 7: "jin" };

export interface RewardCell {
  entityLoader: IEntityDataLoader;
  /** Multiplier that is shown with it. */
  rate: number;
  /** Whether it came as shards. */
  isConverted?: boolean;
}

/** A reward that the player has just received, or will. */
@RefClass
export class CommonRewardBaseItem extends bind(BaseComponent<RewardCell>, {
  base_item_node: BaseItem,
  eff01: GameSpine,
  img_rate: GameSprite,
  lb_rate: GameLabel,
  conversionNode: Node,
}) {
  isPlayEff = true;
  /** Seconds until the light effect. */
  effDelayDuration = 0;

  override setData(cell: RewardCell): void {
    super.setData(cell);
    const { base_item_node, eff01, conversionNode } = this.ui;
    conversionNode.active = !!cell.isConverted;
    base_item_node.actionType = EntityActionType.Detial_Reward;
    base_item_node.loader = cell.entityLoader;
    eff01.source = "";
    this.updateRateBgNode();
  }

  updateRateBgNode(): void {
    const { img_rate, lb_rate } = this.ui;
    const { rate } = this.data;
    img_rate.node.active = rate > 1;
    img_rate.source = `resources/new_ui/common/common/gxhd_img_biaoqian${rate >= 3 ? 2 : 1}`;
    lb_rate.string = i18n`${Math.round(rate * 10) / 10}倍`;
  }

  /** Plays its appearance and its light. */
  playAni(): void {
    this.node.opacity = 255;
    this.getComponent(UIAnimationScale)?.playOpen();
    this.unschedule(this.shine);
    this.scheduleOnce(this.shine, this.effDelayDuration);
  }

  private shine(): void {
    const { eff01 } = this.ui;
    const light = LIGHTS[this.data.entityLoader.color];
    if (!this.isPlayEff || !light) return;
    eff01.source = `resources/spine/new_ui/ui_wupinchuxian/ui_wupinchuxian_${light}`;
    eff01.restart(`ui_wupin_${light}_chuxian`);
    eff01.setCompleteListener(() => {
      eff01.setCompleteListener();
      eff01.repeat(`ui_wupin_${light}_saoguang`);
    });
  }
}
