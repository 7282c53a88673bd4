import { message, obj, question, uint32 } from "@/extension/socket/fields";
import { SClientCost_GameDef_S2C } from "./GameDefProto";
import * as Season from "./SeasonArenaProto";

// Messages shared with the season arena have the same fields.

export class SChalInfo_ServerArena_S2C extends message(Season.SChalInfo_SeasonArena_S2C.fields) {}
/** `dailyCount`: challenges left today, unlike in the season arena. */
export class SServerArenaInfo_ServerArena_S2C extends message(Season.SSeasonArenaInfo_SeasonArena_S2C.fields) {}
export class GetServerArenaInfo_ServerArena_C2S extends message({}) {}
export class GetServerArenaInfoR_ServerArena_S2C extends message(Season.GetSeasonArenaInfoR_SeasonArena_S2C.fields) {}
export class Challenge_ServerArena_C2S extends message(Season.Challenge_SeasonArena_C2S.fields) {}
export class ChallengeR_ServerArena_S2C extends message(Season.ChallengeR_SeasonArena_S2C.fields) {}
export class Refresh_ServerArena_C2S extends message({}) {}
export class RefreshR_ServerArena_S2C extends message(Season.RefreshR_SeasonArena_S2C.fields) {}
export class BuyChallengeCount_ServerArena_C2S extends message(Season.BuyChallengeCount_SeasonArena_C2S.fields) {}
export class BuyChallengeCountR_ServerArena_S2C extends message(Season.BuyChallengeCountR_SeasonArena_S2C.fields) {}
export class GetBattleRecord_ServerArena_C2S extends question({}) {}
export class GetBattleRecordR_ServerArena_S2C extends message(Season.GetBattleRecordR_SeasonArena_S2C.fields) {}
/** Converts tickets into challenges. */
export class UseCountItem_ServerArena_C2S extends message({ num: uint32 }) {}
export class UseCountItemR_ServerArena_S2C extends message({
  err: uint32,
  info: obj(() => SServerArenaInfo_ServerArena_S2C),
  clientCost: obj(() => SClientCost_GameDef_S2C),
}) {}
