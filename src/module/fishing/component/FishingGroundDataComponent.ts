import type { FishingGroundLO } from "@/config/fishing";
import { UIUtils } from "@/core/utils/UIUtils";
import { Node } from "@/engine/Node";
import { type Tween, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { FishingModule } from "../FishingModule";

/** Lowest and highest position of the mark that moves up and down on the current ground. */
const MARK_Y = { low: 32, high: 42 };

/** A fishing ground on the path, with the number of known fish or the level that unlocks it. */
@RefClass
export class FishingGroundDataComponent extends bind(BaseComponent<FishingGroundLO>, {
  node_select: Node,
  img_icon: GameSprite,
  lb_title: GameLabel,
  lb_progress: GameLabel,
  lb_unlock: GameLabel,
  img_lock: Node,
  img_new: Node,
}) {
  private markTween: Tween<Node> | undefined;

  override setData(ground: FishingGroundLO): void {
    super.setData(ground);
    this.refresh();
  }

  refresh(): void {
    const fishing = FishingModule.Ins;
    const { id, name, icon, unlockLevel } = this.data;
    const { node_select, img_icon, lb_title, lb_progress, lb_unlock, img_lock, img_new } = this.ui;
    const isLocked = unlockLevel > (fishing.fishingInfo?.fishingLevel ?? 1);
    lb_title.string = name;
    img_icon.source = icon;
    UIUtils.setGrey(img_icon.node, isLocked);
    node_select.active = id === fishing.fishingInfo?.sceneId;
    this.markTween ??= tween(node_select).to(0.5, { y: MARK_Y.high }).to(0.5, { y: MARK_Y.low }).repeat();
    this.markTween.start();
    const { curValue, maxValue } = fishing.getHandBookProgressValueByChapterCode(id);
    lb_progress.string = `${i18n("收集进度: ")}${curValue}/${maxValue}`;
    lb_unlock.string = i18n`渔夫${unlockLevel}级后解锁`;
    lb_progress.node.active = !isLocked;
    lb_unlock.node.active = img_lock.active = isLocked;
    img_new.active = fishing.isNewGround(this.data);
  }
}
