import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { type TabPage, tabPages } from "@/component/ui/tabPages";
import { BasePanel } from "@/core/view/BasePanel";
import { ViewStackComponent } from "@/core/view/compoment/ViewStackComponent";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { TeamType_TeamExpedition_Enum as Type } from "@/proxy/proto/TeamExpeditionProto";
import { TeamCaptainApplyView } from "./TeamCaptainApplyView";
import { TeamCaptainInviteView, viewTypeinvite } from "./TeamCaptainInviteView";
import { teamDot, TeamExpeditionModule, TeamPlayerState } from "./TeamExpeditionModule";
import { TeamTeamMemberAddView, TeamTeamMemberAddViewType } from "./TeamTeamMemberAddView";

export interface TeamHall {
  teamType: Type;
  /** Shows a captain the applications, instead of players to invite. */
  captainArgs?: boolean;
  /** Title for players who look for a team against the boss. */
  TeamChallengeTitleStr?: string;
}

const TITLES: Readonly<Record<Type, string>> = {
  [Type.TeamBoss]: "组队挑战大厅", [Type.TeamHangUp]: "组队挂机大厅", [Type.TeamRecharge]: "组队达标大厅",
};

/** Where players find a team, and members for their own. */
@RefClass
export class TeamHallMainView extends bind(BasePanel, {
  lb_title: GameLabel, bottomTabbar: TabBarComponent, gp_content: ViewStackComponent,
}) {
  static override readonly demo: TeamHall = { teamType: Type.TeamBoss };
  override skinName = "TeamExpedition/prefabs/TeamHallMainView";

  override initRunData({ teamType, captainArgs, TeamChallengeTitleStr }: TeamHall): void {
    const { lb_title, bottomTabbar, gp_content } = this.ui;
    const state = TeamExpeditionModule.Ins.getSelfState(teamType);
    const showsApplications = !!captainArgs && state === TeamPlayerState.captain;
    const hallTitle = (teamType === Type.TeamBoss && TeamChallengeTitleStr) || i18n(TITLES[teamType]);
    if (showsApplications) lb_title.string = i18n("申请列表");
    else lb_title.string = state === TeamPlayerState.unTeam ? hallTitle : i18n("添加队友");
    bottomTabbar.node.active = !showsApplications;
    const pages = showsApplications ? [{ view: TeamCaptainApplyView, data: teamType }] : pagesFor(state, teamType);
    tabPages(bottomTabbar, gp_content, pages);
  }
}

function pagesFor(state: TeamPlayerState, teamType: Type): TabPage[] {
  const { friend, union } = viewTypeinvite;
  const { applyTeam, ReceiveInvitation } = TeamTeamMemberAddViewType;
  if (state !== TeamPlayerState.unTeam) {
    return [
      { text: i18n("好友"), view: TeamCaptainInviteView, data: { teamType, viewType_invite: friend } },
      { text: i18n("联盟"), view: TeamCaptainInviteView, data: { teamType, viewType_invite: union } },
    ];
  }
  return [
    { text: i18n("推荐队伍"), view: TeamTeamMemberAddView, data: { teamType, unTeamViewType: applyTeam } },
    { text: i18n("收到邀请"), view: TeamTeamMemberAddView, data: { teamType, unTeamViewType: ReceiveInvitation }, notice: teamDot(teamType) },
  ];
}
