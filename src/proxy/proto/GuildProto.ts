import { bool, int32, int64, list, message, obj, question, string, uint32, uint64 } from "@/extension/socket/fields";
import { BaseInfo_GameDef_S2C, GuildBaseInfo_GameDef_S2C, SClientCost_GameDef_S2C, SClientReward_GameDef_S2C } from "./GameDefProto";

/** Posts of members. Higher ones have more permissions. */
export enum EGuildPositionType_Guild_Enum {
  EGuildPositionTypeNone = 0, EGuildPositionTypeOridinary = 1, EGuildPositionTypePresbyter = 2, EGuildPositionTypeVicePresident = 9,
  EGuildPositionTypePresident = 10,
}

export enum EGuildOperationType_Guild_Enum {
  Join = 1, CancelJoin = 2, AgreeJoin = 3, AgreeAll = 4, RejectJoin = 5, RejectAll = 6, Quit = 7, TickOut = 8, Transfer = 9,
  AppointVice = 10, RelieveVice = 11, AppointPresbyter = 12, RelievePresbyter = 13,
}

export enum EGuildActionLogType_Guild_Enum {
  Join = 1, Quit = 2, TickOut = 3, Devote = 4,
}

/** Phases of a round of the guild war, in order. */
export enum GuildWarStatus_Guild_Enum {
  Close = 1, ZoneMatch = 2, GuildMatch = 3, Adjust = 4, LockTeam = 5, Battle = 6, Account = 7, Relax = 8,
}

export enum GuildWarType_Guild_Enum {
  Normal = 1, Master = 2, Peak = 3,
}

/** Consequence of a guild's rank in the war. */
export enum GuildWarRiseType_Guild_Enum {
  None = 0, Rise = 1, Demotion = 2,
}

/** Requirements for joining a guild. */
export enum GuildCondition_Guild_Enum {
  None = 0, GuildWarRank = 1,
}

/** The player's guild as sent in its record and in every reply that changes it. */
const ownGuild = {
  playerGuild: obj(() => PlayerGuild_Guild_S2C),
  /** Missing without a guild. */
  playerGuildDetail: obj(() => GuildDetail_Guild_S2C),
  memberList: list(obj(() => GuildMember_Guild_S2C)),
  /** Applications, only sent to members who can decide on them. */
  applyList: list(obj(() => Apply_Guild_S2C)),
  /** Ids of the guilds to which the player has applied. */
  guildIds: list(int64),
};

