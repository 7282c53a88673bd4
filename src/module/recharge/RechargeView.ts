import { commonProgressBar } from "@/component/ui/commonProgressBar";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { PerformType } from "@/core/constant/ClientEnum";
import { NodeRecordEventType } from "@/core/nodeRecord/NodeRecordEventType";
import { NodeRecordMgr } from "@/core/nodeRecord/NodeRecordMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { ZoneType } from "@/core/utils/ZoneConfig";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { PlayerModule } from "../player/PlayerModule";
import { PlayerModuleEventType } from "../player/PlayerModuleEventType";
import type { RechargeItemData } from "./RechargeItem";
import { RechargeMgr } from "./RechargeMgr";
import { RechargeModule, RechargeModuleEventType } from "./RechargeMoudle";
import { vipExp, vipLevel } from "./vipLevels";

/** Diamonds for money, and how far the next VIP level is. */
@RefClass
export class RechargeView extends bind(BasePanel, {
  gp_1: Node,
  btn_oppr: GameButton,
  lb_vipitem_current: GameLabel,
  pb_vipExp: commonProgressBar,
  lb_1: GameLabel,
  tax_rate_lb: GameLabel,
  scl_recharge: ScrollerListComponent,
}) {
  override skinName = "recharge/prefabs/rechargeView";

  override initRunData(): void {
    RechargeMgr.Ins.getGoodList();
    NodeRecordMgr.Ins.dispatchEvent(NodeRecordEventType.ClickStore);
  }

  override addEvents(): void {
    this.listen(this.ui.btn_oppr, BtnEventType.OnTouchTap, this._onopt);
    this.listen(RechargeModule.Ins, RechargeModuleEventType.GoodListUpdated, this.updateRecharge);
    this.listen(PlayerModule.Ins, PlayerModuleEventType.VipExpUpdate, this.updateBaseInfo);
  }

  override updateView(): void {
    const { gp_1, tax_rate_lb } = this.ui;
    gp_1.active = !SDKMgr.Ins.getPerformConfig(PerformType.isSh, false);
    tax_rate_lb.node.active = ZoneUtils.Ins.area === ZoneType.KR;
    this.updateBaseInfo();
    this.updateRecharge();
  }

  updateBaseInfo(): void {
    const { lb_vipitem_current, pb_vipExp, lb_1 } = this.ui;
    const { exp, next } = vipExp();
    lb_vipitem_current.string = `VIP ${vipLevel()}`;
    pb_vipExp.init(exp, next?.exp ?? exp);
    lb_1.string = next ? i18n`再获得${next.exp - exp}特权经验即可升到VIP${next.level}` : i18n("已达到最高特权等级");
  }

  /** What has been bought before changes where it stands. */
  updateRecharge(): void {
    const { scl_recharge } = this.ui;
    const cells = RechargeModule.Ins.goodList.map((info, index): RechargeItemData => ({ info, index }));
    if (scl_recharge.dataProvider.length) scl_recharge.replaceAll(cells);
    else scl_recharge.dataProvider = cells;
  }

  private _onopt(): void {
    this.close();
    RechargeMgr.Ins.openVipView();
  }
}
