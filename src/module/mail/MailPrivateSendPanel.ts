import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { PerformType } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { EditBox } from "@/engine/components/EditBox";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { Outcome } from "@/extension/socket/Asked";
import { bind } from "@/extension/view/ResBase";
import type { BaseInfo_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { MailProxy } from "@/proxy/proxy/MailProxy";
import { ChatModule } from "../chat/ChatModule";
import { PlayerHeadDataComponent } from "../player/PlayerHeadDataComponent";
import { PlayerModule } from "../player/PlayerModule";

type Receiver = Pick<BaseInfo_GameDef_S2C, "playerId" | "name">;

/** A letter to another player. */
@RefClass
export class MailPrivateSendPanel extends bind(BasePanel, {
  playerHead: PlayerHeadDataComponent,
  lb_name: GameLabel,
  et_input: EditBox,
  btn_send: CommonButtonComponent,
}) {
  static override readonly demo = (): Receiver => ({ playerId: 107, name: "Luna" });
  override skinName = "mail/prefabs/mailPrivateSendPanel";
  private receiver: Receiver = {};
  private isSending = false;

  override addEvents(): void {
    this.onPress(this.ui.btn_send, this.onBtnSendTap);
  }

  override updateView(receiver: Receiver): void {
    const { playerHead, lb_name, et_input } = this.ui;
    this.receiver = receiver;
    playerHead.setData({ playerId: receiver.playerId });
    lb_name.string = receiver.name ?? "";
    et_input.string = "";
  }

  private onBtnSendTap(): void {
    const { et_input } = this.ui;
    const text = et_input.string;
    if (this.isSending) return;
    if (!text.trim()) return PopMgr.Ins.show(i18n("请输入内容"));
    PlayerModule.Ins.checkTextVaild(
      text,
      () => {
        this.isSending = true;
        ChatModule.Ins.sensitiveCheck(text, (error, _passed, allowed) => this.send(error, allowed), undefined);
      },
      PerformType.CheckTextValid,
    );
  }

  /** A letter that doesn't arrive stays on the screen. */
  private send(error: Error | null, text: string): void {
    if (error) {
      this.isSending = false;
      return PopMgr.Ins.show(i18n("请求失败，请重试"));
    }
    MailProxy.Ins.AddPersonalMailRequest({ playerId: this.receiver.playerId, content: JSON.stringify([text]) }).ended((outcome) => {
      this.isSending = false;
      if (outcome !== Outcome.Reply) return;
      PopMgr.Ins.show(i18n("信件已寄出"));
      this.close();
    });
  }
}