export class Apply_Guild_S2C extends message({ baseInfo: obj(() => BaseInfo_GameDef_S2C), applyDt: uint32 }) {}
export class GuildDetail_Guild_S2C extends message({
  guild: obj(() => GuildBaseInfo_GameDef_S2C),
  exp: uint64,
  weekDevotes: uint32,
  iconList: list(obj(() => GuildAvatarIconEx_Guild_S2C)),
}) {}
/** `guildId` is 0 without a guild. */
export class PlayerGuild_Guild_S2C extends message({ guildId: int64, position: uint32, lastQuitGuildDt: uint32, lastDevoteDt: uint32 }) {}
export class GuildMember_Guild_S2C extends message({ baseInfo: obj(() => BaseInfo_GameDef_S2C), position: uint32 }) {}
export class GetPlayerGuild_Guild_C2S extends question({}) {}
export class GetPlayerGuildR_Guild_S2C extends message({ err: int32, ...ownGuild }) {}
export class GetGuildList_Guild_C2S extends question({}) {}
export class GetGuildListR_Guild_S2C extends message({ err: int32, guildList: list(obj(() => GuildBaseInfo_GameDef_S2C)) }) {}
export class SetNotice_Guild_C2S extends message({ notice: string }) {}
export class SetNoticeR_Guild_S2C extends message({ err: int32, ...ownGuild }) {}
/** `id`: the guild for joining, otherwise the player concerned. */
export class GuildOperation_Guild_C2S extends message({ id: int64, operationType: uint32 }) {}
export class GuildOperationR_Guild_S2C extends message({ err: int32, ...ownGuild }) {}
export class GuildDevote_Guild_C2S extends message({}) {}
export class GuildDevoteR_Guild_S2C extends message({ err: int32, ...ownGuild, clientReward: obj(() => SClientReward_GameDef_S2C) }) {}
export class SearchGuild_Guild_C2S extends question({ name: string }) {}
export class SearchGuildR_Guild_S2C extends message({ err: int32, guildList: list(obj(() => GuildBaseInfo_GameDef_S2C)) }) {}
export class CreateGuild_Guild_C2S extends message({ name: string, notice: string, icon: string, avatar: string }) {}
export class CreateGuildR_Guild_S2C extends message({ err: int32, ...ownGuild, clientCost: obj(() => SClientCost_GameDef_S2C) }) {}
export class GetMemberList_Guild_C2S extends question({}) {}
export class GetMemberListR_Guild_S2C extends message({ err: int32, ...ownGuild }) {}
export class GetApplyGuild_Guild_C2S extends question({}) {}
export class GetApplyGuildR_Guild_S2C extends message({ err: int32, ...ownGuild }) {}
export class GetApplyList_Guild_C2S extends question({}) {}
export class GetApplyListR_Guild_S2C extends message({ err: int32, ...ownGuild }) {}
export class ChangeAvatar_Guild_C2S extends message({ icon: string, avatar: string }) {}
export class ChangeAvatarR_Guild_S2C extends message({ err: int32, ...ownGuild }) {}
export class GuildUpdateP_Guild_S2C extends message(ownGuild) {}
/** Sends an invitation to all players without a guild. */
export class SendJoinGuildInvitation_Guild_C2S extends message({}) {}
export class SendJoinGuildInvitationR_Guild_S2C extends message({ err: int32 }) {}
export class GetGuildBaseInfo_Guild_C2S extends question({ guildId: int64 }) {}
export class GetGuildBaseInfoR_Guild_S2C extends message({ err: int32, info: obj(() => GuildBaseInfo_GameDef_S2C) }) {}
export class ChangeName_Guild_C2S extends message({ name: string }) {}
export class ChangeNameR_Guild_S2C extends message({ err: int32, ...ownGuild, clientCost: obj(() => SClientCost_GameDef_S2C) }) {}
export class GetMultiGuildBaseInfos_Guild_C2S extends question({ guildIds: list(int64) }) {}
export class GetMultiGuildBaseInfosR_Guild_S2C extends message({ err: int32, infoList: list(obj(() => GuildBaseInfo_GameDef_S2C)) }) {}
export class ModifyRequire_Guild_C2S extends message({ requireFightCap: uint64 }) {}
export class ModifyRequireR_Guild_S2C extends message({ err: int32, ...ownGuild }) {}
export class GetDailyActNumReward_Guild_C2S extends message({ code: uint32 }) {}
export class GetDailyActNumRewardR_Guild_S2C extends message({
  err: int32, codes: list(uint32), clientReward: obj(() => SClientReward_GameDef_S2C),
}) {}
export class SGuildActionLog_Guild_S2C extends message({ playerId: int64, logType: uint32, dt: uint32 }) {}
export class GetGuildActionLogL_Guild_C2S extends question({}) {}
export class GetGuildActionLogLR_Guild_S2C extends message({ err: int32, logList: list(obj(() => SGuildActionLog_Guild_S2C)) }) {}
export class GuildActionLogP_Guild_S2C extends message({ log: obj(() => SGuildActionLog_Guild_S2C) }) {}
export class GetGuildMemberList_Guild_C2S extends question({ guildId: int64 }) {}
export class GetGuildMemberListR_Guild_S2C extends message({ err: int32, memberList: list(obj(() => GuildMember_Guild_S2C)) }) {}
/** A flag piece that the guild holds for a time. */
export class GuildAvatarIconEx_Guild_S2C extends message({ id: uint32, isAvatar: bool, expiredDt: uint32 }) {}
export class GetGuildBaseAndMembers_Guild_C2S extends question({ guildId: int64 }) {}
export class GetGuildBaseAndMembersR_Guild_S2C extends message({
  err: int32, info: obj(() => GuildBaseInfo_GameDef_S2C), memberList: list(obj(() => GuildMember_Guild_S2C)),
}) {}
