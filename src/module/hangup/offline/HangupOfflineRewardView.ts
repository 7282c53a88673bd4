import { AdvButtonComponent, type Advertisement } from "@/component/ui/AdvButtonComponent";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { ADV_FUNTION_NAME } from "@/core/constant/ClientEnum";
import { TimerManager } from "@/core/manager/TimerManager";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { UIUtils } from "@/core/utils/UIUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { TOGGLE, Toggle } from "@/engine/components/Toggle";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { HangUpSystemProxy } from "@/proxy/proxy/HangUpSystemProxy";
import { IDLE_ADS } from "@/rules/idleAds";
import { HOUR } from "@/rules/serverZone";
import { ActivityModule, ActivityModuleEventType } from "../../activity/ActivityModule";
import { idleBonusTexts } from "../../activity/card/cards";
import { openScreen } from "../../common/openScreen";
import { RechargeModule, RechargeModuleEventType } from "../../recharge/RechargeMoudle";
import { HangUpModule, HangUpModuleEventType } from "../HangUpModule";
import { fillBowl, idleTime } from "../OfflineChest";
import { BowlNotice } from "./BowlNotice";
import { idleOffer } from "./HangupBuyOfflineTimeView";

/** Seconds between two requests for the bowl's content, which only the server knows. */
const REQUEST_SECONDS = 5;

/** The bowl's content, and ways to get more. */
@RefClass
export class HangupOfflineRewardView extends bind(BasePanel, {
  bowl: GameSpine,
  img_bowl: Node,
  ScrollView_reward: ListView,
  emptyTip: Node,
  lb_time: GameLabel,
  lb_limit: GameLabel,
  lb_cards: GameLabel,
  blueButton: CommonButtonComponent,
  btn_firendAdd: CommonButtonComponent,
  btn_buyTime: GameButton,
  adv: AdvButtonComponent,
  toggle_subscript: Toggle,
}) {
  override skinName = "hangup/prefabs/view/hangupOfflineRewardView";

  override addEvents(): void {
    const { blueButton, btn_firendAdd, btn_buyTime, toggle_subscript } = this.ui;
    this.listen(HangUpModule.Ins, HangUpModuleEventType.InfoUpdate, this.updateInfo);
    this.onPress(blueButton, () => HangUpSystemProxy.Ins.GetHangUpRewardsRequest());
    this.onPress(btn_firendAdd, () => openScreen("HangupOfflineAddFriendView"));
    this.onPress(btn_buyTime, () => openScreen("HangupBuyOfflineTimeView"));
    this.listen(RechargeModule.Ins, RechargeModuleEventType.GoodListUpdated, this.updateInfo);
    this.listen(ActivityModule.Ins, [ActivityModuleEventType.DATA_UPDATE, ActivityModuleEventType.INFO_UPDATE], this.updateTimeAdd);
    this.listen(toggle_subscript.node, TOGGLE, this._toggleCallBack);
    this.every(1, () => this.updateTime());
    HangUpSystemProxy.Ins.GetHangUpInfoRequest();
    this.every(REQUEST_SECONDS, () => HangUpSystemProxy.Ins.GetHangUpInfoRequest());
  }

  override updateView(): void {
    this.ui.toggle_subscript.isChecked = BowlNotice.Ins.isOn;
    this.updateInfo();
    this.updateTimeAdd();
  }

  updateInfo(): void {
    const { ScrollView_reward, emptyTip, blueButton, btn_buyTime, adv } = this.ui;
    const rewards = [...(HangUpModule.Ins.hangupInfo?.hangUpRewards ?? [])];
    ScrollView_reward.dataProvider = rewards;
    emptyTip.active = !rewards.length;
    blueButton.enabled = rewards.length > 0;
    UIUtils.setGrey(blueButton.node, !blueButton.enabled);
    btn_buyTime.node.active = !!idleOffer();
    this.updateTime();
    adv.node.active = SDKMgr.Ins.hasAds;
    if (adv.node.active) adv.data = this.ad;
  }

  updateTimeAdd(): void {
    UIUtils.showText(this.ui.lb_cards, idleBonusTexts().join("\n"));
  }

  private updateTime(): void {
    const { lb_time, lb_limit, bowl, img_bowl } = this.ui;
    const { seconds, isFull } = idleTime();
    fillBowl(bowl, img_bowl);
    lb_time.string = i18n("已累积产出：") + TimerManager.Ins.getFormatBySecond1(seconds);
    lb_time.node.color = isFull ? 0xff8d86 : 0xffffff;
    lb_limit.string = i18n`最多累积${(HangUpModule.Ins.hangupInfo?.hangUpLimit ?? 0) / HOUR}小时`;
  }

  private get ad(): Advertisement {
    const { hangUpADTimes = 0, hangUpADDt = 0 } = HangUpModule.Ins.hangupInfo ?? {};
    const { hours, times: limit, pause } = IDLE_ADS;
    const place = ADV_FUNTION_NAME.HangupReward;
    return { place, remaining: limit - hangUpADTimes, limit, nextDt: hangUpADDt + pause, tip: i18n`立即领取${hours}小时收益` };
  }

  private async _toggleCallBack(): Promise<void> {
    const { toggle_subscript } = this.ui;
    await BowlNotice.Ins.setOn(toggle_subscript.isChecked);
    if (toggle_subscript.isValid) toggle_subscript.isChecked = BowlNotice.Ins.isOn;
  }
}
