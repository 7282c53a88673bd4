import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { AgentConfig } from "@/core/agent/AgentConfig";
import { PerformType } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { UIUtils } from "@/core/utils/UIUtils";
import { ZoneType } from "@/core/utils/ZoneConfig";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { Node } from "@/engine/Node";
import { stopTweens } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameRichText } from "@/extension/game/GameRichText";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { letterGift } from "@/rules/activity/letterGift";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { HangUpModule } from "../../hangup/HangUpModule";
import { activity } from "../ActivityConfig";
import { ActivityModule } from "../ActivityModule";
import { ActivityBaseView } from "../base/ActivityBaseView";

/** Leads to the payment website, which adds vouchers. A weekly gift comes by mail. */
@RefClass
export class ActView408 extends bind(ActivityBaseView<typeof letterGift>, {
  lb_top: GameRichText, lb_middle: GameRichText, lb_bottom: GameRichText, bubble: Node, buyBtn: CommonButtonComponent,
}) {
  override addEvents(): void {
    super.addEvents();
    const { lb_top, lb_middle, lb_bottom, bubble, buyBtn } = this.ui;
    const { area } = ZoneUtils.Ins;
    lb_top.string = i18n("<outline color=#2c2452 width=4>领取<color=#ffd65c>“狗神”</c>福利</outline>");
    lb_middle.string = i18n("<outline color=#2c2452 width=4><color=#ffd65c>狗狗代金券!</c>更多<size=44>福利</size>汇聚!</outline>");
    lb_bottom.string =
      area === ZoneType.SEA
        ? i18n("<outline color=#2c2452 width=4>使用官网充值,<color=#ffd65c>额外赠送代金劵!</c></outline>")
        : i18n("<outline color=#2c2452 width=4>使用官网充值,<color=#ffd65c>额外赠送点券!</c></outline>");
    UIUtils.wag(bubble, area === ZoneType.KR);
    this.undo(() => stopTweens(bubble));
    this.onPress(buyBtn, this._onClickBtnHandler);
  }

  _onClickBtnHandler(): void {
    if (this.rows[0]!.status === Status.AVAILABLE) {
      this.operate({}, (reward) => {
        reward.show();
        PopMgr.Ins.show(i18n("您已领取该份奖励，请查看信件"));
      });
    }
    ActivityModule.Ins.openThridRecharge();
  }
}

activity(letterGift)([Act.Vouchers2], {
  view: ActView408,
  noticeFunc: () => false,
  isOpen({ config }) {
    const { challengeInfo, sectionId } = HangUpModule.Ins;
    const isOn = !!SDKMgr.Ins.getPerformConfig<unknown>(PerformType.RechargeVouchersAct, 1);
    return isOn && !!AgentConfig.Ins.agent?.pages?.payment && !!challengeInfo && sectionId > config.t_const.sectionId;
  },
});
