import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameRichText } from "@/extension/game/GameRichText";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";

export interface MaintainedTips {
  tipStr: string;
  comfirmCB?(): void;
  cancelCB?(): void;
  /** A tap beside the dialog closes it, unless false. */
  isClickMaskerToClose?: boolean;
}

const elements = {
  lbWithImage: GameRichText,
  btn_close: GameButton,
  btn_cancle: CommonButtonComponent,
  btn_confirm: CommonButtonComponent,
};

/** Tells why a server can't be entered. */
@RefClass
export class MaintainedTipsDialogView extends bind(BasePanel, elements) {
  static override readonly demo = (): MaintainedTips => ({
    tipStr: i18n("亲爱的狗将们：<br/><br/>服务器正在<color=#ffd65c>例行维护</color>，预计 12:00 开放。<br/>感谢大家的耐心等待！"),
  });
  override skinName = "login/prefabs/view/login/MaintainedTipsDialogView";
  private tips: Partial<MaintainedTips> = {};

  override addEvents(): void {
    const { btn_close, btn_cancle, btn_confirm } = this.ui;
    for (const button of [btn_close, btn_cancle]) this.onPress(button, () => this.answer("cancelCB"));
    this.onPress(btn_confirm, () => this.answer("comfirmCB"));
  }

  override updateView(tips: MaintainedTips): void {
    this.tips = tips;
    this.isClickMaskerToClose = tips.isClickMaskerToClose !== false;
    this.ui.lbWithImage.string = tips.tipStr;
  }

  /** Calls back once, however often the buttons are tapped while the dialog closes. */
  private answer(name: "cancelCB" | "comfirmCB"): void {
    const { tips } = this;
    this.tips = {};
    this.close();
    tips[name]?.();
  }
}
