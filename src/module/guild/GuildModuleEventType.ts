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
