import { bool, int32, list, map, message, obj, question, string, uint32, uint64 } from "@/extension/socket/fields";
import { SClientCost_GameDef_S2C, SClientReward_GameDef_S2C } from "./GameDefProto";

export enum CanyonStatusType_Canyon_Enum {
  Zero = 0,
  Challenging = 1,
}

export enum CanyonHeroPutDownType_Canyon_Enum {
  Zero = 0,
  Lossless = 1,
}

export enum CanyonRewardType_Canyon_Enum {
  Zero = 0,
  /** The rewards of the run's stages. */
  Stage = 1,
}

const state = { err: int32, canyonInfo: obj(() => CanyonInfo_Canyon_S2C) };
const paid = { ...state, clientReward: obj(() => SClientReward_GameDef_S2C) };
const buffs = list(obj(() => CanyonBuff_Canyon_S2C));

/** A row of `CanyonLevelLO`. */
export class CanyonBuff_Canyon_S2C extends message({ subType: uint32, level: uint32 }) {}
/** Buffs to choose one from. `num` is the number of choices left, including this one. */
export class BuffPool_Canyon_S2C extends message({ buffs, num: uint32 }) {}
/** A reward of the run that hasn't been paid out yet. */
export class CanyonLastestRewardInfo_Canyon_S2C extends message({ type: uint32, code: uint32, num: uint64 }) {}
/** `stageId`: next stage; `hStageId`: highest stage ever cleared; `isNewRound`: 0 during a run. */
export class StageInfo_Canyon_S2C extends message({
  stageId: uint32, hStageId: uint32, cTimes: uint32, purchaseNum: uint32, isNewRound: uint32, status: int32,
}) {}
/** `isFought`: a battle has been fought, but its result hasn't been processed. */
export class ChallengeInfo_Canyon_S2C extends message({
  buffs, pool: obj(() => BuffPool_Canyon_S2C), rewards: list(obj(() => CanyonLastestRewardInfo_Canyon_S2C)), isFought: bool,
}) {}
export class CanyonInfo_Canyon_S2C extends message({
  stageInfo: obj(() => StageInfo_Canyon_S2C), challengeInfo: obj(() => ChallengeInfo_Canyon_S2C),
}) {}
export class GetCanyonInfo_Canyon_C2S extends question({}) {}
export class GetCanyonInfoR_Canyon_S2C extends message(state) {}
export class Challenge_Canyon_C2S extends message({}) {}
export class ChallengeR_Canyon_S2C extends message(state) {}
export class DealBattleResult_Canyon_C2S extends message({}) {}
/** `isOver`: the run has ended, and its rewards are paid. */
export class DealBattleResultR_Canyon_S2C extends message({ ...paid, isOver: bool }) {}
export class Sweep_Canyon_C2S extends message({}) {}
export class SweepR_Canyon_S2C extends message(paid) {}
export class ChooseBuff_Canyon_C2S extends message({ subType: uint32 }) {}
export class ChooseBuffR_Canyon_S2C extends message(state) {}
export class ReceiveRewards_Canyon_C2S extends message({ type: int32 }) {}
export class ReceiveRewardsR_Canyon_S2C extends message(paid) {}
export class BuyCount_Canyon_C2S extends message({ num: uint32 }) {}
export class BuyCountR_Canyon_S2C extends message({ ...state, clientCost: obj(() => SClientCost_GameDef_S2C) }) {}
export class PushStageInfoP_Canyon_S2C extends message({ stageInfo: obj(() => StageInfo_Canyon_S2C) }) {}
export class PushBuffPoolP_Canyon_S2C extends message({ pool: obj(() => BuffPool_Canyon_S2C) }) {}
export class EnterInto_Canyon_C2S extends message({ formation: map(uint32, string) }) {}
export class EnterIntoR_Canyon_S2C extends message(state) {}
export class CanyonInfoP_Canyon_S2C extends message({ canyonInfo: obj(() => CanyonInfo_Canyon_S2C) }) {}
export class FixHero_Canyon_C2S extends message({}) {}
export class FixHeroR_Canyon_S2C extends message({ err: int32 }) {}
export class BuffModificationP_Canyon_S2C extends message({ challengeInfo: obj(() => ChallengeInfo_Canyon_S2C) }) {}
export class DealSweepBuff_Canyon_C2S extends message({}) {}
export class DealSweepBuffR_Canyon_S2C extends message(state) {}
export class ChooseBuffByOneKey_Canyon_C2S extends message({}) {}
/** `buffs`: the buffs chosen. */
export class ChooseBuffByOneKeyR_Canyon_S2C extends message({ ...state, buffs }) {}
