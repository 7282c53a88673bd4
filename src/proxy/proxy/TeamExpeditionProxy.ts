import { EntityDataParser } from "@/module/common/entites/EntityDataParser";
import { TeamExpeditionModule } from "@/module/TeamExpeditionModule/TeamExpeditionModule";
import * as TeamExpeditionProto from "../proto/TeamExpeditionProto";
import type { TeamType_TeamExpedition_Enum as Type } from "../proto/TeamExpeditionProto";
import { proxy } from "../proxy";

export class TeamExpeditionProxy extends proxy("TeamExpedition", TeamExpeditionProto, {
  GetTeamExpeditionInfoRResponse: (reply) => TeamExpeditionModule.Ins.updateAllTeamInfo(reply),
  GetTeamListRResponse: ({ teams }) => TeamExpeditionModule.Ins.getTeamListRResponse(teams),
  CreateTeamRResponse: ({ team }) => TeamExpeditionModule.Ins.createTeamRResponse(team),
  GetApplyRecordRResponse: ({ records }, [type]) => TeamExpeditionModule.Ins.refreshApplyListFun(records, type as Type),
  AgreeMemberRResponse({ records, team }, [type]) {
    TeamExpeditionModule.Ins.refreshApplyListFun(records, type as Type);
    TeamExpeditionModule.Ins.updateOneTeamInfo(team);
  },
  RefuseMemberRResponse: ({ records }, [type]) => TeamExpeditionModule.Ins.refreshApplyListFun(records, type as Type),
  QuitTeamRResponse: (_reply, [type]) => TeamExpeditionModule.Ins.updateOneTeamInfo({ teamType: type as Type }),
  TransferLeaderRResponse: ({ team }) => TeamExpeditionModule.Ins.updateOneTeamInfo(team),
  ApplyRecordPPush: ({ record }) => TeamExpeditionModule.Ins.onApplyRecordPPush(record),
  TeamExpeditionInfoPPush: ({ info }) => TeamExpeditionModule.Ins.onTeamExpeditionInfoPPush(info),
  GetTeamExpeditionRewardsRResponse({ info, clientReward }) {
    EntityDataParser.Ins.handleClientRewardAndCost(clientReward);
    TeamExpeditionModule.Ins.onTeamExpeditionInfoPPush(info);
  },
  ClearApplyRecordPPush: ({ teamType, playerId }) => TeamExpeditionModule.Ins.onClearApplyRecordPPush(teamType as Type, playerId ?? 0),
  GetInviteFriendIdsRResponse: ({ canInviteList }, [type]) =>
    TeamExpeditionModule.Ins.getFriendListRResponse(canInviteList, type as Type),
  GetInviteGuildPlayerIdsRResponse: ({ canInviteList }, [type]) =>
    TeamExpeditionModule.Ins.getGuildListRResponse(canInviteList, type as Type),
  BeInviteFriendPPush: ({ team }) => TeamExpeditionModule.Ins.updateUnTeamInviteOne(team),
  PlayerApplyListInfoPPush: ({ applyRecord }) => TeamExpeditionModule.Ins.updteSelfApplyListOne(applyRecord),
  PlayerRemoveBeInviteTeamIdPPush: ({ teamType, beInviteTeamId }) =>
    TeamExpeditionModule.Ins.updateUnTeamBeInviteList(teamType as Type, beInviteTeamId ?? 0),
}, { receiveErr: ["AttackCreepR"], unsettled: ["AttackCreepR", "ChallengeR"] }) {}
