import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";

/** The player's answer. The close button cancels, unless told otherwise. */
export enum CommonTipsAnswer {
  Cancel = 0,
  Confirm = 1,
}

interface ButtonStyle {
  text: string;
  color: BTN_COLOR;
}

export interface CommonTipsData {
  commonTips: string;
  titleLb?: string;
  btnStyle?: { confirm?: ButtonStyle; cancel?: ButtonStyle };
  noOKBtn?: boolean;
  noCancelBtn?: boolean;
  /** The close button answers nothing, not even that the player cancels. */
  closeDoneCallBack?: boolean;
  clickCB?(answer: { type: CommonTipsAnswer }): void;
}

/** Asks the player to confirm something. */
@RefClass
export class CommonTipsDialog extends bind(BasePanel, {
  lb_title: GameLabel,
  lb_text: GameLabel,
  btn_close: GameButton,
  btn_cancle: CommonButtonComponent,
  btn_confirm: CommonButtonComponent,
}) {
  static readonly BTN_STYLE = {
    CONFIRM: { text: "确 定", color: BTN_COLOR.YELLOW },
    CANCEL: { text: "取 消", color: BTN_COLOR.BLUE },
  };
  static override readonly demo: CommonTipsData = { commonTips: "检测到客户端更新" };

  override skinName = "resources/prefabs/view/common/commonTipsDialog";
  override isClickMaskerToClose = false;
  private clickCB: CommonTipsData["clickCB"];
  private closesSilently = false;

  override addEvents(): void {
    const { btn_close, btn_cancle, btn_confirm } = this.ui;
    this.listen(btn_close, BtnEventType.OnTouchTap, () => (this.closesSilently ? this.close() : this.answer(CommonTipsAnswer.Cancel)));
    this.listen(btn_cancle, BtnEventType.OnTouchTap, () => this.answer(CommonTipsAnswer.Cancel));
    this.listen(btn_confirm, BtnEventType.OnTouchTap, () => this.answer(CommonTipsAnswer.Confirm));
  }

  override updateView({ commonTips, titleLb, btnStyle, noOKBtn, noCancelBtn, closeDoneCallBack = false, clickCB }: CommonTipsData): void {
    const { lb_title, lb_text, btn_cancle, btn_confirm } = this.ui;
    const { CONFIRM, CANCEL } = CommonTipsDialog.BTN_STYLE;
    this.clickCB = clickCB;
    this.closesSilently = closeDoneCallBack;
    lb_title.string = titleLb ?? i18n("提 示");
    lb_text.string = commonTips;
    show(btn_confirm, !noOKBtn, btnStyle?.confirm ?? CONFIRM);
    show(btn_cancle, !noCancelBtn, btnStyle?.cancel ?? CANCEL);
  }

  private answer(type: CommonTipsAnswer): void {
    const { clickCB } = this;
    this.clickCB = undefined;
    this.close();
    clickCB?.({ type });
  }
}

function show(button: CommonButtonComponent, visible: boolean, { text, color }: ButtonStyle): void {
  button.node.active = visible;
  button.string = i18n(text);
  button.color = color;
}
