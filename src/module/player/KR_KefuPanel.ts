import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { PerformType } from "@/core/constant/ClientEnum";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";

/** Shows the customer service's address to copy. */
@RefClass
export class KR_KefuPanel extends bind(BasePanel, { lb_host: GameLabel, btn_copy: CommonButtonComponent }) {
  override skinName = "player/prefabs/KR_KefuPanel";

  override addEvents(): void {
    const { lb_host, btn_copy } = this.ui;
    this.onPress(btn_copy, () => SDKMgr.Ins.sdk.copyToClipBoard(lb_host.string));
  }

  override updateView(): void {
    const [_phone, host = ""] = String(SDKMgr.Ins.getPerformConfig(PerformType.KefuInfo0, "")).split(",");
    this.ui.lb_host.string = host;
  }
}
