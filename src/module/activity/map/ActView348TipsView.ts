import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { NewMagpieEventLO } from "@/config/activity";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";

/** Shows a buff found on the map. */
@RefClass
export class Actview348TipsView extends bind(BasePanel, { icon: GameSprite, lb_tips: GameLabel, btn_ok: CommonButtonComponent }) {
  static override readonly demo = { event: 5 };

  override skinName = "activity/prefabs/views/348/ActView348TipsView";
  private flyFun: (() => void) | undefined;

  override addEvents(): void {
    this.onPress(this.ui.btn_ok, this.close);
  }

  override updateView({ event, flyFun }: { event: number; flyFun?: () => void }): void {
    const { image = "", desc = "" } = NewMagpieEventLO.get(event) ?? {};
    this.flyFun = flyFun;
    this.ui.icon.source = `activity/new_ui/348/auto/${image}`;
    this.ui.lb_tips.string = desc;
  }

  override onClose(): void {
    this.flyFun?.();
    this.flyFun = undefined;
  }
}
