import { bool, int64, list, map, message, obj, question, string, uint32, uint64 } from "@/extension/socket/fields";
import { BaseInfo_GameDef_S2C, SClientReward_GameDef_S2C, Team_GameDef_S2C, TeamMember_GameDef_S2C } from "./GameDefProto";

export enum TeamExpeditionBattleStatus_TeamExpedition_Enum {
  Zero = 0, Battle = 1,
}

/** Types of teams. 0 stands for all in requests. */
export enum TeamType_TeamExpedition_Enum {
  TeamBoss = 1, TeamHangUp = 2, TeamRecharge = 3,
}

const ofType = { teamType: uint32 };
const about = { playerId: int64, ...ofType };
const reply = { err: int64 };
const invitable = { ...reply, canInviteList: list(int64) };
const applications = { ...reply, records: list(obj(() => ApplyRecord_TeamExpedition_S2C)) };
const team = { team: obj(() => TeamInfo_TeamExpedition_S2C) };

/** `team` is missing if the player has none of this type. `sectionId`: sections of the boss that the team has passed. */
export class TeamInfo_TeamExpedition_S2C extends message({ ...ofType, team: obj(() => Team_GameDef_S2C), sectionId: uint32 }) {}
export class TeamExpeditionChallengeInfo_TeamExpedition_S2C extends message({ playerId: int64, num: uint32 }) {}
/** A player's state for a type of team. `targeted`: sections whose reward has been claimed. */
export class TeamExpeditionInfo_TeamExpedition_S2C extends message({
  ...ofType,
  teamInfo: obj(() => TeamInfo_TeamExpedition_S2C),
  sectionId: uint32,
  hangUpStartDt: int64,
  challengeList: list(obj(() => TeamExpeditionChallengeInfo_TeamExpedition_S2C)),
  targeted: list(uint32),
  battleInfo: obj(() => TeamExpeditionBattleInfo_TeamExpedition_S2C),
}) {}
/** Times of a player's applications, by team id. */
export class ApplyRecords_TeamExpedition_S2C extends message({ ...ofType, list: map(int64, int64) }) {}
export class GetTeamExpeditionInfo_TeamExpedition_C2S extends question(ofType) {}
export class GetTeamExpeditionInfoR_TeamExpedition_S2C extends message({
  ...reply,
  infos: list(obj(() => TeamExpeditionInfo_TeamExpedition_S2C)),
  applyRecords: list(obj(() => ApplyRecords_TeamExpedition_S2C)),
  beInviteTeams: list(obj(() => TeamInfo_TeamExpedition_S2C)),
}) {}
export class GetTeamList_TeamExpedition_C2S extends question(ofType) {}
export class GetTeamListR_TeamExpedition_S2C extends message({ ...reply, teams: list(obj(() => TeamInfo_TeamExpedition_S2C)) }) {}
/** `hangUpSectionId`: idle stage required of members. */
export class CreateTeam_TeamExpedition_C2S extends message({
  name: string, sectionId: uint32, ...ofType, hangUpSectionId: uint64, password: string, isAutoAgree: bool, isPublic: bool,
}) {}
export class CreateTeamR_TeamExpedition_S2C extends message({ ...reply, ...team }) {}
export class DissolveTeam_TeamExpedition_C2S extends message(ofType) {}
export class DissolveTeamR_TeamExpedition_S2C extends message(reply) {}
/** `isInvite`: accepts an invitation of the team. */
export class ApplyTeam_TeamExpedition_C2S extends message({ id: int64, ...ofType, isInvite: bool, password: string }) {}
export class ApplyTeamR_TeamExpedition_S2C extends message({ ...reply, applyTime: int64 }) {}
export class ApplyRecord_TeamExpedition_S2C extends message({ member: obj(() => TeamMember_GameDef_S2C), dt: int64, ...ofType }) {}
export class GetApplyRecord_TeamExpedition_C2S extends question(ofType) {}
export class GetApplyRecordR_TeamExpedition_S2C extends message(applications) {}
export class AgreeMember_TeamExpedition_C2S extends message(about) {}
export class AgreeMemberR_TeamExpedition_S2C extends message({ ...applications, ...team }) {}
export class RefuseMember_TeamExpedition_C2S extends message(about) {}
export class RefuseMemberR_TeamExpedition_S2C extends message(applications) {}
export class QuitTeam_TeamExpedition_C2S extends message(ofType) {}
export class QuitTeamR_TeamExpedition_S2C extends message(reply) {}
export class TickMember_TeamExpedition_C2S extends message(about) {}
export class TickMemberR_TeamExpedition_S2C extends message(reply) {}
export class RefuseInvite_TeamExpedition_C2S extends message({ ...ofType, teamId: int64 }) {}
export class RefuseInviteR_TeamExpedition_S2C extends message(reply) {}
export class ChangeFormation_TeamExpedition_C2S extends message({ playerIds: list(int64), ...ofType }) {}
export class ChangeFormationR_TeamExpedition_S2C extends message(reply) {}
export class TransferLeader_TeamExpedition_C2S extends message(about) {}
export class TransferLeaderR_TeamExpedition_S2C extends message({ ...reply, ...team }) {}
export class SearchTeam_TeamExpedition_C2S extends question({ id: uint32, ...ofType, name: string }) {}
export class SearchTeamR_TeamExpedition_S2C extends message(reply) {}
export class ApplyRecordP_TeamExpedition_S2C extends message({ record: obj(() => ApplyRecord_TeamExpedition_S2C) }) {}
export class TeamExpeditionInfoP_TeamExpedition_S2C extends message({ info: obj(() => TeamExpeditionInfo_TeamExpedition_S2C) }) {}
export class Challenge_TeamExpedition_C2S extends message({ sectionId: uint32 }) {}
export class ChallengeR_TeamExpedition_S2C extends message({ ...reply, players: list(obj(() => BaseInfo_GameDef_S2C)) }) {}
export class TeamExpeditionAssistInfoP_TeamExpedition_S2C extends message(ofType) {}
export class GetTeamExpeditionRewards_TeamExpedition_C2S extends message({ sectionId: uint32 }) {}
export class GetTeamExpeditionRewardsR_TeamExpedition_S2C extends message({
  ...reply, clientReward: obj(() => SClientReward_GameDef_S2C), info: obj(() => TeamExpeditionInfo_TeamExpedition_S2C),
}) {}
export class ClearApplyRecordP_TeamExpedition_S2C extends message({ ...ofType, playerId: int64 }) {}
export class TeamExpeditionTeamListP_TeamExpedition_S2C extends message(ofType) {}
export class GetPlayerTeamExpeditionInfo_TeamExpedition_C2S extends question(about) {}
export class GetPlayerTeamExpeditionInfoR_TeamExpedition_S2C extends message(reply) {}
export class GetInviteFriendIds_TeamExpedition_C2S extends question(ofType) {}
export class GetInviteFriendIdsR_TeamExpedition_S2C extends message(invitable) {}
export class GetInviteGuildPlayerIds_TeamExpedition_C2S extends question(ofType) {}
export class GetInviteGuildPlayerIdsR_TeamExpedition_S2C extends message(invitable) {}
export class ModifyTeam_TeamExpedition_C2S extends message({
  name: string, hangUpSectionId: uint64, password: string, isAutoAgree: bool,
}) {}
export class ModifyTeamR_TeamExpedition_S2C extends message(reply) {}
export class InviteFriend_TeamExpedition_C2S extends message({ ...ofType, invitePlayerId: int64 }) {}
export class InviteFriendR_TeamExpedition_S2C extends message(reply) {}
export class BeInviteFriendP_TeamExpedition_S2C extends message(team) {}
export class ApplyLeader_TeamExpedition_C2S extends message(ofType) {}
export class ApplyLeaderR_TeamExpedition_S2C extends message(reply) {}

