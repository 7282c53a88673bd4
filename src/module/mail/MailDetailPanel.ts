import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { Node, NodeEvent } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameRichText } from "@/extension/game/GameRichText";
import { bind } from "@/extension/view/ResBase";
import { MailProxy } from "@/proxy/proxy/MailProxy";
import { RewardList } from "../common/entites/RewardList";
import { dateOf, textOf, timeLeft, titleOf } from "./MailItem";
import { EmailEventType, isUnread, MailModule } from "./MailModule";
import { attachmentsOf } from "./mailText";

/** A mail, and what it brings along. */
@RefClass
export class MailDetailPanel extends bind(BasePanel, {
  lb_theme: GameLabel,
  lb_time: GameLabel,
  lb_date: GameLabel,
  rt_content: GameRichText,
  gp_rewards: Node,
  list_item: ListView,
  btn_ope: CommonButtonComponent,
  achieveImg: Node,
}) {
  static override readonly demo = (): unknown => ({ uuid: MailModule.Ins.getMailList.getArray().at(-1)?.uuid });
  override skinName = "mail/prefabs/mailDetailPanel";
  private uuid = "";

  override addEvents(): void {
    this.listen(MailModule.Ins, EmailEventType.ReadMailSuccess, () => this.updateView());
    this.listen(this.ui.btn_ope, BtnEventType.OnTouchTap, () => MailProxy.Ins.ReadMailRequest({ uuid: this.uuid }));
    this.listen(this.ui.rt_content.node, NodeEvent.TextLink, (_handler: string, param: string) => this._openURL(param));
  }

  override updateView(data?: { uuid?: string }): void {
    this.uuid = data?.uuid ?? this.uuid;
    const mail = MailModule.Ins.find(this.uuid);
    if (!mail) return;
    const { lb_theme, lb_time, lb_date, rt_content, gp_rewards, list_item, btn_ope, achieveImg } = this.ui;
    const attachments = attachmentsOf(mail);
    const date = dateOf(mail);
    lb_theme.string = titleOf(mail);
    lb_time.string = timeLeft(mail);
    lb_date.string = [date.getFullYear(), date.getMonth() + 1, date.getDate()].join("/");
    rt_content.string = `<outline color=#000000 width=2>${textOf(mail)}</outline>`;
    gp_rewards.active = !!attachments.length;
    list_item.dataProvider = new RewardList(attachments.flat()).entites.getArray();
    btn_ope.node.active = !!attachments.length && isUnread(mail);
    achieveImg.active = !!attachments.length && !isUnread(mail);
    if (!attachments.length && isUnread(mail)) MailProxy.Ins.ReadMailRequest({ uuid: this.uuid });
  }

  _openURL(param: string): void {
    const address = JSON.parse(param) as string;
    if (/^https?:\/\//i.test(address)) SDKMgr.Ins.sdk.openURL(address, "system");
  }
}
