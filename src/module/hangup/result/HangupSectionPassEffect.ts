import { BaseView } from "@/core/view/BaseView";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameSpine } from "@/extension/game/GameSpine";
import { bind } from "@/extension/view/ResBase";
import { Closing } from "../../common/Closing";

/** A flourish over the whole screen. */
@RefClass
export class HangupSectionPassEffect extends bind(BaseView, { model: GameSpine }) {
  override skinName = "hangup/prefabs/view/hangup_section_pass_effect";
  override isBlockInputEvents = false;
  private readonly closing = new Closing(this);

  override initRunData(): void {
    this.ui.model.play("ui_gc", false, true);
    this.closing.start(2);
  }

  override onClose(): void {
    this.closing.stop();
  }
}
