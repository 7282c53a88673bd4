import { Answers } from "@/core/manager/Answers";
import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { TimerManager } from "@/core/manager/TimerManager";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { ins } from "@/extension/basecore/state";
import type { Carries } from "@/extension/eventListener/Listener";
import { i18n } from "@/extension/language/i18n";
import type { SentRequest } from "@/extension/socket/SentRequest";
import type { Fill } from "@/extension/socket/fields";
import type { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import {
  type ApplyRecord_TeamExpedition_S2C as Application, type ApplyRecords_TeamExpedition_S2C as OwnApplications,
  type CreateTeam_TeamExpedition_C2S, type GetTeamExpeditionInfoR_TeamExpedition_S2C as AllInfo,
  type TeamExpeditionInfo_TeamExpedition_S2C as Info, type TeamInfo_TeamExpedition_S2C as TeamInfo, TeamType_TeamExpedition_Enum as Type,
} from "@/proxy/proto/TeamExpeditionProto";
import { TeamExpeditionProxy } from "@/proxy/proxy/TeamExpeditionProxy";
import { APPLICATION_SECONDS, memberCap, TEAM_TYPES } from "@/rules/team";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { PlayerModule } from "../player/PlayerModule";
import { TeamBattles } from "./TeamBattles";
import { TeamExpeditionModuleEventType as Event } from "./TeamExpeditionModuleEventType";

export { TeamExpeditionModuleEventType } from "./TeamExpeditionModuleEventType";

/** The player's role in the team of a type. */
export enum TeamPlayerState {
  captain = 1,
  TeamMember = 2,
  unTeam = 3,
}

/** Seconds for which a list of possible guests is used again. */
const GUESTS_SECONDS = 120;
/** Seconds until the same player can be invited again. */
const INVITATION_SECONDS = 60;
const DOTS: Readonly<Record<Type, readonly number[]>> = {
  [Type.TeamBoss]: [NoticeType.TeamBoss, NoticeType.TeamBossReward],
  [Type.TeamHangUp]: [NoticeType.TeamHangUp],
  [Type.TeamRecharge]: [NoticeType.TeamReachStandard],
};
/** The red dot of a team type. */
export const teamDot = (type: Type): number => DOTS[type][0]!;

const now = (): number => TimerManager.Ins.getServerTime();
const idOf = ({ team }: TeamInfo): number | undefined => team?.id;
/** Returns the type that a record is about, or undefined if it says nothing about a team, or is of a type newer than the client. */
const typeOf = ({ teamType, teamInfo }: Info): Type | undefined =>
  teamInfo && TEAM_TYPES.find((type) => type === (teamType || teamInfo.teamType));
/** Returns a text of everything that others see of a team, to detect changes. */
const publicState = ({ teamInfo, sectionId, targeted }: Partial<Info> = {}): string => {
  const { id, leader, members } = teamInfo?.team ?? {};
  const memberScores = Array.from(members ?? [], ({ baseInfo, key }) => [baseInfo?.playerId, key]);
  return JSON.stringify([id, leader, memberScores, sectionId, [...(targeted ?? [])]]);
};

/** Events that carry the type of the team. */
type TeamEvent = Exclude<Event, Event.GetTeamHallList | Event.BATTLE_START | Event.BATTLE_END>;

/** The player's teams for events. */
@MVCRegister
export class TeamExpeditionModule extends BaseModule {
  static get Ins(): TeamExpeditionModule {
    return ins(TeamExpeditionModule);
  }

  declare readonly events: Carries<Event, {
    [Event.GetTeamHallList]: [teams: TeamInfo[]];
    [Event.BATTLE_START]: [type: BattleType];
    [Event.BATTLE_END]: [type: BattleType];
  } & { [E in TeamEvent]: [type: Type] }>;

  override readonly isDaily = true;
  private readonly battles = new TeamBattles();

  override onEnterGame(): void {
    for (const type of TEAM_TYPES) NoticeMgr.Ins.registerCB(teamDot(type), () => this.getTeamHaveRedByType(type));
    this.battles.register();
  }

  override askData(): void {
    TeamExpeditionProxy.Ins.GetTeamExpeditionInfoRequest({ teamType: 0 });
  }

  /** Applies the server's data of all team types. Missing invitations and applications have ended. */
  updateAllTeamInfo({ infos, beInviteTeams, applyRecords }: AllInfo): void {
    for (const info of infos ?? []) this.updateTeam(info);
    const invitations = [...(beInviteTeams ?? [])];
    for (const type of TEAM_TYPES) this.setInvitations(type, invitations.filter(({ teamType }) => teamType === type));
    const ownApplications = new Map(Array.from(applyRecords ?? [], ({ teamType, list }) => [teamType, list]));
    for (const type of TEAM_TYPES) this.unTeam_ApplyDiction.set(type, new Map(ownApplications.get(type) ?? []));
  }

  private notify(event: TeamEvent, type: Type): void {
    this.dispatchEvent(event, type);
    for (const key of DOTS[type]) NoticeMgr.Ins.updateNotice(key);
  }

  // The player's team

  private readonly _myTeamInfoDictionary = new Map<Type, Partial<Info>>();

  getTeamInfo(type: Type): Partial<Info> | undefined {
    return this._myTeamInfoDictionary.get(type);
  }

  getSelfState(type: Type): TeamPlayerState {
    const team = this.getTeamInfo(type)?.teamInfo?.team;
    if (!team) return TeamPlayerState.unTeam;
    return team.leader === PlayerModule.Ins.playerId ? TeamPlayerState.captain : TeamPlayerState.TeamMember;
  }

  /** Whether the player's team has room, or a player without a team is invited. */
  getTeamHaveRedByType(type: Type): boolean {
    const team = this.getTeamInfo(type)?.teamInfo?.team;
    return team ? (team.members?.length ?? 0) < memberCap(type) : this.invitationsOf(type).length > 0;
  }

  private updateTeam(info: Info): void {
    const type = typeOf(info);
    if (!type) return;
    const hasChanged = publicState(this.getTeamInfo(type)) !== publicState(info);
    this._myTeamInfoDictionary.set(type, info);
    if (hasChanged) this.notify(Event.UdpateTeamInfo, type);
    this.askApplications(type);
  }

  createTeamRResponse(teamInfo: TeamInfo | undefined): void {
    if (!teamInfo?.teamType) return;
    const type = teamInfo.teamType as Type;
    this.captain_ApplyDic.delete(type);
    this._myTeamInfoDictionary.set(type, { teamType: type, ...this.getTeamInfo(type), teamInfo });
    this.notify(Event.CreateTeam, type);
  }

  updateOneTeamInfo(teamInfo: TeamInfo | undefined): void {
    if (!teamInfo?.teamType) return;
    const type = teamInfo.teamType as Type;
    const oldInfo = this.getTeamInfo(type);
    if (oldInfo) this._myTeamInfoDictionary.set(type, { ...oldInfo, teamInfo });
    if (!teamInfo.team) this.captain_ApplyDic.delete(type);
    this.notify(Event.UdpateTeamInfo, type);
  }

  onTeamExpeditionInfoPPush(info: Info | undefined): void {
    const type = info && typeOf(info);
    if (!type) return;
    const wasCaptain = this.getSelfState(type) === TeamPlayerState.captain;
    this._myTeamInfoDictionary.set(type, info);
    if (!wasCaptain) this.askApplications(type);
    if (!info.teamInfo!.team) this.captain_ApplyDic.delete(type);
    this.notify(Event.UdpateTeamInfo, type);
  }

  createTeamRequest(team: Fill<CreateTeam_TeamExpedition_C2S>): SentRequest | undefined {
    return this.once(`create ${team.teamType}`, () => TeamExpeditionProxy.Ins.CreateTeamRequest(team));
  }

  quitTeamRequest({ teamType }: { teamType: Type }): SentRequest {
    return TeamExpeditionProxy.Ins.QuitTeamRequest({ teamType }, [teamType]);
  }

  tickMemberRequest({ playerId, teamType }: { playerId: number; teamType: Type }): void {
    if (playerId === PlayerModule.Ins.playerId) return PopMgr.Ins.show(i18n("不可以踢自己"));
    this.once(`member ${teamType} ${playerId}`, () => TeamExpeditionProxy.Ins.TickMemberRequest({ playerId, teamType }));
  }

  transLeaderRequest(teamType: Type, playerId: number): void {
    this.once(`member ${teamType} ${playerId}`, () => TeamExpeditionProxy.Ins.TransferLeaderRequest({ teamType, playerId }));
  }

  changeTeamIndex(teamType: Type, playerIds: readonly number[]): void {
    if (this.getSelfState(teamType) === TeamPlayerState.captain) TeamExpeditionProxy.Ins.ChangeFormationRequest({ teamType, playerIds });
  }

  // Teams to join

  /** When the player has applied, by team type and team id. */
  private readonly unTeam_ApplyDiction = new Map<Type, Map<number, number>>();

  getTeamListRequest(teamType: Type): SentRequest {
    return TeamExpeditionProxy.Ins.GetTeamListRequest({ teamType });
  }

  getTeamListRResponse(teams: Iterable<TeamInfo> = []): void {
    this.dispatchEvent(Event.GetTeamHallList, [...teams]);
  }

  checkTeamHadApply(type: Type, teamId: number): boolean {
    return now() - (this.unTeam_ApplyDiction.get(type)?.get(teamId) ?? -Infinity) < APPLICATION_SECONDS;
  }

  applyTeamRequest(id: number, teamType: Type, done: () => void): void {
    const onApplied = (): void => {
      const applications = this.unTeam_ApplyDiction.get(teamType) ?? new Map<number, number>();
      this.unTeam_ApplyDiction.set(teamType, applications.set(id, now()));
      done();
    };
    this.once(`apply ${id}`, () => TeamExpeditionProxy.Ins.ApplyTeamRequest({ id, teamType }, [onApplied]));
  }

  updteSelfApplyListOne({ teamType, list }: OwnApplications = {}): void {
    if (!teamType) return;
    this.unTeam_ApplyDiction.set(teamType, new Map(list ?? []));
    this.notify(Event.UdpateUnTeamApplyList, teamType);
  }

  // Invitations to the player

  private readonly unTeam_InvitedDiction = new Map<Type, TeamInfo[]>();

  invitationsOf(type: Type): readonly TeamInfo[] {
    return this.unTeam_InvitedDiction.get(type) ?? [];
  }

  private setInvitations(type: Type, teams: TeamInfo[]): void {
    const oldTeams = this.invitationsOf(type);
    this.unTeam_InvitedDiction.set(type, teams);
    if (oldTeams.length || teams.length) this.notify(Event.UnTeamInviteList, type);
  }

  updateUnTeamInviteOne(team: TeamInfo | undefined): void {
    if (!team?.teamType) return;
    const type = team.teamType as Type;
    const invitations = this.invitationsOf(type);
    const isKnown = invitations.some((invitation) => idOf(invitation) === idOf(team));
    if (!isKnown) this.setInvitations(type, [...invitations, team]);
  }

  /** Removes an invitation that was refused or withdrawn. */
  updateUnTeamBeInviteList(type: Type, teamId: number): void {
    const invitations = this.invitationsOf(type);
    const remainingInvitations = invitations.filter((invitation) => idOf(invitation) !== teamId);
    if (remainingInvitations.length < invitations.length) this.setInvitations(type, remainingInvitations);
  }

  memberAgreeTeamRequest(teamType: Type, id: number): void {
    const done = (): void => this.setInvitations(teamType, []);
    this.once(`invitation ${id}`, () => TeamExpeditionProxy.Ins.ApplyTeamRequest({ id, teamType, isInvite: true }, [done]));
  }

  memberRejectTeamRequest(teamType: Type, teamId: number): void {
    const done = (): void => this.updateUnTeamBeInviteList(teamType, teamId);
    this.once(`invitation ${teamId}`, () => TeamExpeditionProxy.Ins.RefuseInviteRequest({ teamType, teamId }, [done]));
  }

  // Applications, for the captain

  /** Applications to the player as captain, the latest at the end. */
  private readonly captain_ApplyDic = new Map<Type, Application[]>();

  private askApplications(teamType: Type): void {
    if (this.getSelfState(teamType) === TeamPlayerState.captain) TeamExpeditionProxy.Ins.GetApplyRecordRequest({ teamType }, [teamType]);
  }

  /** Returns the applications that are still valid, the latest first. */
  applicationsOf(type: Type): Application[] {
    this.dropExpiredApplications(type);
    return [...(this.captain_ApplyDic.get(type) ?? [])].reverse();
  }

  private dropExpiredApplications(type: Type): void {
    const applications = this.captain_ApplyDic.get(type) ?? [];
    const validApplications = applications.filter(({ dt = 0 }) => now() - dt <= APPLICATION_SECONDS);
    if (validApplications.length === applications.length) return;
    this.captain_ApplyDic.set(type, validApplications);
    this.dispatchEvent(Event.UpdateTeamHelpRed, type);
  }

  checkCaptainAppListHas(type: Type): boolean {
    return this.applicationsOf(type).length > 0;
  }

  refreshApplyListFun(records: Iterable<Application> = [], type?: Type): void {
    if (!type) return;
    this.captain_ApplyDic.set(type, [...records]);
    this.notify(Event.RefreshApplyList, type);
  }

  onApplyRecordPPush(record: Application | undefined): void {
    const type = record?.teamType as Type | undefined;
    if (type) this.refreshApplyListFun([...(this.captain_ApplyDic.get(type) ?? []), record!], type);
  }

  onClearApplyRecordPPush(type: Type, playerId: number): void {
    const applications = this.captain_ApplyDic.get(type) ?? [];
    const remainingApplications = applications.filter(({ member }) => member?.baseInfo?.playerId !== playerId);
    if (remainingApplications.length < applications.length) this.refreshApplyListFun(remainingApplications, type);
  }

  captainAgreeMemberRequest(teamType: Type, playerId: number): void {
    this.once(`applicant ${teamType} ${playerId}`, () => TeamExpeditionProxy.Ins.AgreeMemberRequest({ playerId, teamType }, [teamType]));
  }

  captainRejectMemberRequest(teamType: Type, playerId: number): void {
    this.once(`applicant ${teamType} ${playerId}`, () => TeamExpeditionProxy.Ins.RefuseMemberRequest({ playerId, teamType }, [teamType]));
  }

  // Whom to invite

  private readonly inviteFriendListDic = new Answers<number[], Type>();
  private readonly inviteGuildListDic = new Answers<number[], Type>();

  /** Returns the friends who can be invited, or undefined until the reply has come. */
  getFriendList(type: Type): number[] | undefined {
    const friendIds = this.inviteFriendListDic.get(type, (time) => now() - time <= GUESTS_SECONDS);
    if (!friendIds) TeamExpeditionProxy.Ins.GetInviteFriendIdsRequest({ teamType: type }, [type]);
    return friendIds;
  }

  getFriendListRResponse(ids: Iterable<number> = [], type?: Type): void {
    if (!type) return;
    this.inviteFriendListDic.set(type, [...ids], now());
    this.dispatchEvent(Event.UpdateFriendList, type);
  }

  getGuildList(type: Type): number[] | undefined {
    const memberIds = this.inviteGuildListDic.get(type, (time) => now() - time <= GUESTS_SECONDS);
    if (!memberIds) TeamExpeditionProxy.Ins.GetInviteGuildPlayerIdsRequest({ teamType: type }, [type]);
    return memberIds;
  }

  getGuildListRResponse(ids: Iterable<number> = [], type?: Type): void {
    if (!type) return;
    this.inviteGuildListDic.set(type, [...ids], now());
    this.dispatchEvent(Event.UpdateGuildList, type);
  }

  checkPlayerIsInvite(type: Type, playerId: number): boolean {
    return now() - (this.inviteTimes(type)[playerId] ?? -Infinity) < INVITATION_SECONDS;
  }

  inviteFriendRequest(teamType: Type, invitePlayerId: number, done: () => void): void {
    const onInvited = (): void => {
      UserCacheMgr.Ins.saveData(`teamSave_${teamType}`, { ...this.inviteTimes(teamType), [invitePlayerId]: now() });
      done();
    };
    const guest = { invitePlayerId, teamType };
    this.once(`invite ${teamType} ${invitePlayerId}`, () => TeamExpeditionProxy.Ins.InviteFriendRequest(guest, [onInvited]));
  }

  private inviteTimes(type: Type): Record<number, number> {
    return UserCacheMgr.Ins.getData<Record<number, number>>(`teamSave_${type}`) ?? {};
  }

  // Requests that are sent only once until their reply

  private readonly pendingRequests = new Set<string>();

  /** Sends a request unless the same one still waits for its reply. */
  private once(key: string, send: () => SentRequest): SentRequest | undefined {
    if (this.pendingRequests.has(key)) return undefined;
    this.pendingRequests.add(key);
    return send().whenEnded(() => this.pendingRequests.delete(key));
  }
}
