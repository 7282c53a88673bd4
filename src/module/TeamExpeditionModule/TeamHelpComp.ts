import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { UIMgr } from "@/core/manager/UIMgr";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { Listening } from "@/extension/eventListener/Listener";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { TeamExpeditionInfo_TeamExpedition_S2C } from "@/proxy/proto/TeamExpeditionProto";
import { askFirst } from "../common/CommonTipsDialog";
import { openScreen } from "../common/openScreen";
import { NoticeMgr } from "../notice/NoticeMgr";
import { CreatorTeamView } from "./CreatorTeamView";
import { TeamExpeditionModule, TeamExpeditionModuleEventType as Event, TeamPlayerState } from "./TeamExpeditionModule";
import { type TeamHall, TeamHallMainView } from "./TeamHallMainView";

export enum TeamHelpCompEvent {
  /** The player's team has changed, and the block with it. */
  updateInfo = 0,
}

const DOT = { x: 96, y: 28 };

/** Buttons on an event's page to create, find or leave a team, and to answer applications. */
@RefClass
export class TeamHelpComp extends bind(Listening(BaseComponent<TeamHall>), {
  unTeamNode: Node, haveTeamNode: Node, creatorTeamBtn: CommonButtonComponent, oepnTeamHallBtn: CommonButtonComponent,
  quitTeamBtn: CommonButtonComponent, teamInfoBtn: CommonButtonComponent,
}) {
  override onEnable(): void {
    const { creatorTeamBtn, oepnTeamHallBtn, quitTeamBtn, teamInfoBtn } = this.ui;
    const teams = TeamExpeditionModule.Ins;
    this.onPress(creatorTeamBtn, () => openScreen(CreatorTeamView, this.data.teamType));
    for (const button of [oepnTeamHallBtn, teamInfoBtn]) {
      this.onPress(button, () => openScreen(TeamHallMainView, { ...this.data, captainArgs: true }));
    }
    this.onPress(quitTeamBtn, () => {
      const isDue = (): boolean => this.getSelfState() !== TeamPlayerState.unTeam;
      askFirst({ commonTips: i18n("是否离开当前队伍"), isDue }, () => void teams.quitTeamRequest(this.data));
    });
    this.listen(teams, [Event.CreateTeam, Event.UdpateTeamInfo], (_event, [type]) => {
      if (type === this.data?.teamType) this._updateAllView();
    });
    this.listen(teams, [Event.RefreshApplyList, Event.UnTeamInviteList, Event.UpdateTeamHelpRed], (_event, [type]) => {
      if (type === this.data?.teamType) this.updateViewRed();
    });
  }

  init(data: TeamHall): void {
    this.data = data;
  }

  override setData(data: TeamHall): void {
    super.setData(data);
    this.updateView();
  }

  getSelfState(): TeamPlayerState {
    return TeamExpeditionModule.Ins.getSelfState(this.data.teamType);
  }

  getTeamInfo(): Partial<TeamExpeditionInfo_TeamExpedition_S2C> | undefined {
    return TeamExpeditionModule.Ins.getTeamInfo(this.data.teamType);
  }

  private updateView(): void {
    const { unTeamNode, haveTeamNode, teamInfoBtn } = this.ui;
    const state = this.getSelfState();
    unTeamNode.active = state === TeamPlayerState.unTeam;
    haveTeamNode.active = !unTeamNode.active;
    teamInfoBtn.node.active = state === TeamPlayerState.captain;
    this.updateViewRed();
  }

  private updateViewRed(): void {
    const { teamType } = this.data;
    const { oepnTeamHallBtn, teamInfoBtn } = this.ui;
    const teams = TeamExpeditionModule.Ins;
    const state = this.getSelfState();
    const isInvited = state === TeamPlayerState.unTeam && teams.invitationsOf(teamType).length > 0;
    const hasApplications = state === TeamPlayerState.captain && teams.checkCaptainAppListHas(teamType);
    NoticeMgr.Ins.setNoticeImg(oepnTeamHallBtn.node, isInvited, DOT);
    NoticeMgr.Ins.setNoticeImg(teamInfoBtn.node, hasApplications, DOT);
  }

  /** Closes the hall, since its content depends on the team. */
  private _updateAllView(): void {
    UIMgr.Ins.close(TeamHallMainView);
    this.updateView();
    this.dispatchEvent(TeamHelpCompEvent.updateInfo);
  }
}
