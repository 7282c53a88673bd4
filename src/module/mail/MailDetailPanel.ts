import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { CHAT_JUBAO_TYPE } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { openPage } from "@/core/utils/openPage";
import { BasePanel } from "@/core/view/BasePanel";
import { Widget } from "@/engine/components/Widget";
import { Node, NodeEvent } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameRichText } from "@/extension/game/GameRichText";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EMailType_Mail_Enum as Kind, type MailInfo_Mail_S2C } from "@/proxy/proto/MailProto";
import { MailProxy } from "@/proxy/proxy/MailProxy";
import { report } from "../chat/report";
import { RewardList } from "../common/entites/RewardList";
import { openScreen } from "../common/openScreen";
import { dateOf, expiryText, textOf, titleOf } from "./MailItem";
import { EmailEventType, extOf, isUnread, MailModule } from "./MailModule";
import { attachmentsOf, ownText } from "./mailText";

/** A mail with its attachments. */
@RefClass
export class MailDetailPanel extends bind(BasePanel, {
  lb_title: GameLabel,
  lb_time: GameLabel,
  lb_date: GameLabel,
  paper: Widget,
  rt_content: GameRichText,
  gp_rewards: Node,
  list_item: ListView,
  btn_ope: CommonButtonComponent,
  achieveImg: Node,
  gp_personal: Node,
  btn_reply: CommonButtonComponent,
  btn_jubao: CommonButtonComponent,
}) {
  static override readonly demo = (): unknown => ({
    uuid: MailModule.Ins.getMailList.getArray().findLast((mail) => attachmentsOf(mail).length)?.uuid,
  });
  override skinName = "mail/prefabs/mailDetailPanel";
  /** Kept here, so that a mail that expires while it's read stays visible. */
  private mail: MailInfo_Mail_S2C = {};

  override addEvents(): void {
    const { UpdateEmailList, ReadMailSuccess } = EmailEventType;
    this.listen(MailModule.Ins, [UpdateEmailList, ReadMailSuccess], () => this.updateView());
    this.onPress(this.ui.btn_ope, this.claim);
    this.onPress(this.ui.btn_reply, () => openScreen("MailPrivateSendPanel", this.sender));
    this.onPress(this.ui.btn_jubao, () => report(CHAT_JUBAO_TYPE.Mail, this.mail, this.sender, ownText(this.mail)));
    this.listen(this.ui.rt_content.node, NodeEvent.TextLink, (_handler: string, param: string) => this._openURL(param));
  }

  override updateView(data?: { uuid?: string }): void {
    const mail = MailModule.Ins.find(data?.uuid ?? this.mail.uuid);
    if (!mail) return;
    this.mail = mail;
    const { lb_title, lb_time, lb_date, rt_content, gp_rewards, list_item, btn_ope, achieveImg, gp_personal, paper } = this.ui;
    const attachments = attachmentsOf(mail);
    const date = dateOf(mail);
    lb_title.string = titleOf(mail);
    lb_time.string = expiryText(mail);
    lb_date.string = [date.getFullYear(), date.getMonth() + 1, date.getDate()].join("/");
    rt_content.string = `<outline color=#000000 width=2>${textOf(mail)}</outline>`;
    gp_rewards.active = !!attachments.length;
    paper.bottom = attachments.length ? 320 : 140;
    list_item.dataProvider = new RewardList(attachments.flat()).entites.getArray();
    btn_ope.node.active = !!attachments.length && isUnread(mail);
    achieveImg.active = !!attachments.length && !isUnread(mail);
    gp_personal.active = mail.key === (Kind.EMailTypePersonalMessage as number);
    if (!attachments.length && isUnread(mail)) MailProxy.Ins.ReadMailRequest({ uuid: mail.uuid });
  }

  private claim(): void {
    const { uuid } = this.mail;
    if (MailModule.Ins.find(uuid)) MailProxy.Ins.ReadMailRequest({ uuid });
    else PopMgr.Ins.show(i18n("邮件已过期"));
  }

  /** The sender of a personal mail. */
  private get sender(): { playerId?: number; name?: string } {
    return extOf(this.mail);
  }

  _openURL(param: string): void {
    openPage(JSON.parse(param) as string);
  }
}
