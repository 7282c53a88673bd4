import { int32, list, message, obj, question, uint32, uint64 } from "@/extension/socket/fields";
import { SBattleInfoP_Battle_S2C } from "./BattleProto";
import { BaseInfo_GameDef_S2C, SClientCost_GameDef_S2C, SClientReward_GameDef_S2C } from "./GameDefProto";

const state = { err: int32, info: obj(() => ChampionInfo_Champion_S2C) };

/** A floor whose chest has been opened. */
export class ChampionAchievementInfo_Champion_S2C extends message({ id: uint32 }) {}
/** `count`: challenges left; `recoverDt`: start of the current recovery interval; `buyCount`: challenges bought today. */
export class ChallengeInfo_Champion_S2C extends message({ count: uint32, recoverDt: uint32, buyCount: uint32 }) {}
/** `id`: the next floor to fight for. */
export class ChampionInfo_Champion_S2C extends message({
  id: uint32,
  challengeInfo: obj(() => ChallengeInfo_Champion_S2C),
  achievementList: list(obj(() => ChampionAchievementInfo_Champion_S2C)),
}) {}
export class Champion_Champion_C2S extends message({}) {}
export class ChampionR_Champion_S2C extends message(state) {}
export class ChampionAchievement_Champion_C2S extends message({ id: uint32 }) {}
export class ChampionAchievementR_Champion_S2C extends message({ ...state, clientReward: obj(() => SClientReward_GameDef_S2C) }) {}
export class ChampionBattle_Champion_C2S extends message({}) {}
export class ChampionBattleR_Champion_S2C extends message({ err: int32 }) {}
export class PushChampionInfoP_Champion_S2C extends message({ info: obj(() => ChampionInfo_Champion_S2C) }) {}
export class BuyChallengeCount_Champion_C2S extends message({ num: uint32 }) {}
export class BuyChallengeCountR_Champion_S2C extends message({ ...state, clientCost: obj(() => SClientCost_GameDef_S2C) }) {}
/** A battle without its rounds. */
export class ChampionBattleRecord_Champion_S2C extends message({ battle: obj(() => SBattleInfoP_Battle_S2C) }) {}
/** A player who has passed a floor, and the battle. */
export class PassInfo_Champion_S2C extends message({
  baseInfo: obj(() => BaseInfo_GameDef_S2C), fightCap: uint64, record: obj(() => ChampionBattleRecord_Champion_S2C),
}) {}
export class GetPassStageInfo_Champion_C2S extends question({ id: uint32 }) {}
export class GetPassStageInfoR_Champion_S2C extends message({ err: int32, passList: list(obj(() => PassInfo_Champion_S2C)) }) {}
