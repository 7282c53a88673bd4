import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { AgentEventType } from "@/core/agent/AgentEventType";
import { AgentMgr } from "@/core/agent/AgentMgr";
import { LoginAnswer } from "@/core/agent/errors";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { EditBox, EditEvent } from "@/engine/components/EditBox";
import { escapeRichText } from "@/engine/richText";
import { RefClass } from "@/extension/basecore/ClassUtils";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { openScreen } from "../common/openScreen";
import { SettingModule } from "../setting/SettingModule";
import { isGuest } from "./LoginMgr";
import { type MaintainedTips, MaintainedTipsDialogView } from "./MaintainedTipsDialogView";

const elements = { input_account: EditBox, input_password: EditBox, btn_login: CommonButtonComponent, btn_guest: CommonButtonComponent };

/** Logs into another local account, or creates one after asking. The device's guest comes back by a button: nobody knows that name. */
@RefClass
export class UserCenterView extends bind(BasePanel, elements) {
  override skinName = "login/prefabs/view/login/userCenterView";

  override addEvents(): void {
    const { btn_login, btn_guest, input_account, input_password } = this.ui;
    const guest = SettingModule.Ins.accounts.find(isGuest);
    this.onPress(btn_login, this.login);
    this.onPress(btn_guest, () => AgentMgr.Ins.login(guest!));
    btn_guest.node.active = !!guest && guest !== AgentMgr.Ins.account;
    this.listen(input_account.node, [EditEvent.Return, EditEvent.Tab], () => input_password.focus());
    this.listen(input_password.node, EditEvent.Return, this.login);
    this.listen(AgentMgr.Ins, AgentEventType.LoginAnswered, this.onAnswer);
  }

  private login(): void {
    const account = this.ui.input_account.string.trim();
    const password = this.ui.input_password.string;
    if (!account) return PopMgr.Ins.show(i18n("请输入账号"));
    if (!password) return PopMgr.Ins.show(i18n("请输入密码"));
    AgentMgr.Ins.login(account, password);
  }

  /** The form stays open until the login succeeds. */
  private onAnswer(_event: number, [account, answer]: EventArgs): void {
    if (answer === LoginAnswer.Welcome) return this.close();
    if (answer !== LoginAnswer.NoAccount) return;
    const password = this.ui.input_password.string;
    const tipStr = i18n`还没有账号“${escapeRichText(account)}”，要新建一个吗？`;
    const tips: MaintainedTips = { tipStr, comfirmCB: () => AgentMgr.Ins.register(account, password) };
    openScreen(MaintainedTipsDialogView, tips);
  }
}
