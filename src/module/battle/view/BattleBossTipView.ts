import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { bind } from "@/extension/view/ResBase";
import { Herald } from "./Herald";

/** A banner that announces a boss. It's opened with the animation's name, and closes when that ends. */
@RefClass
export class BattleBossTipView extends bind(Herald, { bg_effect: GameSpine, lb_boss: GameLabel, lb_laixi: GameLabel }) {
  static override readonly demo = ["ui_Bosslaixi_1"];

  override skinName = "battle/prefabs/view/battle_boss_tip_view";
  override isPlayDefaultCloseSound = false;
  override isBlockInputEvents = false;
  override ignoreWidgetTopAdjust = true;
  override ignoreWidgetBottomAdjust = true;

  override initRunData([name]: [name: string]): void {
    const { bg_effect, lb_boss, lb_laixi } = this.ui;
    const setTextOpacity = (opacity: number): void => {
      for (const { node } of [lb_boss, lb_laixi]) node.opacity = opacity;
    };
    setTextOpacity(0);
    bg_effect.source = `battle/new_spine/${name}/${name}`;
    bg_effect.restart(name);
    bg_effect.setEventListener((_entry, { data }) => {
      if (data.name === "chengxu_zi") setTextOpacity(255);
      else if (data.name === "xiaoshi") setTextOpacity(0);
    });
    bg_effect.setCompleteListener(() => this.close());
  }

  override removeEvents(): void {
    this.ui.bg_effect.setEventListener();
    this.ui.bg_effect.setCompleteListener();
  }
}
