import { SubView } from "@/core/view/SubView";
import { GameButton } from "@/extension/game/GameButton";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { BagModule, BagModuleEventType } from "../bag/BagModule";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { ResourceBarComponent } from "../common/ResourceBarComponent";
import { RechargeModule, RechargeModuleEventType } from "../recharge/RechargeMoudle";
import { HangUpModule, HangUpModuleEventType } from "./HangUpModule";

/** The player's vouchers on the main screen, where goods can be paid with them. */
export class VoucherBar extends bind(SubView, {
  vouchers_btn: GameButton,
  vouchers_icon: GameSprite,
  vouchers_gp: GameButton,
  vouchers_bar: ResourceBarComponent,
}) {
  override addEvents(): void {
    const { vouchers_btn, vouchers_gp } = this.ui;
    vouchers_gp.node.active = false;
    this.onPress(vouchers_btn, () => (vouchers_gp.node.active = !vouchers_gp.node.active));
    this.onPress(vouchers_gp, () => (vouchers_gp.node.active = false));
    this.listen(RechargeModule.Ins, RechargeModuleEventType.RechargeActivityChanged, this.draw);
    this.listen(HangUpModule.Ins, HangUpModuleEventType.ChallengeInfoUpdate, this.draw);
    this.listen(BagModule.Ins, BagModuleEventType.Update, this.draw);
    this.draw();
  }

  private draw(): void {
    const { vouchers_btn, vouchers_icon, vouchers_gp, vouchers_bar } = this.ui;
    const isShown = RechargeModule.Ins.showRechargeVouchersBarUI();
    vouchers_btn.node.active = isShown;
    if (!isShown) {
      vouchers_gp.node.active = false;
      return;
    }
    const { vouchersCode } = RechargeModule.Ins;
    vouchers_icon.source = EntityDataLoader.Ins.getDataLoaderByTypeCode(Entity.EEntityTypeItem, vouchersCode)?.icon ?? "";
    vouchers_bar.setData({ data: [[Entity.EEntityTypeItem, vouchersCode, true]] });
  }
}
