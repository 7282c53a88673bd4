import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EndlessTowerProxy } from "@/proxy/proxy/EndlessTowerProxy";
import { EndlessTowerEventType, EndlessTowerModule } from "./EndlessTowerModule";

/** The daily reward, for the floor reached by midnight. Without one to claim, shows tomorrow's. */
@RefClass
export class EndlessTowerDayRewView extends bind(BasePanel, { rewardList: ListView, btn_confirm: CommonButtonComponent }) {
  override skinName = "endlessTower/prefab/endlessTowerDayRewView";

  override addEvents(): void {
    this.onPress(this.ui.btn_confirm, this.claim);
    this.listen(EndlessTowerModule.Ins, EndlessTowerEventType.updateAchievement, this.updateView);
  }

  override updateView(): void {
    const { challengeInfo, level, getDayRewByLevel } = EndlessTowerModule.Ins;
    const { dailyReward } = challengeInfo ?? {};
    const canClaim = !!dailyReward?.level && !dailyReward.reward;
    const rewards = dailyReward && getDayRewByLevel(canClaim ? dailyReward.level! : level);
    this.ui.rewardList.dataProvider = GeneralConfig.convertRewardList(rewards);
    this.ui.btn_confirm.string = i18n(canClaim ? "领取" : "明日可领取");
    this.ui.btn_confirm.color = canClaim ? BTN_COLOR.GREEN : BTN_COLOR.GRAY;
  }

  private claim(): void {
    const { dailyReward } = EndlessTowerModule.Ins.challengeInfo ?? {};
    if (!dailyReward) return;
    if (!this.ui.rewardList.dataProvider.length) return PopMgr.Ins.show(i18n("暂无可领取奖励"));
    if (!dailyReward.level) return PopMgr.Ins.show(i18n("明日可领取"));
    if (dailyReward.reward) return PopMgr.Ins.show(i18n("今日已领取,请每日再来"));
    EndlessTowerProxy.Ins.EndlessTowerDailyRewardRequest();
    this.close();
  }
}
