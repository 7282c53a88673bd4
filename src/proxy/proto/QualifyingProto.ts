import { int64, list, map, message, obj, question, uint32, uint64 } from "@/extension/socket/fields";
import {
  BaseInfo_GameDef_S2C, CommonRankItem_GameDef_S2C, SClientCost_GameDef_S2C, SClientReward_GameDef_S2C,
} from "./GameDefProto";
import { SBattleRecord_SeasonArena_S2C } from "./SeasonArenaProto";

/** A player's state in the season. */
export class SPlayer_Qualifying_S2C extends message({
  level: uint32,
  /** Challenges left today. */
  cBattleTimes: uint32,
  /** Time since which the level's idle income has been accruing. */
  lHangUpTargetedDt: int64,
  /** Battles, newest last. Results are the player's. */
  battleRecordL: list(obj(() => SBattleRecord_SeasonArena_S2C)),
  /** Results of the current promotion series. */
  promotionL: list(uint32),
  /** Challenges bought today, battles fought today, and claimed rewards for battles. */
  buyTimes: uint32,
  battleTimes: uint32,
  battleTimesRewardL: list(uint32),
  /** Highest level of the season, and claimed rewards for levels. */
  hLevel: uint32,
  hLevelRewardL: list(uint32),
}) {}
export class GetClientInfo_Qualifying_C2S extends question({}) {}
export class GetClientInfoR_Qualifying_S2C extends message({
  err: uint32,
  areaId: uint32,
  player: obj(() => SPlayer_Qualifying_S2C),
  areas: uint32,
  /** Today's likes by player id. */
  thumbsUpRecord: map(uint64, uint32),
}) {}
export class ReceiveBattleTimesReward_Qualifying_C2S extends message({ id: uint32 }) {}
export class ReceiveBattleTimesRewardR_Qualifying_S2C extends message({
  err: uint32,
  player: obj(() => SPlayer_Qualifying_S2C),
  clientReward: obj(() => SClientReward_GameDef_S2C),
}) {}
export class ReceiveHLevelReward_Qualifying_C2S extends message({ code: uint32 }) {}
export class ReceiveHLevelRewardR_Qualifying_S2C extends message({
  err: uint32,
  player: obj(() => SPlayer_Qualifying_S2C),
  clientReward: obj(() => SClientReward_GameDef_S2C),
}) {}
export class BuyBattleTimes_Qualifying_C2S extends message({ num: uint32 }) {}
export class BuyBattleTimesR_Qualifying_S2C extends message({
  err: uint32,
  player: obj(() => SPlayer_Qualifying_S2C),
  clientCost: obj(() => SClientCost_GameDef_S2C),
}) {}
export class StartMatch_Qualifying_C2S extends message({}) {}
/** The battle follows in a message of its own. */
export class StartMatchR_Qualifying_S2C extends message({
  err: uint32,
  rival: obj(() => PublicPlayerInfo_Qualifying_S2C),
  player: obj(() => SPlayer_Qualifying_S2C),
}) {}
export class ReceiveHangUpRewards_Qualifying_C2S extends message({}) {}
export class ReceiveHangUpRewardsR_Qualifying_S2C extends message({
  err: uint32,
  player: obj(() => SPlayer_Qualifying_S2C),
  clientReward: obj(() => SClientReward_GameDef_S2C),
}) {}
export class PublicPlayerInfo_Qualifying_S2C extends message({ baseInfo: obj(() => BaseInfo_GameDef_S2C), level: uint32 }) {}
export class GetPublicRobot_Qualifying_C2S extends question({ playerId: uint64 }) {}
export class GetPublicRobotR_Qualifying_S2C extends message({ err: uint32, player: obj(() => PublicPlayerInfo_Qualifying_S2C) }) {}
export class GetRankByAreaId_Qualifying_C2S extends question({ areaId: uint32 }) {}
export class GetRankByAreaIdR_Qualifying_S2C extends message({
  err: uint32,
  /** The ranks' `key` is the level. */
  ranks: list(obj(() => CommonRankItem_GameDef_S2C)),
  /** Likes received, by player id. */
  rankThumbsUpRecordMap: map(uint64, uint32),
}) {}
export class ThumbsUpPlayer_Qualifying_C2S extends message({ playerId: uint64, times: uint32 }) {}
export class ThumbsUpPlayerR_Qualifying_S2C extends message({
  err: uint32,
  rankThumbsUpRecordMap: map(uint64, uint32),
  thumbsUpRecord: map(uint64, uint32),
  clientReward: obj(() => SClientReward_GameDef_S2C),
}) {}
