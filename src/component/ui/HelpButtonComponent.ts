import { UIMgr } from "@/core/manager/UIMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { GameButton } from "@/extension/game/GameButton";
import { UILayerType } from "@/extension/view/ViewEnums";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";

/** Opens the rules of a feature. */
@RefClass
export class HelpButtonComponent extends GameButton {
  /** By name. */
  module: keyof typeof Feature = "Zero";
  /** By id, where that is known only to the screen. */
  moduleId = 0;
  /** The rules themselves, of something smaller than a feature. */
  content = "";

  override onEnable(): void {
    super.onEnable();
    this.listen<GameButton, BtnEventType>(this, BtnEventType.OnTouchTap, this.open);
  }

  private open(): void {
    const moduleId = this.moduleId || Feature[this.module];
    UIMgr.Ins.open("CommonRulerHelperView", UILayerType.Tooltip, { moduleId, content: this.content });
  }
}
