import { BaseView } from "@/core/view/BaseView";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameSpine } from "@/extension/game/GameSpine";
import { bind } from "@/extension/view/ResBase";

/** Animation over the whole screen after a passed chapter. */
@RefClass
export class HangupSectionPassEffect extends bind(BaseView, { model: GameSpine }) {
  override skinName = "hangup/prefabs/view/hangup_section_pass_effect";
  override isBlockInputEvents = false;

  override initRunData(): void {
    this.ui.model.restart("ui_gc");
    this.after(2, () => this.close());
  }
}
