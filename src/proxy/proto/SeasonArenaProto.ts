import { int32, int64, list, message, obj, string, uint32, uint64 } from "@/extension/socket/fields";
import { BaseInfo_GameDef_S2C, SClientCost_GameDef_S2C, SClientReward_GameDef_S2C } from "./GameDefProto";

/** A rival, with their points. */
export class SChalInfo_SeasonArena_S2C extends message({ baseInfo: obj(() => BaseInfo_GameDef_S2C), grade: uint32, rank: uint32 }) {}
/** `dailyCount`: today's challenges. */
export class SSeasonArenaInfo_SeasonArena_S2C extends message({
  rank: uint32,
  grade: uint32,
  dailyCount: uint32,
  /** Bought today. */
  buyCount: uint32,
}) {}
export class GetSeasonArenaInfo_SeasonArena_C2S extends message({}) {}
/** With the day's tickets. */
export class GetSeasonArenaInfoR_SeasonArena_S2C extends message({
  err: uint32,
  info: obj(() => SSeasonArenaInfo_SeasonArena_S2C),
  clientReward: obj(() => SClientReward_GameDef_S2C),
}) {}
export class Challenge_SeasonArena_C2S extends message({ playerId: uint64 }) {}
/** `grade` and `tGrade`: what the points of the player and of the rival have changed by. */
export class ChallengeR_SeasonArena_S2C extends message({
  err: uint32,
  info: obj(() => SSeasonArenaInfo_SeasonArena_S2C),
  grade: int32,
  tGrade: int32,
  clientCost: obj(() => SClientCost_GameDef_S2C),
  /** Other rivals. */
  chalList: list(obj(() => SChalInfo_SeasonArena_S2C)),
}) {}
export class Refresh_SeasonArena_C2S extends message({}) {}
export class RefreshR_SeasonArena_S2C extends message({ err: uint32, chalList: list(obj(() => SChalInfo_SeasonArena_S2C)) }) {}
export class BuyChallengeCount_SeasonArena_C2S extends message({ num: uint32 }) {}
export class BuyChallengeCountR_SeasonArena_S2C extends message({
  err: uint32,
  info: obj(() => SSeasonArenaInfo_SeasonArena_S2C),
  clientCost: obj(() => SClientCost_GameDef_S2C),
  clientReward: obj(() => SClientReward_GameDef_S2C),
}) {}
export class GetBattleRecord_SeasonArena_C2S extends message({}) {}
export class GetBattleRecordR_SeasonArena_S2C extends message({
  err: uint32,
  records: list(obj(() => SBattleRecord_SeasonArena_S2C)),
}) {}
/** A duel that can be seen again. The key texts are JSON, and tell how each side stood before and after it. */
export class SBattleRecord_SeasonArena_S2C extends message({
  battleUuid: string,
  battleDt: int64,
  result: uint32,
  attackBaseInfo: obj(() => BaseInfo_GameDef_S2C),
  attackKeyStr: string,
  defenceBaseInfo: obj(() => BaseInfo_GameDef_S2C),
  defenceKeyStr: string,
}) {}
