import { UIMgr } from "@/core/manager/UIMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { GameButton } from "@/extension/game/GameButton";
import { UILayerType } from "@/extension/view/ViewEnums";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";

/** Opens the rules of a feature. */
@RefClass
export class HelpButtonComponent extends GameButton {
  /** The feature by name. */
  module: keyof typeof Feature = "Zero";
  /** The feature by id, where only the screen knows it. */
  moduleId = 0;
  /** Text of the rules, for something smaller than a feature. */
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
