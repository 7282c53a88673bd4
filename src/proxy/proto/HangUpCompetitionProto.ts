import { bool, int32, int64, list, map, message, obj, string, uint32, uint64 } from "@/extension/socket/fields";
import { SClientCost_GameDef_S2C, SClientReward_GameDef_S2C } from "./GameDefProto";

export enum HangUpCompetitionStatus_HangUpCompetition_Enum { None, Enrol, Prepare, Competition, Account }

/** Effect of an encounter's buff: raises all attributes, or the sections' rewards. */
export enum HangUpCompetitionBuff_HangUpCompetition_Enum {
  Attr = 1,
  Profit = 2,
}

/** Reward of an advertisement: higher attributes, coins at once, or a higher coin income. */
export enum HangUpCompetitionAdRewardType_HangUpCompetition_Enum {
  Attr = 1,
  Reward = 2,
  Profit = 3,
}

const reward = obj(() => SClientReward_GameDef_S2C);
const cost = obj(() => SClientCost_GameDef_S2C);
const challengeInfo = obj(() => ChallengeInfo_HangUpCompetition_S2C);
const competitionInfo = obj(() => CompetitionInfo_HangUpCompetition_S2C);
const inspireInfo = obj(() => InspireInfo_HangUpCompetition_S2C);
const buffInfos = list(obj(() => EncounterBuff_HangUpCompetition_S2C));
const adInfo = obj(() => HangUpCompetitionAdInfo_HangUpCompetition_S2C);

/** Whether the player takes part in this week's race. */
export class CompetitionInfo_HangUpCompetition_S2C extends message({ hadEnrolled: bool }) {}
/** Like that of the idle stages. `targeted`: sections whose reward has been claimed. */
export class ChallengeInfo_HangUpCompetition_S2C extends message({
  sectionId: uint32,
  round: uint32,
  record: uint32,
  /** A single torch despite the name. */
  turretList: obj(() => TurretInfo_HangUpCompetition_S2C),
  targeted: list(uint32),
}) {}
/** Also pays what the team has earned without the player. */
export class GetHangUpCompetitionInfo_HangUpCompetition_C2S extends message({}) {}
export class GetHangUpCompetitionInfoR_HangUpCompetition_S2C extends message({
  err: uint32, challengeInfo, competitionInfo, inspireInfo, buffInfos, adInfo,
}) {}
export class Enrol_HangUpCompetition_C2S extends message({}) {}
export class EnrolR_HangUpCompetition_S2C extends message({ err: int32, competitionInfo }) {}
export class DealBattleResult_HangUpCompetition_C2S extends message({
  result: uint32,
  clickNum: uint32,
  battleUuid: string,
  livesList: map(uint32, int64),
}) {}
export class DealBattleResultR_HangUpCompetition_S2C extends message({
  err: int32, challengeInfo, clientReward: reward, prediction: obj(() => EncounterPrediction_HangUpCompetition_S2C), buffInfos,
}) {}
export class Challenge_HangUpCompetition_C2S extends message({}) {}
export class ChallengeR_HangUpCompetition_S2C extends message({ err: uint32, challengeInfo }) {}
export class TurretInfo_HangUpCompetition_S2C extends message({ code: uint32, endDt: uint64 }) {}
export class UseTurret_HangUpCompetition_C2S extends message({ code: uint32, num: uint32 }) {}
export class UseTurretR_HangUpCompetition_S2C extends message({
  err: uint32, turret: obj(() => TurretInfo_HangUpCompetition_S2C), clientCost: cost,
}) {}
/** `id`: the section. */
export class GetAchievementRewards_HangUpCompetition_C2S extends message({ id: uint32 }) {}
export class GetAchievementRewardsR_HangUpCompetition_S2C extends message({ err: uint32, clientReward: reward, challengeInfo }) {}
export class DealOfflineHangUp_HangUpCompetition_C2S extends message({}) {}
/** `sectionId` is the number of sections passed while offline. */
export class DealOfflineHangUpR_HangUpCompetition_S2C extends message({ err: uint32, clientReward: reward, sectionId: uint32 }) {}
export class RequestStartTurret_HangUpCompetition_C2S extends message({}) {}
export class RequestStartTurretR_HangUpCompetition_S2C extends message({ err: uint32, code: uint32, endDt: uint64 }) {}
export class RequestStopTurret_HangUpCompetition_C2S extends message({}) {}
export class RequestStopTurretR_HangUpCompetition_S2C extends message({ err: uint32 }) {}
export class InspireInfo_HangUpCompetition_S2C extends message({ level: uint32 }) {}
export class Inspire_HangUpCompetition_C2S extends message({ count: uint32 }) {}
export class InspireR_HangUpCompetition_S2C extends message({ err: int32, inspireInfo, clientCost: cost }) {}
/** Encounters of the current and the next round; 0 for none. */
export class EncounterPrediction_HangUpCompetition_S2C extends message({ curId: uint32, nextId: uint32 }) {}
export class EncounterBuff_HangUpCompetition_S2C extends message({ id: uint32, endDt: uint64 }) {}
/** `sectionId` is the number of sections passed while offline. */
export class OfflineHangUpCompetitionP_HangUpCompetition_S2C extends message({
  interval: uint64, clientReward: reward, sectionId: uint32,
}) {}
/** Time of the last advertisement, and the number watched: in all, and by type of reward. */
export class HangUpCompetitionAdInfo_HangUpCompetition_S2C extends message({
  watchAdDt: uint64, watchAdTimes: uint32, typeTimes: map(uint32, uint32),
}) {}
export class WatchAd_HangUpCompetition_C2S extends message({ rewardType: uint32 }) {}
export class WatchAdR_HangUpCompetition_S2C extends message({ err: uint32, clientReward: reward, adInfo, buffInfos }) {}
