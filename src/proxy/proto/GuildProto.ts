import { int32, int64, message, obj, uint32, uint64 } from "@/extension/socket/fields";
import { BaseInfo_GameDef_S2C, GuildBaseInfo_GameDef_S2C } from "./GameDefProto";

/** Posts, the higher the more a member may do. */
export enum EGuildPositionType_Guild_Enum {
  EGuildPositionTypeNone = 0, EGuildPositionTypeOridinary = 1, EGuildPositionTypePresbyter = 2, EGuildPositionTypeVicePresident = 3,
  EGuildPositionTypePresident = 4,
}

/** What a guild's place in the war leads to. */
export enum GuildWarRiseType_Guild_Enum {
  None = 0, Rise = 1, Demotion = 2,
}

export class Apply_Guild_S2C extends message({ baseInfo: obj(() => BaseInfo_GameDef_S2C), applyDt: uint32 }) {}
export class GuildDetail_Guild_S2C extends message({ guild: obj(() => GuildBaseInfo_GameDef_S2C), exp: uint64, weekDevotes: uint32 }) {}
/** `guildId`: 0 without a guild. */
export class PlayerGuild_Guild_S2C extends message({ guildId: int64, position: uint32, lastQuitGuildDt: uint32 }) {}
export class GuildMember_Guild_S2C extends message({ baseInfo: obj(() => BaseInfo_GameDef_S2C), position: uint32 }) {}
export class GetPlayerGuild_Guild_C2S extends message({}) {}
export class GetPlayerGuildR_Guild_S2C extends message({
  err: int32,
  playerGuild: obj(() => PlayerGuild_Guild_S2C),
  detail: obj(() => GuildDetail_Guild_S2C),
}) {}
