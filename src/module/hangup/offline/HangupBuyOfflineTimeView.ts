import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { TimerComponent } from "@/component/ui/TimerComponent";
import { TimerManager } from "@/core/manager/TimerManager";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { HangUpSystemProxy } from "@/proxy/proxy/HangUpSystemProxy";
import { IDLE_OFFER } from "@/rules/idleAds";
import { HOUR } from "@/rules/serverZone";
import { priceOf } from "../../recharge/RechargeItem";
import { RechargeMgr } from "../../recharge/RechargeMgr";
import { type RechargeGoods, RechargeModule, RechargeModuleEventType } from "../../recharge/RechargeMoudle";
import { HangUpModule, HangUpModuleEventType } from "../HangUpModule";

/** Returns the offer; undefined once the player has bought it. */
export function idleOffer(): RechargeGoods | undefined {
  const goods = RechargeModule.Ins.getGoodInfo(IDLE_OFFER.goods);
  return goods?.buy_num ? undefined : goods;
}

/** Sells a permanent extension of the time limit for idle earnings. */
@RefClass
export class HangupBuyOfflineTimeView extends bind(BasePanel, {
  lb_before: GameLabel,
  lb_after: GameLabel,
  lb_left: TimerComponent,
  btn_buyTime: CommonButtonComponent,
}) {
  override skinName = "hangup/prefabs/view/hangupBuyOfflineTimeView";

  override addEvents(): void {
    this.onPress(this.ui.btn_buyTime, this.buy);
    this.listen(HangUpModule.Ins, HangUpModuleEventType.InfoUpdate, this.updateView);
    this.listen(RechargeModule.Ins, RechargeModuleEventType.GoodListUpdated, this.onGoods);
  }

  override updateView(): void {
    const { lb_before, lb_after, lb_left, btn_buyTime } = this.ui;
    const { hangUpLimit = 0, hangUpLGDt = 0 } = HangUpModule.Ins.hangupInfo ?? {};
    const hours = hangUpLimit / HOUR;
    const goods = idleOffer();
    lb_before.string = i18n`${hours}小时`;
    lb_after.string = i18n`${hours + IDLE_OFFER.hours}小时`;
    lb_left.setLeftTime(Math.max(hangUpLGDt + hangUpLimit - TimerManager.Ins.getServerTime(), 0));
    if (goods) btn_buyTime.string = priceOf(goods);
  }

  private buy(): void {
    const goods = idleOffer();
    if (goods) RechargeMgr.Ins.purchase(goods);
  }

  /** Shows the price of the new list, or closes the panel once the offer has been bought. */
  private onGoods(): void {
    if (idleOffer()) return this.updateView();
    HangUpSystemProxy.Ins.GetHangUpInfoRequest();
    this.close();
  }
}
