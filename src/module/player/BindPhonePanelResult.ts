import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { CommonTipsDialog } from "../common/CommonTipsDialog";

/** Confirms that a phone is bound. */
@RefClass
export class BindPhonePanelResult extends CommonTipsDialog {
  override updateView(): void {
    super.updateView({ commonTips: i18n("手机绑定成功"), noCancelBtn: true });
  }
}
