import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { PerformType } from "@/core/constant/ClientEnum";
import { CmdType, SDKMgr } from "@/core/utils/SDKMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";

/** The ways to reach the customer service. Nothing opens it yet: `callService` shows `KR_KefuPanel`. */
@RefClass
export class KefuPanel extends bind(BasePanel, {
  lb_phone: GameLabel,
  lb_qq: GameLabel,
  btn_copy_phone: CommonButtonComponent,
  btn_copy_qq: CommonButtonComponent,
  btn_online: CommonButtonComponent,
}) {
  override skinName = "player/prefabs/kefuPanel";

  override addEvents(): void {
    const { lb_phone, lb_qq, btn_copy_phone, btn_copy_qq, btn_online } = this.ui;
    this.onPress(btn_copy_phone, () => SDKMgr.Ins.sdk.copyToClipBoard(lb_phone.string));
    this.onPress(btn_copy_qq, () => SDKMgr.Ins.sdk.copyToClipBoard(lb_qq.string));
    this.onPress(btn_online, () => SDKMgr.Ins.sdk.cmd({ type: CmdType.ConnectService }));
  }

  /** `KefuInfo0` holds the telephone number and the other contact, separated by a comma. */
  override updateView(): void {
    const [phone = "", qq = ""] = String(SDKMgr.Ins.getPerformConfig(PerformType.KefuInfo0, "")).split(",");
    this.ui.lb_phone.string = phone;
    this.ui.lb_qq.string = qq;
  }
}
