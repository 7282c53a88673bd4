import { list, message, obj, question, uint32 } from "@/extension/socket/fields";
import { CommonRankItem_GameDef_S2C, SClientReward_GameDef_S2C, SReward_GameDef_S2C } from "./GameDefProto";

/** A level's one-time reward, and the player's best time in seconds. */
export class MiniGameLevelInfo_MiniGame_S2C extends message({
  level: uint32, seconds: uint32, rewards: list(obj(() => SReward_GameDef_S2C)),
}) {}
/** The player's progress in a game. */
export class MiniGameRecord_MiniGame_S2C extends message({
  gameType: uint32, level: uint32, levels: list(obj(() => MiniGameLevelInfo_MiniGame_S2C)),
}) {}
export class GetMiniGameRecord_MiniGame_C2S extends question({}) {}
export class GetMiniGameRecordR_MiniGame_S2C extends message({ err: uint32, records: list(obj(() => MiniGameRecord_MiniGame_S2C)) }) {}
export class PassMiniGame_MiniGame_C2S extends message({ gameType: uint32, level: uint32, seconds: uint32 }) {}
export class PassMiniGameR_MiniGame_S2C extends message({
  err: uint32, clientReward: obj(() => SClientReward_GameDef_S2C), gameType: uint32, level: uint32,
}) {}
export class BaseInfo_MiniGame_S2C extends message({}) {}
export class RankInfo_MiniGame_S2C extends message({}) {}
export class GetRankList_MiniGame_C2S extends question({ gameType: uint32, level: uint32 }) {}
export class GetRankListR_MiniGame_S2C extends message({
  err: uint32, selfRank: obj(() => CommonRankItem_GameDef_S2C), ranks: list(obj(() => CommonRankItem_GameDef_S2C)),
}) {}