// Joint battles of a team, which aren't used yet

export class TeamExpeditionPartTeamListP_TeamExpedition_S2C extends message(ofType) {}
export class TeamExpeditionBattleEntityInfo_TeamExpedition_S2C extends message({ entityId: uint32 }) {}
export class TeamExpeditionBattleInfo_TeamExpedition_S2C extends message({ status: uint32 }) {}
export class BattleInfoP_TeamExpedition_S2C extends message({ status: uint32 }) {}
export class AttackCreep_TeamExpedition_C2S extends message({}) {}
export class AttackCreepR_TeamExpedition_S2C extends message(reply) {}
export class TeamExpeditionBattleInfoP_TeamExpedition_S2C extends message({ status: uint32 }) {}
export class TeamExpeditionBattleRecordHeroInfo_TeamExpedition_S2C extends message({ uuid: string }) {}
export class TeamExpeditionBattleRecordInfo_TeamExpedition_S2C extends message({ uuid: string }) {}
export class TeamExpeditionBattleRecordInfoP_TeamExpedition_S2C extends message({ uuid: string }) {}
export class ScopeInfo_TeamExpedition_S2C extends message({ id: uint32 }) {}
export class BattleRes_TeamExpedition_S2C extends message({ id: uint32 }) {}
export class BattleRound_TeamExpedition_S2C extends message({ round: uint32 }) {}
export class BattleInfo_TeamExpedition_S2C extends message({ uuid: string }) {}
export class DispatchCmd_TeamExpedition_C2S extends message({ cmd: uint32 }) {}
export class DispatchCmdR_TeamExpedition_S2C extends message(reply) {}
export class DispatchCmdP_TeamExpedition_S2C extends message({ cmd: uint32 }) {}
export class Recruit_TeamExpedition_C2S extends message({}) {}
export class RecruitR_TeamExpedition_S2C extends message(reply) {}
export class PlayerApplyListInfoP_TeamExpedition_S2C extends message({ applyRecord: obj(() => ApplyRecords_TeamExpedition_S2C) }) {}
export class PlayerRemoveBeInviteTeamIdP_TeamExpedition_S2C extends message({ ...ofType, beInviteTeamId: int64 }) {}
