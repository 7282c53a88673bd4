import { BaseView } from "@/core/view/BaseView";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameSpine } from "@/extension/game/GameSpine";
import { playOnce } from "@/extension/game/playOnce";
import { bind } from "@/extension/view/ResBase";

/** Animation for a treasure's new star. */
@RefClass
export class MagicalUpStarEffectView extends bind(BaseView, { upStarEffect: GameSpine }) {
  override skinName = "magical/prefabs/magicalUpStarEffectView";

  override updateView(): void {
    this.undo(playOnce(this.ui.upStarEffect, "ui_sxcg", () => this.close()));
  }
}
