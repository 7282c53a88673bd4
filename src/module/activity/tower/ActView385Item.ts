import { ListView } from "@/component/ui/list/ListView";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameSprite } from "@/extension/game/GameSprite";
import { RoleSpine } from "@/extension/game/RoleSpine";
import { bind } from "@/extension/view/ResBase";
import type { TowerCell } from "@/rules/activity/towerDraw";

const BLOCK_PICTURE = "activity/new_ui/385/auto/qmtq_img_gz";
/** Numbers at the end of the picture's name. */
const PICTURE_NUMBERS = { decoration: 1, claimed: 2, normal: 3, last: 4 };
/** Of a block that is hit. Its reward comes out at the end. */
export const HOP = { height: 46, seconds: 0.3 };

interface Block {
  /** Undefined for decorative blocks. */
  cfg: TowerCell | undefined;
  isClaimed: boolean;
}

function pictureOf({ cfg, isClaimed }: Block): string {
  if (!cfg) return BLOCK_PICTURE + PICTURE_NUMBERS.decoration;
  if (isClaimed) return BLOCK_PICTURE + PICTURE_NUMBERS.claimed;
  return BLOCK_PICTURE + (cfg.isLast ? PICTURE_NUMBERS.last : PICTURE_NUMBERS.normal);
}

/** A block with a reward. */
@RefClass
export class ActView385Item extends bind(BaseComponent<Block>, {
  bgSp: GameSprite, rewNode: Node, reward: BaseItem, specialNodeTip: Node, nextLevelSpine: RoleSpine, clickSpine: RoleSpine,
}) {
  override setData(block: Block): void {
    super.setData(block);
    const { cfg, isClaimed } = block;
    const { bgSp, rewNode, reward, specialNodeTip, nextLevelSpine, clickSpine } = this.ui;
    const hasReward = !!cfg && !isClaimed;
    // The last block's reward ends the level.
    const isNormal = !!cfg && !cfg.isLast;
    stopTweens(this.node);
    this.node.y = 0;
    bgSp.source = pictureOf(block);
    rewNode.active = hasReward;
    if (cfg) reward.data = GeneralConfig.entityOf(cfg.reward);
    specialNodeTip.active = isNormal;
    nextLevelSpine.node.active = hasReward;
    if (hasReward) nextLevelSpine.playAction(isNormal ? "ui_qmtq_fg_lv" : "ui_qmtq_fg_hong");
    clickSpine.node.active = false;
  }

  /** Plays the hit, then hides the reward. */
  hit(scale: number): void {
    const { clickSpine } = this.ui;
    clickSpine.node.active = true;
    clickSpine.playOnceAction("ui_qmtq_sj", undefined, false);
    tween(this.node).by((HOP.seconds / 2) * scale, { y: HOP.height }).by((HOP.seconds / 2) * scale, { y: -HOP.height }).start();
    const { cfg } = this.data;
    tween(this.ui.bgSp.node).delay(HOP.seconds * scale).call(() => {
      const { rewNode, nextLevelSpine, bgSp } = this.ui;
      rewNode.active = nextLevelSpine.node.active = false;
      if (cfg) bgSp.source = BLOCK_PICTURE + PICTURE_NUMBERS.claimed;
    }).start();
  }
}

export interface TowerFloor {
  picture: string;
  blocks: readonly Block[];
}

/** A floor of the tower, with the barrel that leads up. */
@RefClass
export class ActView385Layer extends bind(BaseComponent<TowerFloor>, { floorSp: GameSprite, oneLayerItemP: ListView }) {
  override setData(floor: TowerFloor): void {
    super.setData(floor);
    this.ui.floorSp.source = `activity/new_ui/385/floor_${floor.picture}`;
    this.ui.oneLayerItemP.dataProvider = [...floor.blocks];
  }
}
