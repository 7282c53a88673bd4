import type { GuildAvatarLO, GuildIconLO } from "@/config/guild";
import type { Node } from "@/engine/Node";
import type { Carries } from "@/extension/eventListener/Listener";
import type { GuildBaseInfo_GameDef_S2C as Guild, SClientReward_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import type { GetGuildBaseAndMembersR_Guild_S2C, GuildMember_Guild_S2C as Member } from "@/proxy/proto/GuildProto";

export enum GuildModuleEventType {
  GetGuildSkillInfoRResponse = 0, GetPlayerGuildRResponse = 1, GetGuildListRResponse = 2, GetApplyGuildRResponse = 3,
  CreateGuildRResponse = 4, SearchGuildRResponse = 5, LearnGuildSkillRResponse = 6, ResetGuildSkillRResponse = 7,
  GetMemberListRResponse = 8, GetApplyListRResponse = 9, SetNoticeRResponse = 10, ChangeNameRResponse = 11, ModifyRequireRResponse = 12,
  ChangeAvatarRResponse = 13, GetDailyActNumRewardRResponse = 14, GuildOperationRelieveVice = 15, GuildOperationTickOut = 16,
  GuildOperationTransfer = 17, GuildOperationQuit = 18, GuildOperationJoin = 19, GuildOperationCancelJoin = 20,
  GuildOperationAgreeJoin = 21, GuildOperationAgreeAll = 22, GuildOperationRejectJoin = 23, GuildOperationRejectAll = 24,
  GuildDevoteRResponse = 25, GuildLogUpdate = 26, MemberUpdate = 27, GuildDetailUpdate = 28,
  /** The player has joined a guild or left it, or has another post. */
  GuildPlayerGuildUpdate = 29,
  SelectSkillItemForXLZX = 30, SelectGuildInfoItem = 31, SelectGuildMemberOperateBtn = 32, GuildTranscriptInfoUpdate = 33,
  GuildTranscriptBossInfoUpdate = 34, ChallengeGuildTranscriptRResponse = 35, GuildTranscriptBossAdvCallBack = 36,
  GetGuildMemberListRResponse = 37, SelectGuildAvatarBg = 38, SelectGuildAvatar = 39, GetGuildBaseAndMembersRResponse = 40,
}

/** What the events carry. */
export type GuildEvents = Carries<GuildModuleEventType, EventContents>;

interface EventContents {
  [GuildModuleEventType.GuildOperationJoin]: [guild: Guild | undefined];
  [GuildModuleEventType.GuildOperationCancelJoin]: [guild: Guild | undefined];
  [GuildModuleEventType.ChallengeGuildTranscriptRResponse]: [reward: SClientReward_GameDef_S2C | undefined];
  [GuildModuleEventType.GetGuildBaseAndMembersRResponse]: [reply: GetGuildBaseAndMembersR_Guild_S2C];
  [GuildModuleEventType.SelectGuildMemberOperateBtn]: [member: Member, button?: Node];
  [GuildModuleEventType.SelectGuildInfoItem]: [guild: Guild];
  [GuildModuleEventType.SelectGuildAvatarBg]: [piece: GuildIconLO];
  [GuildModuleEventType.SelectGuildAvatar]: [piece: GuildAvatarLO];
  [GuildModuleEventType.SelectSkillItemForXLZX]: [type: number];
}

/** Events that carry nothing. */
export type GuildEvent = Exclude<GuildModuleEventType, keyof EventContents>;
