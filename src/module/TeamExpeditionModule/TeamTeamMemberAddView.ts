import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { ListView } from "@/component/ui/list/ListView";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { BaseView } from "@/core/view/BaseView";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { BaseInfo_GameDef_S2C as BaseInfo } from "@/proxy/proto/GameDefProto";
import { type TeamInfo_TeamExpedition_S2C as TeamInfo, TeamType_TeamExpedition_Enum as Type } from "@/proxy/proto/TeamExpeditionProto";
import { memberCap } from "@/rules/team";
import { PlayerHeadDataComponent } from "../player/PlayerHeadDataComponent";
import { PlayerModule } from "../player/PlayerModule";
import { TeamExpeditionModule, TeamExpeditionModuleEventType as Event } from "./TeamExpeditionModule";

export enum TeamTeamMemberAddViewType {
  applyTeam = 1,
  ReceiveInvitation = 2,
}

interface Row {
  teamName: string;
  teamId: number;
  /** The stage that members need. */
  stage: number;
  viewType: TeamTeamMemberAddViewType;
  teamType: Type;
  members: readonly BaseInfo[];
  fightNum: number;
}

/** A member's head, or a free place. */
@RefClass
export class TeamTeamMemberAddTeamMemberComp extends bind(BaseComponent<{ PlayerHeadInfo?: BaseInfo }>, {
  playerInfo: PlayerHeadDataComponent, emptyNode: Node,
}) {
  override setData({ PlayerHeadInfo }: { PlayerHeadInfo?: BaseInfo }): void {
    const { playerInfo, emptyNode } = this.ui;
    playerInfo.node.active = !!PlayerHeadInfo;
    emptyNode.opacity = PlayerHeadInfo ? 0 : 255;
    if (PlayerHeadInfo) playerInfo.setData({ baseInfo: PlayerHeadInfo });
  }
}

/** A team that the player could join. */
@RefClass
export class TeamTeamMemberAddListItemComp extends bind(ListItemRenderComponent<Row>, {
  teamNameLb: GameLabel, fightLb: GameLabel, LimitLb: GameLabel, btnNode: Node, addBtn: CommonButtonComponent, ignoreBtn: GameButton,
  teamList: ListView,
}) {
  override onEnable(): void {
    super.onEnable();
    this.onPress(this.ui.addBtn, this._addTeamFun);
    this.onPress(this.ui.ignoreBtn, () => TeamExpeditionModule.Ins.memberRejectTeamRequest(this.data.teamType, this.data.teamId));
  }

  override setData(row: Row): void {
    super.setData(row);
    const { teamNameLb, fightLb, LimitLb, btnNode, ignoreBtn, teamList } = this.ui;
    const { teamName, stage, viewType, members, teamType, fightNum } = row;
    teamNameLb.string = teamName;
    fightLb.string = i18n("队伍战力:") + NumberFormatUtils.formatNumStyle1(fightNum);
    LimitLb.string = i18n("关卡限制：") + (stage || i18n("无"));
    const isMe = ({ playerId }: BaseInfo): boolean => playerId === PlayerModule.Ins.playerId;
    const heads = [...members].sort((a, b) => Number(isMe(b)) - Number(isMe(a)));
    teamList.dataProvider = Array.from({ length: memberCap(teamType) }, (_, i) => ({ PlayerHeadInfo: heads[i] }));
    const isInvited = viewType === TeamTeamMemberAddViewType.ReceiveInvitation;
    ignoreBtn.node.active = isInvited;
    // Makes room for two buttons beside five heads.
    teamList.node.scale = btnNode.scale = isInvited ? 0.9 : 1;
    this.showButton();
  }

  private get hasApplied(): boolean {
    const { viewType, teamType, teamId } = this.data;
    return viewType === TeamTeamMemberAddViewType.applyTeam && TeamExpeditionModule.Ins.checkTeamHadApply(teamType, teamId);
  }

  /** Uses the row's current team: a reply may arrive after the row has changed. */
  private showButton(): void {
    const { addBtn } = this.ui;
    const isInvited = this.data.viewType === TeamTeamMemberAddViewType.ReceiveInvitation;
    if (isInvited) addBtn.string = i18n("同意");
    else addBtn.string = this.hasApplied ? i18n("已申请") : i18n("申请");
    addBtn.color = this.hasApplied ? BTN_COLOR.GRAY : BTN_COLOR.YELLOW;
  }

  private _addTeamFun(): void {
    const { viewType, teamType, teamId } = this.data;
    const onApplied = (): void => {
      if (this.node.isValid) this.showButton();
    };
    if (viewType === TeamTeamMemberAddViewType.ReceiveInvitation) TeamExpeditionModule.Ins.memberAgreeTeamRequest(teamType, teamId);
    else if (this.hasApplied) PopMgr.Ins.show(i18n("已申请"));
    else TeamExpeditionModule.Ins.applyTeamRequest(teamId, teamType, onApplied);
  }
}

/** Teams to join: those that are open, or those that invite the player. */
@RefClass
export class TeamTeamMemberAddView extends bind(BaseView, { list: ScrollerListComponent, lb_empty: GameLabel }) {
  static override readonly demo = { teamType: Type.TeamBoss, unTeamViewType: TeamTeamMemberAddViewType.applyTeam };
  override skinName = "TeamExpedition/prefabs/Team_TeamMember_AddView";
  private teamType!: Type;
  private viewType!: TeamTeamMemberAddViewType;

  override initRunData({ teamType, unTeamViewType }: { teamType: Type; unTeamViewType: TeamTeamMemberAddViewType }): void {
    this.teamType = teamType;
    this.viewType = unTeamViewType;
    const isInvited = unTeamViewType === TeamTeamMemberAddViewType.ReceiveInvitation;
    this.ui.lb_empty.string = isInvited ? i18n("还没有队伍邀请你") : i18n("没有可以加入的队伍，不如自己创建一支");
    this.updateList(isInvited ? TeamExpeditionModule.Ins.invitationsOf(teamType) : []);
    if (!isInvited) TeamExpeditionModule.Ins.getTeamListRequest(teamType);
  }

  override addEvents(): void {
    const module = TeamExpeditionModule.Ins;
    this.listen(module, Event.GetTeamHallList, (_event, [teams]) => {
      if (this.viewType === TeamTeamMemberAddViewType.applyTeam) this.updateList(teams);
    });
    this.listen(module, Event.UnTeamInviteList, (_event, [type]) => {
      const showsInvitations = this.viewType === TeamTeamMemberAddViewType.ReceiveInvitation;
      if (showsInvitations && type === this.teamType) this.updateList(module.invitationsOf(type));
    });
    this.listen(module, Event.UdpateUnTeamApplyList, (_event, [type]) => {
      if (type === this.teamType && this.viewType === TeamTeamMemberAddViewType.applyTeam) module.getTeamListRequest(type);
    });
    this.onLateReply(() => this.ui.list.replaceAll(this.ui.list.dataProvider));
  }

  /** Teams with the most members first. */
  private updateList(teams: readonly TeamInfo[]): void {
    const { teamType, viewType } = this;
    const rows = teams.map(({ team = {} }): Row => {
      const members = Array.from(team.members ?? [], ({ baseInfo = {} }) => baseInfo);
      const fightNum = members.reduce((sum, { fightCap = 0 }) => sum + fightCap, 0);
      return { teamName: team.name ?? "", teamId: team.id ?? 0, stage: team.hangUpSectionId ?? 0, viewType, teamType, members, fightNum };
    });
    this.ui.list.replaceAll(rows.sort((a, b) => b.members.length - a.members.length || b.fightNum - a.fightNum));
  }
}
