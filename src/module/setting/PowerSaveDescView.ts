import { BaseView } from "@/core/view/BaseView";
import { Stage } from "@/engine/Stage";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { HangUpModule, HangUpModuleEventType } from "../hangup/HangUpModule";

const LOW_FRAME_RATE = 12;

/** Dark screen at a low frame rate, shown while nobody touches the game. A tap closes it. */
@RefClass
export class PowerSaveDescView extends bind(BaseView, { btn_wake: GameButton, lb_time: GameLabel, lb_stage: GameLabel }) {
  override skinName = "main/prefabs/powerSaveDescView";
  override isPlayDefaultCloseSound = false;

  override addEvents(): void {
    const usualFrameRate = Stage.Ins.frameRate;
    Stage.Ins.frameRate = LOW_FRAME_RATE;
    this.undo(() => {
      Stage.Ins.frameRate = usualFrameRate;
    });
    this.showTime();
    this.every(1, () => this.showTime());
    this.showStage();
    this.listen(HangUpModule.Ins, HangUpModuleEventType.ChallengeInfoUpdate, this.showStage);
    this.onPress(this.ui.btn_wake, this.close);
  }

  private showStage(): void {
    const { sectionId } = HangUpModule.Ins;
    this.ui.lb_stage.string = sectionId ? i18n`第${sectionId}关` : "";
  }

  private showTime(): void {
    this.ui.lb_time.string = new Date().toTimeString().slice(0, 5);
  }
}
