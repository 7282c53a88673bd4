import { bool, int32, list, message, obj, uint32, uint64 } from "@/extension/socket/fields";
import { BaseInfo_GameDef_S2C, SClientCost_GameDef_S2C, SClientReward_GameDef_S2C } from "./GameDefProto";

export class GuildTranscriptInfo_GuildTranscript_S2C extends message({
  /** Challenges made today, and more bought. */
  num: uint32,
  purchasedNum: uint32,
  /** The last boss killed; 0 for none. */
  killedId: uint32,
  /** Advertisements watched today, and when the last one was. */
  watchedAdNum: uint32,
  watchAdTime: uint32,
}) {}
export class GuildTranscriptKillInfo_GuildTranscript_S2C extends message({ baseInfo: obj(() => BaseInfo_GameDef_S2C), hurt: uint64 }) {}
/** Who has hurt a boss, the most damage first. */
export class GuildTranscriptDetailInfo_GuildTranscript_S2C extends message({
  id: uint32, sectionId: uint32, killInfo: list(obj(() => GuildTranscriptKillInfo_GuildTranscript_S2C)),
}) {}
/** Members have hurt the boss or killed it. */
export class GuildTranscriptInfoP_GuildTranscript_S2C extends message({
  info: obj(() => GuildTranscriptInfo_GuildTranscript_S2C), detailInfo: obj(() => GuildTranscriptDetailInfo_GuildTranscript_S2C),
}) {}
export class GetGuildTranscriptInfo_GuildTranscript_C2S extends message({}) {}
export class GetGuildTranscriptInfoR_GuildTranscript_S2C extends message({
  err: int32, info: obj(() => GuildTranscriptInfo_GuildTranscript_S2C),
}) {}
export class GetGuildTranscriptDetailInfo_GuildTranscript_C2S extends message({ id: uint32 }) {}
export class GetGuildTranscriptDetailInfoR_GuildTranscript_S2C extends message({
  err: int32, detailInfo: obj(() => GuildTranscriptDetailInfo_GuildTranscript_S2C),
}) {}
/** `num`: challenges bought for it. */
export class ChallengeGuildTranscript_GuildTranscript_C2S extends message({ id: uint32, num: uint32, watchAd: bool }) {}
export class ChallengeGuildTranscriptR_GuildTranscript_S2C extends message({
  err: int32,
  info: obj(() => GuildTranscriptInfo_GuildTranscript_S2C),
  clientCost: obj(() => SClientCost_GameDef_S2C),
  clientReward: obj(() => SClientReward_GameDef_S2C),
}) {}
