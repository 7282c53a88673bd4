import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { commonProgressBar } from "@/component/ui/commonProgressBar";
import { ListView } from "@/component/ui/list/ListView";
import { TimerComponent } from "@/component/ui/TimerComponent";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { TimerManager } from "@/core/manager/TimerManager";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { TeamType_TeamExpedition_Enum as Type } from "@/proxy/proto/TeamExpeditionProto";
import { idleSeconds, teamIdle } from "@/rules/activity/teams";
import { TeamBlock } from "../../TeamExpeditionModule/TeamBlock";
import { TeamExpeditionModule } from "../../TeamExpeditionModule/TeamExpeditionModule";
import { activity } from "../ActivityConfig";
import { ActivityBaseView } from "../base/ActivityBaseView";
import { hasTeamDot, nameCountdown, updateOnTeamChange } from "./teamEntry";

/** Seconds until the chest has its richest look. */
const RICHEST_LOOK_SECONDS = 7200;

/** A chest that fills while the team idles. Larger teams fill it faster. */
@RefClass
export class ActView372 extends bind(ActivityBaseView<typeof teamIdle>, {
  lb_time: TimerComponent, block: TeamBlock, teamHangupNum: GameLabel, btn_chest: GameButton, chest: GameSpine, img_icon_full: Node,
  ProgressBar: commonProgressBar, lb_elapsed: GameLabel, ScrollView_reward: ListView, btn_get: CommonButtonComponent,
}) {
  override skinName = "activity/prefabs/views/teamAct/372/ActView372";

  override addEvents(): void {
    super.addEvents();
    nameCountdown(this.ui.lb_time);
    for (const button of [this.ui.btn_chest, this.ui.btn_get]) this.onPress(button, this.claimReward);
    this.every(1, () => {
      if (this.data !== undefined) this.showTime();
    });
  }

  private claimReward(): void {
    if (this.elapsed < this.config.minSeconds) PopMgr.Ins.show(i18n("挂机时间太短，不可领取奖励"));
    else this.operate({});
  }

  private get elapsed(): number {
    return idleSeconds(this.data, TimerManager.Ins.getServerTime());
  }

  override draw(): void {
    const { block, teamHangupNum, ScrollView_reward } = this.ui;
    const { rewards, efficiency } = this.config;
    const memberCount = TeamExpeditionModule.Ins.getTeamInfo(Type.TeamHangUp)?.teamInfo?.team?.members?.length ?? 1;
    block.data = { teamType: Type.TeamHangUp };
    teamHangupNum.string = i18n`挂机效率：${efficiency[memberCount - 1] ?? 0}%`;
    ScrollView_reward.dataProvider = GeneralConfig.convertRewardList(rewards);
    this.showTime();
  }

  private showTime(): void {
    const { chest, img_icon_full, ProgressBar, lb_elapsed, btn_get } = this.ui;
    const { fullSeconds, minSeconds } = this.config;
    const elapsed = Math.min(this.elapsed, fullSeconds);
    const isFull = this.elapsed > fullSeconds;
    const isClaimable = elapsed >= minSeconds;
    const isRich = isFull || elapsed >= RICHEST_LOOK_SECONDS;
    const claimableLook = isRich ? "ui_paiweisaigjbx_4" : "ui_paiweisaigjbx_3";
    const look = isClaimable ? claimableLook : "ui_paiweisaigjbx_1";
    chest.source = `qualifying/ui/seaspine/${look}`;
    chest.repeat(look);
    img_icon_full.opacity = isFull ? 255 : 0;
    ProgressBar.init(elapsed, fullSeconds);
    lb_elapsed.string = TimerManager.Ins.getFormatBySecond1(elapsed);
    btn_get.color = isClaimable ? BTN_COLOR.GREEN : BTN_COLOR.GRAY;
  }
}

const CODES = [Act.TeamHangUp];

activity(teamIdle)(CODES, {
  view: ActView372,
  noticeFunc: ({ config: { fullSeconds }, data, now }) => idleSeconds(data, now) > fullSeconds || hasTeamDot(Type.TeamHangUp),
  onEnterGame: () => updateOnTeamChange(Type.TeamHangUp, CODES),
});
