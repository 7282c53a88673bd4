import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";
import { dishEffects, dishName } from "./dishes";

/** What a dish does for the torch. */
@RefClass
export class HangupTorchDetailView extends bind(BasePanel, { lb_title: GameLabel, lb_effects: GameLabel, lb_values: GameLabel }) {
  static override readonly demo = { code: 2 };
  override skinName = "hangup/prefabs/view/hangupTorchDetailView";

  override updateView({ code }: { code: number }): void {
    const { lb_title, lb_effects, lb_values } = this.ui;
    const effects = dishEffects(code);
    lb_title.string = dishName(code);
    lb_effects.string = effects.map(([caption]) => caption).join("\n");
    lb_values.string = effects.map(([, value]) => value).join("\n");
  }
}
