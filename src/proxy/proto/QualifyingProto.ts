import { int64, list, map, message, obj, uint32, uint64 } from "@/extension/socket/fields";
import {
  BaseInfo_GameDef_S2C, CommonRankItem_GameDef_S2C, SClientCost_GameDef_S2C, SClientReward_GameDef_S2C,
} from "./GameDefProto";
import { SBattleRecord_SeasonArena_S2C } from "./SeasonArenaProto";

/** What a player has made of the season. */
export class SPlayer_Qualifying_S2C extends message({
  level: uint32,
  /** Challenges left today. */
  cBattleTimes: uint32,
  /** Since when the level's idle income grows. */
  lHangUpTargetedDt: int64,
  /** The newest last; their results are the player's. */
  battleRecordL: list(obj(() => SBattleRecord_SeasonArena_S2C)),
  /** The results of the promotion series under way. */
  promotionL: list(uint32),
  /** Bought and fought today, and the rewards for that which have been had. */
  buyTimes: uint32,
  battleTimes: uint32,
  battleTimesRewardL: list(uint32),
  /** The highest level of the season, and the rewards for that which have been had. */
  hLevel: uint32,
  hLevelRewardL: list(uint32),
}) {}
export class GetClientInfo_Qualifying_C2S extends message({}) {}
export class GetClientInfoR_Qualifying_S2C extends message({
  err: uint32,
  areaId: uint32,
  player: obj(() => SPlayer_Qualifying_S2C),
  areas: uint32,
  /** By player: whom the player has liked today. */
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
/** The battle comes right behind. */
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
export class GetPublicRobot_Qualifying_C2S extends message({ playerId: uint64 }) {}
export class GetPublicRobotR_Qualifying_S2C extends message({ err: uint32, player: obj(() => PublicPlayerInfo_Qualifying_S2C) }) {}
export class GetRankByAreaId_Qualifying_C2S extends message({ areaId: uint32 }) {}
export class GetRankByAreaIdR_Qualifying_S2C extends message({
  err: uint32,
  /** Their keys are levels. */
  ranks: list(obj(() => CommonRankItem_GameDef_S2C)),
  /** The likes that each of them has had. */
  rankThumbsUpRecordMap: map(uint64, uint32),
}) {}
export class ThumbsUpPlayer_Qualifying_C2S extends message({ playerId: uint64, times: uint32 }) {}
export class ThumbsUpPlayerR_Qualifying_S2C extends message({
  err: uint32,
  rankThumbsUpRecordMap: map(uint64, uint32),
  thumbsUpRecord: map(uint64, uint32),
  clientReward: obj(() => SClientReward_GameDef_S2C),
}) {}
