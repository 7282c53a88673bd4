import { int32, int64, list, message, obj, question, string, uint32, uint64 } from "@/extension/socket/fields";
import { BaseInfo_GameDef_S2C, SClientCost_GameDef_S2C, SClientReward_GameDef_S2C } from "./GameDefProto";

/** An opponent. `grade`: their points. */
export class SChalInfo_SeasonArena_S2C extends message({ baseInfo: obj(() => BaseInfo_GameDef_S2C), grade: uint32, rank: uint32 }) {}
/** `dailyCount`: challenges made today. */
export class SSeasonArenaInfo_SeasonArena_S2C extends message({
  rank: uint32,
  grade: uint32,
  dailyCount: uint32,
  /** Challenges bought today. */
  buyCount: uint32,
}) {}
export class GetSeasonArenaInfo_SeasonArena_C2S extends message({}) {}
/** `clientReward`: the daily tickets. */
export class GetSeasonArenaInfoR_SeasonArena_S2C extends message({
  err: uint32,
  info: obj(() => SSeasonArenaInfo_SeasonArena_S2C),
  clientReward: obj(() => SClientReward_GameDef_S2C),
}) {}
export class Challenge_SeasonArena_C2S extends message({ playerId: uint64 }) {}
/** `grade` and `tGrade`: changes to the points of the player and the opponent. */
export class ChallengeR_SeasonArena_S2C extends message({
  err: uint32,
  info: obj(() => SSeasonArenaInfo_SeasonArena_S2C),
  grade: int32,
  tGrade: int32,
  clientCost: obj(() => SClientCost_GameDef_S2C),
  /** The next opponents. */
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
export class GetBattleRecord_SeasonArena_C2S extends question({}) {}
export class GetBattleRecordR_SeasonArena_S2C extends message({
  err: uint32,
  records: list(obj(() => SBattleRecord_SeasonArena_S2C)),
}) {}
/** A battle that can be replayed. The `KeyStr` texts are JSON with each side's state before and after it. */
export class SBattleRecord_SeasonArena_S2C extends message({
  battleUuid: string,
  battleDt: int64,
  result: uint32,
  attackBaseInfo: obj(() => BaseInfo_GameDef_S2C),
  attackKeyStr: string,
  defenceBaseInfo: obj(() => BaseInfo_GameDef_S2C),
  defenceKeyStr: string,
}) {}
