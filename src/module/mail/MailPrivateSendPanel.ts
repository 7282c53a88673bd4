import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { PerformType } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { EditBox } from "@/engine/components/EditBox";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { type SentRequest, Outcome } from "@/extension/socket/SentRequest";
import { bind } from "@/extension/view/ResBase";
import type { BaseInfo_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { MailProxy } from "@/proxy/proxy/MailProxy";
import { CheckedTexts } from "../chat/checkedTexts";
import { PlayerHeadDataComponent } from "../player/PlayerHeadDataComponent";
import { PlayerModule } from "../player/PlayerModule";

type Receiver = Pick<BaseInfo_GameDef_S2C, "playerId" | "name">;

/** Writes a mail to another player. */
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
  private readonly texts = new CheckedTexts(() => this.root.activeInHierarchy);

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

  /** Sends the mail; the text stays if that fails. */
  private onBtnSendTap(): void {
    const text = this.ui.et_input.string;
    const { playerId } = this.receiver;
    if (!text.trim()) return PopMgr.Ins.show(i18n("请输入内容"));
    const send = ([allowed]: string[]): SentRequest =>
      MailProxy.Ins.AddPersonalMailRequest({ playerId, content: JSON.stringify([allowed]) }).whenEnded((outcome) => {
        if (outcome !== Outcome.Reply) return;
        PopMgr.Ins.show(i18n("信件已寄出"));
        this.close();
      });
    PlayerModule.Ins.checkTextVaild(text, () => this.texts.send([{ text }], send), PerformType.CheckTextValid);
  }
}
