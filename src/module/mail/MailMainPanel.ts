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
import { MailProxy } from "@/proxy/proxy/MailProxy";
import { EmailEventType, isUnread, MailModule, TAB_DOTS } from "./MailModule";
import { listsAttachments } from "./mailText";

/** `uuid` for all mails, by tab. */
const ALL = ["", "FriendPet"];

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
    _bottomTabbar.data = ["常规邮件", "萌宠邮件"].map((text, index) => ({ index, text, notice: TAB_DOTS[index], noticeParams: { scale: 0.8 } }));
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
    const max = ConstLO.get("maxMailNum")?.constValue ?? 0;
    const green = (text: string): string => `<color=#7DFE14>${text}</color>`;
    const [count, most] = [green(`${mails.length}/${String(max)}`), green(String(max))];
    list.replaceAll(mails);
    _emptyView.active = !mails.length;
    _lb_capacity.string = `<outline color=#000000 width=2><color=#3EE1FF>${i18n`${count}  邮箱可容纳${most}封邮件，注意查收`}</color></outline>`;
    UIUtils.setGrey(_btn_getAll.node, !mails.some(isUnread));
    UIUtils.setGrey(btn_delete.node, mails.every(isUnread));
  }

  onBtnGetAllTap(): void {
    if (this.mails.some(isUnread)) MailProxy.Ins.ReadMailRequest({ uuid: ALL[this.curSelectIndex] });
  }

  /** The tab's mails: unread ones with a list of attachments, other unread ones, read ones. Each group begins with the newest. */
  private get mails() {
    const rank = (mail: Parameters<typeof isUnread>[0]): number => (isUnread(mail) ? Number(!listsAttachments(mail)) : 2);
    return MailModule.Ins.mailsOf(this.curSelectIndex).sort((a, b) => rank(a) - rank(b) || b.sendTime! - a.sendTime!);
  }

  private deleteRead(): void {
    const uuids = this.mails.filter((mail) => !isUnread(mail)).map(({ uuid }) => uuid!);
    if (uuids.length) MailProxy.Ins.DelMailRequest({ uuids });
  }
}
