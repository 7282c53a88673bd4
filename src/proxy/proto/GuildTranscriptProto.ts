import { bool, int32, list, message, obj, question, uint32, uint64 } from "@/extension/socket/fields";
import { BaseInfo_GameDef_S2C, SClientCost_GameDef_S2C, SClientReward_GameDef_S2C } from "./GameDefProto";

export class GuildTranscriptInfo_GuildTranscript_S2C extends message({
  /** Challenges made today, and challenges bought today. */
  num: uint32,
  purchasedNum: uint32,
  /** Id of the last boss killed; 0 for none. */
  killedId: uint32,
  /** Advertisements watched today, and the time of the last one. */
  watchedAdNum: uint32,
  watchAdTime: uint32,
}) {}
export class GuildTranscriptKillInfo_GuildTranscript_S2C extends message({ baseInfo: obj(() => BaseInfo_GameDef_S2C), hurt: uint64 }) {}
/** Damage to a boss by player, highest first. */
export class GuildTranscriptDetailInfo_GuildTranscript_S2C extends message({
  id: uint32, sectionId: uint32, killInfo: list(obj(() => GuildTranscriptKillInfo_GuildTranscript_S2C)),
}) {}
/** Sent after members have damaged or killed the boss. */
export class GuildTranscriptInfoP_GuildTranscript_S2C extends message({
  info: obj(() => GuildTranscriptInfo_GuildTranscript_S2C), detailInfo: obj(() => GuildTranscriptDetailInfo_GuildTranscript_S2C),
}) {}
export class GetGuildTranscriptInfo_GuildTranscript_C2S extends question({}) {}
export class GetGuildTranscriptInfoR_GuildTranscript_S2C extends message({
  err: int32, info: obj(() => GuildTranscriptInfo_GuildTranscript_S2C),
}) {}
export class GetGuildTranscriptDetailInfo_GuildTranscript_C2S extends question({ id: uint32 }) {}
export class GetGuildTranscriptDetailInfoR_GuildTranscript_S2C extends message({
  err: int32, detailInfo: obj(() => GuildTranscriptDetailInfo_GuildTranscript_S2C),
}) {}
/** `num`: challenges to buy for it. */
export class ChallengeGuildTranscript_GuildTranscript_C2S extends message({ id: uint32, num: uint32, watchAd: bool }) {}
export class ChallengeGuildTranscriptR_GuildTranscript_S2C extends message({
  err: int32,
  info: obj(() => GuildTranscriptInfo_GuildTranscript_S2C),
  clientCost: obj(() => SClientCost_GameDef_S2C),
  clientReward: obj(() => SClientReward_GameDef_S2C),
}) {}
