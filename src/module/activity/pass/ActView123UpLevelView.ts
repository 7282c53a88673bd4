import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { MathLabel } from "@/extension/game/MathLabel";
import { bind } from "@/extension/view/ResBase";
import { ActivityConfig } from "../ActivityConfig";
import { type LevelUp, levelUpQueue } from "./passEntry";

/** Seconds until it closes by itself. */
const STAY = 2.5;

/** Announces a pass's new level. */
@RefClass
export class ActView123UpLevelView extends bind(BasePanel, { lb_name: GameLabel, lb_level: MathLabel }) {
  static override readonly demo: LevelUp = [12, 9, 123];
  override skinName = "activity/prefabs/views/ActView123UpLevelView";
  override darkAlpha = 0;
  override isClickMaskerToClose = false;
  override isBlockInputEvents = false;

  override updateView([level, previousLevel, code]: LevelUp): void {
    const { lb_name, lb_level } = this.ui;
    lb_name.string = ActivityConfig.Ins.getActivityImg(code)?.des_title ?? "";
    lb_level.tempValue = previousLevel;
    lb_level.value = level;
    this.after(STAY, () => {
      levelUpQueue.value.shift();
      const [next] = levelUpQueue.value;
      if (next) this.updateView(next);
      else this.close();
    });
  }

  override onClose(): void {
    levelUpQueue.value.length = 0;
  }
}
