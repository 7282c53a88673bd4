import { ConstLO } from "@/config/preload";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { UIUtils } from "@/core/utils/UIUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameRichText } from "@/extension/game/GameRichText";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { MailInfo_Mail_S2C } from "@/proxy/proto/MailProto";
import { MailProxy } from "@/proxy/proxy/MailProxy";
import { EmailEventType, isUnread, MailModule, TAB_DOTS } from "./MailModule";
import { listsAttachments } from "./mailText";

/** The `uuid` that stands for all mails of a tab, by tab. */
const ALL_MAILS = ["", "FriendPet"];

@RefClass
export class MailMainPanel extends bind(BasePanel, {
  list: ScrollerListComponent,
  _bottomTabbar: TabBarComponent,
  _emptyView: Node,
  _lb_capacity: GameRichText,
  _btn_getAll: CommonButtonComponent,
  btn_delete: CommonButtonComponent,
}) {
  override skinName = "mail/prefabs/mailMainPanel";
  private curSelectIndex = 0;

  override addEvents(): void {
    const { UpdateEmailList, ReadMailSuccess, DelMailSuccess } = EmailEventType;
    this.listen(MailModule.Ins, [UpdateEmailList, ReadMailSuccess, DelMailSuccess], this.updateViewByIndex);
    this.onPress(this.ui._btn_getAll, this.onBtnGetAllTap);
    this.onPress(this.ui.btn_delete, this.deleteRead);
  }

  override updateView(): void {
    this.curSelectIndex = 0;
    this._initTabbar();
    this.updateViewByIndex();
  }

  _initTabbar(): void {
    const { _bottomTabbar } = this.ui;
    _bottomTabbar.data = ["常规邮件", "萌宠邮件"].map((text, index) => ({
      index, text, notice: TAB_DOTS[index], noticeParams: { scale: 0.8 },
    }));
    _bottomTabbar.onItemSelectCallback = (index) => this._onTabbarTap(index);
    _bottomTabbar.setIndex(0);
  }

  _onTabbarTap(index: number): void {
    if (index === this.curSelectIndex) return;
    this.curSelectIndex = index;
    this.updateViewByIndex();
    this.ui.list.scrollToIndex(0);
  }

  updateViewByIndex(): void {
    const { list, _emptyView, _lb_capacity, _btn_getAll, btn_delete } = this.ui;
    const { mails } = this;
    const limit = ConstLO.get("maxMailNum")?.constValue ?? 0;
    const green = (text: string): string => `<color=#7DFE14>${text}</color>`;
    const capacity = i18n`${green(`${mails.length}/${limit}`)}  邮箱可容纳${green(String(limit))}封邮件，注意查收`;
    list.replaceAll(mails);
    _emptyView.active = !mails.length;
    _lb_capacity.string = `<outline color=#000000 width=2><color=#3EE1FF>${capacity}</color></outline>`;
    _btn_getAll.enabled = mails.some(isUnread);
    btn_delete.enabled = !mails.every(isUnread);
    for (const button of [_btn_getAll, btn_delete]) UIUtils.setGrey(button.node, !button.enabled);
  }

  onBtnGetAllTap(): void {
    if (this.mails.some(isUnread)) MailProxy.Ins.ReadMailRequest({ uuid: ALL_MAILS[this.curSelectIndex] });
  }

  /** The tab's mails: unread ones with a list of attachments, other unread ones, read ones. Each group begins with the newest. */
  private get mails(): MailInfo_Mail_S2C[] {
    const rank = (mail: MailInfo_Mail_S2C): number => {
      if (!isUnread(mail)) return 2;
      return listsAttachments(mail) ? 0 : 1;
    };
    return MailModule.Ins.mailsOf(this.curSelectIndex).sort((a, b) => rank(a) - rank(b) || b.sendTime! - a.sendTime!);
  }

  private deleteRead(): void {
    const uuids = this.mails.filter((mail) => !isUnread(mail)).map(({ uuid }) => uuid!);
    if (uuids.length) MailProxy.Ins.DelMailRequest({ uuids });
  }
}
