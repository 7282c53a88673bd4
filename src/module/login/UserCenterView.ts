import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { AgentMgr } from "@/core/agent/AgentMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { EditBox, EditEvent } from "@/engine/components/EditBox";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";

const elements = { input_account: EditBox, input_password: EditBox, btn_login: CommonButtonComponent };

/** Logs into another local account; the account server makes one for a new name. */
@RefClass
export class UserCenterView extends bind(BasePanel, elements) {
  override skinName = "login/prefabs/view/login/userCenterView";

  override addEvents(): void {
    const { btn_login, input_account, input_password } = this.ui;
    this.listen(btn_login, BtnEventType.OnTouchTap, this.login);
    for (const key of [EditEvent.Return, EditEvent.Tab]) this.listen(input_account.node, key, () => input_password.focus());
    this.listen(input_password.node, EditEvent.Return, this.login);
  }

  private login(): void {
    const account = this.ui.input_account.string.trim();
    const password = this.ui.input_password.string;
    if (!account) return PopMgr.Ins.show(i18n("请输入账号"));
    if (!password) return PopMgr.Ins.show(i18n("请输入密码"));
    this.close();
    AgentMgr.Ins.login(account, password);
  }
}
