import { ListView } from "@/component/ui/list/ListView";
import { TimerComponent } from "@/component/ui/TimerComponent";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { Node } from "@/engine/Node";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import type { TeamMember_GameDef_S2C as Member } from "@/proxy/proto/GameDefProto";
import { TeamType_TeamExpedition_Enum as Type } from "@/proxy/proto/TeamExpeditionProto";
import { scores } from "@/rules/activity/scores";
import { type Mark, teamScore } from "@/rules/activity/teams";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { openScreen } from "../../common/openScreen";
import { PlayerModule } from "../../player/PlayerModule";
import { TeamBlock } from "../../TeamExpeditionModule/TeamBlock";
import { TeamExpeditionModule } from "../../TeamExpeditionModule/TeamExpeditionModule";
import { activity } from "../ActivityConfig";
import { ActivityModule } from "../ActivityModule";
import { ActivityBaseView } from "../base/ActivityBaseView";
import { RewardStrip } from "../RewardStrip";
import { hasTeamDot, nameCountdown, updateOnTeamChange } from "./teamEntry";

interface Step {
  mark: Mark;
  allnum: number;
}

/** Rewards for a score, and whether the team has reached it. */
@RefClass
export class ActView371RewardItemComp extends bind(BaseComponent<Step>, { rankLb: GameLabel, rewList: ListView, imgWancheng: Node }) {
  override setData(step: Step): void {
    super.setData(step);
    const { score, rewards } = step.mark;
    this.ui.rankLb.string = i18n`${score}分`;
    this.ui.rewList.dataProvider = GeneralConfig.convertRewardList(rewards);
    this.ui.imgWancheng.active = step.allnum >= score;
  }
}

@RefClass
export class ActView371RewardView extends bind(BasePanel, { list: ListView }) {
  static override readonly demo = (): Step[] => [{ mark: { id: 1, score: 100, rewards: [[1, 1, 50]], look: ["", ""] }, allnum: 120 }];
  override skinName = "activity/prefabs/views/teamAct/371/ActView371RewardView";

  override updateView(steps: Step[]): void {
    this.ui.list.dataProvider = steps;
  }
}

/** The members' total score opens chests, which arrive by mail. */
@RefClass
export class ActView371 extends bind(ActivityBaseView<typeof teamScore>, {
  lb_time: TimerComponent, block: TeamBlock, strip: RewardStrip, lb_total: GameLabel, btn_rewards: GameButton,
}) {
  override skinName = "activity/prefabs/views/teamAct/371/ActView371";
  private allNum = 0;

  override addEvents(): void {
    super.addEvents();
    nameCountdown(this.ui.lb_time);
    this.onPress(this.ui.btn_rewards, () => {
      openScreen(ActView371RewardView, this.config.map((mark): Step => ({ mark, allnum: this.allNum })));
    });
  }

  /** Takes the player's own score from the activity, which knows it first. */
  private scoreOf({ baseInfo, key = 0 }: Member): number {
    return baseInfo?.playerId === PlayerModule.Ins.playerId ? ActivityModule.Ins.dataOf(Act.PersonalRecharge, scores).score : key;
  }

  override draw(): void {
    const { block, strip, lb_total } = this.ui;
    const members = [...(TeamExpeditionModule.Ins.getTeamInfo(Type.TeamRecharge)?.teamInfo?.team?.members ?? [])];
    this.allNum = members.reduce((sum, member) => sum + this.scoreOf(member), 0);
    block.data = { teamType: Type.TeamRecharge, memberText: (member) => i18n`积分：${member ? this.scoreOf(member) : 0}` };
    lb_total.string = i18n`队伍总积分：${this.allNum}`;
    const rows = this.config.map(({ id, score: max, rewards }) => ({ id, max, rewards, status: Status.UNAVAILABLE }));
    strip.show(this, rows, this.allNum, this.config.map(({ look }) => look));
  }
}

const CODES = [Act.TeamRecharge];
activity(teamScore)(CODES, {
  view: ActView371,
  noticeFunc: () => hasTeamDot(Type.TeamRecharge),
  onEnterGame: () => updateOnTeamChange(Type.TeamRecharge, CODES),
});
