import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { UIUtils } from "@/core/utils/UIUtils";
import { BaseView } from "@/core/view/BaseView";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { isClaimable, type RowOf } from "@/rules/activity";
import type { community } from "@/rules/activity/community";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { ActivityModule, ActivityModuleEventType } from "../activity/ActivityModule";
import { CommonModule } from "../common/CommonModule";
import { CommunityWelfareModule } from "./CommunityWelfareModule";

/** The reward for a number of days. */
@RefClass
export class CommunityWelfareGameSignItem extends bind(BaseComponent<RowOf<typeof community>>, {
  dayTips: GameLabel, vo: BaseItem, getImg: Node, effect: Node,
}) {
  override setData(row: RowOf<typeof community>): void {
    super.setData(row);
    const { dayTips, vo, getImg, effect } = this.ui;
    dayTips.string = i18n`第${row.max!}天`;
    vo.data = GeneralConfig.entityOf(row.rewards![0]!);
    getImg.active = row.status === Status.RECEIVED;
    effect.active = isClaimable(row);
    UIUtils.setBlack(vo.node, getImg.active, 0.6);
  }
}

/** Rewards for visiting the forum on several days. */
@RefClass
export class CommunityWelfareGameSign extends bind(BaseView, {
  lb_signCount: GameLabel, signList: ListView, btn_go: CommonButtonComponent,
}) {
  override skinName = "communityWelfare/prefabs/CommunityWelfareGameSign";

  override addEvents(): void {
    this.listen(ActivityModule.Ins, ActivityModuleEventType.DATA_UPDATE, (_event, [code]) => {
      if (code === Act.GameCommunityTask) this.updateView();
    });
    this.onPress(this.ui.btn_go, this._onBtnGoTap);
  }

  private get days(): readonly RowOf<typeof community>[] {
    return CommunityWelfareModule.Ins.rows.filter(({ when }) => when === When.ActivityGameCommunitySignIn);
  }

  override updateView(): void {
    const { lb_signCount, signList, btn_go } = this.ui;
    const { days } = this;
    lb_signCount.string = i18n`当前累计签到${days[0]?.key ?? 0}天`;
    signList.dataProvider = [...days];
    const canClaim = days.some(isClaimable);
    btn_go.string = canClaim ? i18n("立即签到") : i18n("前往论坛");
    btn_go.color = canClaim ? BTN_COLOR.GREEN : BTN_COLOR.YELLOW;
  }

  /** Claims a finished day, or opens the forum. Both report a visit. */
  private _onBtnGoTap(): void {
    const { days } = this;
    if (!days.length) return;
    const day = days.find(isClaimable);
    if (day) ActivityModule.Ins.getCommonReward({ code: Act.GameCommunityTask, jsonArgs: JSON.stringify({ code: day.id }) });
    else CommonModule.Ins.goToCommunityWeb();
    ActivityModule.Ins.updateGameClubData([[When.ActivityGameCommunitySignIn, 1]]);
  }
}
