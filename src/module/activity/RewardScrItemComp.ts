import type { Triple } from "@/config/table";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { ITEM_COLOR_2_FRAME, ITEM_COLOR_2_FRAME_PLUS } from "@/core/constant/ClientEnum";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import type { Point } from "@/engine/geometry";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GrayEffect } from "@/extension/components/GrayEffect";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { showOnce } from "@/extension/game/playOnce";
import { bind } from "@/extension/view/ResBase";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";

/** A chest at a target. */
export interface Chest {
  /** The target. */
  num: number;
  /** Closed if missing. */
  status?: Status;
  closeImg: string;
  openImg: string;
  /** The quality, which decides on the frame. */
  color: number;
  isLastItem?: boolean;
  itemData: readonly Triple[];
  /** Shows the first reward's picture instead of a chest. */
  isBare?: boolean;
  /** Called on taps, with the chest's world position. */
  onClick?(chest: Chest, at: Point): void;
}

@RefClass
export class RewardScrItemComp extends bind(BaseComponent<Chest>, {
  mark: GameLabel, spineShow: Node, clickNode: GameButton, itemImg: GameSprite, lb_num: GameLabel, getNode: Node, isLastItem: Node,
  getEffect: GameSpine, getlastEffect: GameSpine,
}) {
  override onEnable(): void {
    this.ui.getEffect.node.active = false;
    this.onPress(this.ui.clickNode, this.open);
  }

  override setData(chest: Chest): void {
    super.setData(chest);
    const { mark, spineShow, clickNode, itemImg, lb_num, getNode, isLastItem, getlastEffect } = this.ui;
    const { status, color, isBare, itemData } = chest;
    const isDue = status === Status.AVAILABLE;
    const isClaimed = status === Status.RECEIVED;
    const isReached = isDue || isClaimed;
    mark.string = String(chest.num);
    spineShow.active = isDue;
    itemImg.source = ResPathUtils.getShuzhiPath(isClaimed ? chest.openImg : chest.closeImg);
    lb_num.string = isBare ? String(GeneralConfig.entityOf(itemData[0])?.num ?? "") : "";
    getNode.active = !!isBare && isClaimed;
    clickNode.getComponent(GameSprite)!.source = (getNode.active ? ITEM_COLOR_2_FRAME[1] : ITEM_COLOR_2_FRAME_PLUS[color]) ?? "";
    isLastItem.active = !!chest.isLastItem;
    isLastItem.getComponent(GrayEffect)!.enabled = !isReached;
    getlastEffect.node.active = isLastItem.active && isReached;
    if (getlastEffect.node.active) getlastEffect.repeat("ui_yxqd_jfcc");
  }

  private get isDue(): boolean {
    return this.data.status === Status.AVAILABLE;
  }

  /** Handles a tap. If the last chest can be claimed, an effect plays first, during which taps are ignored. */
  private open(): void {
    const { data, node, ui: { getEffect } } = this;
    const click = (): void => this.data.onClick?.(this.data, node.toWorld());
    if (getEffect.node.active) return;
    if (data.onClick && data.isLastItem && this.isDue) showOnce(getEffect, "ui_jfcc", () => this.isDue && click());
    else click();
  }
}
