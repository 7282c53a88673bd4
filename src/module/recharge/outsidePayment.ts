import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";

interface LinkData {
  url: string;
  price: number | string;
}

/** Shows a link for paying in a browser. */
@RefClass
export class QQIOSRechargePanel extends bind(BasePanel, { lb_desc: GameLabel, btn_copy: CommonButtonComponent }) {
  static override readonly demo: LinkData = { url: "https://pay.example/order", price: 30 };
  override skinName = "recharge/prefabs/QQIOSRechargePanel";
  private url = "";

  override addEvents(): void {
    this.onPress(this.ui.btn_copy, () => {
      if (!this.url) return PopMgr.Ins.show(i18n("支付链接生成失败"));
      SDKMgr.Ins.sdk.copyToClipBoard(this.url);
    });
  }

  override updateView({ url, price }: LinkData): void {
    this.url = url;
    this.ui.lb_desc.string = i18n`您当前准备花费${ZoneUtils.Ins.getPriceText(price)}进行购买`;
  }
}

/** Shows a QR code for paying with a phone. */
@RefClass
export class QrcodePanel extends bind(BasePanel, { img_qrCode: GameSprite }) {
  static override readonly demo = { qrCode: "recharge/new_ui/phone" };
  override skinName = "recharge/prefabs/qrcodePanel";

  override updateView({ qrCode }: { qrCode: string }): void {
    this.ui.img_qrCode.source = qrCode;
  }
}
