import { bool, int64, list, loginRequest, message, obj, string, uint32 } from "@/extension/socket/fields";
import { Item_Bag_S2C } from "./BagProto";
import { SClientReward_GameDef_S2C, Summoner_GameDef_S2C } from "./GameDefProto";
import { ChallengeInfo_HangUpSystem_S2C } from "./HangUpSystemProto";
import { GetPlayerInfoR_PlayerInfo_S2C } from "./PlayerInfoProto";

export class LoginGame_LoginGame_C2S extends loginRequest({
  playerId: int64,
  username: string,
  name: string,
  sessionkey: string,
  deviceId: string,
  codeVersion: string,
  language: string,
}) {}
export class LoginGameR_LoginGame_S2C extends message({
  err: int64,
  codeVersion: string,
  configVersion: string,
  serverOpenDt: int64,
  /** The player has chosen a name. */
  isCreated: bool,
  /** The server's clock, in seconds. */
  serverTime: int64,
}) {}
export class GetGuideInfo_LoginGame_C2S extends message({}) {}
export class GetGuideInfoR_LoginGame_S2C extends message({ err: int64, guideInfo: string }) {}
export class SetGuideInfo_LoginGame_C2S extends message({ guideInfo: string }) {}
export class SetGuideInfoR_LoginGame_S2C extends message({ err: int64 }) {}
export class Ping_LoginGame_C2S extends message({ time: int64 }) {}
export class PingR_LoginGame_S2C extends message({ err: int64, time: int64, serverTime: int64 }) {}
export class GetServerInfo_LoginGame_C2S extends message({}) {}
export class GetServerInfoR_LoginGame_S2C extends message({ err: int64, serverTime: int64, serverOpenDt: int64 }) {}
export class SelectInitRole_LoginGame_C2S extends message({ code: uint32 }) {}
export class SelectInitRoleR_LoginGame_S2C extends message({ err: int64 }) {}
export class RechargeSwitchP_LoginGame_S2C extends message({ open: bool }) {}
export class GetLoginGameCommonInfo_LoginGame_C2S extends loginRequest({
  requestInfo: obj(() => CommonRequestInfo_LoginGame_S2C),
  /** After a reconnect: `heardRewards` of the last login, plus the number of rewards that have reached the client since. */
  heardRewards: int64,
}) {}
export class GetLoginGameCommonInfoR_LoginGame_S2C extends message({
  err: int64,
  playerInfo: obj(() => GetPlayerInfoR_PlayerInfo_S2C),
  guideInfo: string,
  itemList: list(obj(() => Item_Bag_S2C)),
  caches: list(obj(() => CacheInfo_LoginGame_S2C)),
  challengeInfo: obj(() => ChallengeInfo_HangUpSystem_S2C),
  summonerInfo: obj(() => Summoner_GameDef_S2C),
  /** Rewards in replies that were lost with the connection. Only to be shown: the other fields already include them. */
  missedReward: obj(() => SClientReward_GameDef_S2C),
  /** Number of the last reward that the client has been told of, including `missedReward`. */
  heardRewards: int64,
}) {}
export class CommonRequestInfo_LoginGame_S2C extends message({ moduleIds: list(uint32) }) {}
export class CacheInfo_LoginGame_S2C extends message({ key: string, value: string }) {}
export class SetLocalStorage_LoginGame_C2S extends message({ cache: obj(() => CacheInfo_LoginGame_S2C) }) {}
export class SetLocalStorageR_LoginGame_S2C extends message({ err: int64 }) {}
