import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { MathLabel } from "@/extension/game/MathLabel";
import { bind } from "@/extension/view/ResBase";
import { ActivityConfig } from "../ActivityConfig";

type Rise = readonly [level: number, before: number, code: number];

/** Seconds until it goes by itself. */
const STAY = 2.5;

/** A pass has risen. */
@RefClass
export class ActView123UpLevelView extends bind(BasePanel, { lb_name: GameLabel, lb_level: MathLabel }) {
  static override readonly demo: Rise = [12, 9, 123];
  override skinName = "activity/prefabs/views/ActView123UpLevelView";
  override darkAlpha = 0;

  override updateView([level, before, code]: Rise): void {
    const { lb_name, lb_level } = this.ui;
    lb_name.string = ActivityConfig.Ins.getActivityImg(code)?.des_title ?? "";
    lb_level.tempValue = before;
    lb_level.value = level;
    this.after(STAY, () => this.close());
  }
}
