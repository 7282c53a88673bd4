import { int64, list, map, message, obj, question, string, uint32, uint64 } from "@/extension/socket/fields";
import { BaseInfo_GameDef_S2C, SClientCost_GameDef_S2C, SClientReward_GameDef_S2C, SReward_GameDef_S2C } from "./GameDefProto";

/** `Normal` sections show the server's rounds; in `New` ones the client decides the fight. */
export enum HangUpSystemSectionType_HangUpSystem_Enum {
  Normal = 0,
  New = 1,
}

/** Earnings since the last collection (`hangUpLGDt`), for at most `hangUpLimit` seconds. */
export class HangUpInfo_HangUpSystem_S2C extends message({
  hangUpRewards: list(obj(() => SReward_GameDef_S2C)),
  hangUpLGDt: uint64,
  hangUpLimit: uint64,
  hangUpInviteList: list(obj(() => BaseInfo_GameDef_S2C)),
  /** Time of the last advertisement for earnings, and the number watched today. */
  hangUpADDt: uint64,
  hangUpADTimes: uint32,
  emoji: uint32,
  activatedEmoji: list(uint32),
}) {}
/**
 * Progress in the idle stages: current section and round, highest section reached (`record`), and sections whose achievement has been
 * claimed (`targeted`).
 */
export class ChallengeInfo_HangUpSystem_S2C extends message({
  sectionId: uint32,
  round: uint32,
  record: uint32,
  /** A single torch despite the name. */
  turretList: obj(() => TurretInfo_HangUpSystem_S2C),
  targeted: list(uint32),
}) {}

const earned = { err: uint32, clientReward: obj(() => SClientReward_GameDef_S2C), hangupInfo: obj(() => HangUpInfo_HangUpSystem_S2C) };
const stage = { err: uint32, clientReward: obj(() => SClientReward_GameDef_S2C), challengeInfo: obj(() => ChallengeInfo_HangUpSystem_S2C) };

export class GetHangUpSystemInfo_HangUpSystem_C2S extends question({}) {}
export class GetHangUpSystemInfoR_HangUpSystem_S2C extends message({ ...stage, hangupInfo: obj(() => HangUpInfo_HangUpSystem_S2C) }) {}
export class GetHangUpInfo_HangUpSystem_C2S extends question({}) {}
export class GetHangUpInfoR_HangUpSystem_S2C extends message({ err: uint32, hangupInfo: obj(() => HangUpInfo_HangUpSystem_S2C) }) {}
export class GetHangUpRewards_HangUpSystem_C2S extends message({}) {}
export class GetHangUpRewardsR_HangUpSystem_S2C extends message(earned) {}
/** `livesList`: remaining lives of the attacking side, by entity id. */
export class DealBattleResult_HangUpSystem_C2S extends message({
  result: uint32,
  clickNum: uint32,
  battleUuid: string,
  livesList: map(uint32, int64),
}) {}
export class DealBattleResultR_HangUpSystem_S2C extends message(stage) {}
export class HangUpRewardP_HangUpSystem_S2C extends message({ clientReward: obj(() => SClientReward_GameDef_S2C) }) {}
export class Challenge_HangUpSystem_C2S extends message({}) {}
export class ChallengeR_HangUpSystem_S2C extends message({ err: uint32 }) {}
/** A torch and its end. */
export class TurretInfo_HangUpSystem_S2C extends message({ code: uint32, endDt: uint64 }) {}
export class UseTurret_HangUpSystem_C2S extends message({ code: uint32, num: uint32 }) {}
export class UseTurretR_HangUpSystem_S2C extends message({
  err: uint32,
  turret: obj(() => TurretInfo_HangUpSystem_S2C),
  clientCost: obj(() => SClientCost_GameDef_S2C),
}) {}
export class GetAchievementRewards_HangUpSystem_C2S extends message({ sectionId: uint32 }) {}
export class GetAchievementRewardsR_HangUpSystem_S2C extends message(stage) {}
export class DealOfflineHangUp_HangUpSystem_C2S extends message({}) {}
/** `sectionId` is the number of sections passed while offline. */
export class DealOfflineHangUpR_HangUpSystem_S2C extends message({ ...stage, sectionId: uint32 }) {}
export class PushHangUpInfoP_HangUpSystem_S2C extends message({ hangupInfo: obj(() => HangUpInfo_HangUpSystem_S2C) }) {}
export class ClickWeChatHangUpLink_HangUpSystem_C2S extends message({ playerId: uint64 }) {}
export class ClickWeChatHangUpLinkR_HangUpSystem_S2C extends message({ err: uint32 }) {}
export class GetADHangUpRewards_HangUpSystem_C2S extends message({}) {}
export class GetADHangUpRewardsR_HangUpSystem_S2C extends message(earned) {}
export class RequestStartTurret_HangUpSystem_C2S extends message({}) {}
export class RequestStartTurretR_HangUpSystem_S2C extends message({ err: uint32, code: uint32, endDt: uint64 }) {}
export class RequestStopTurret_HangUpSystem_C2S extends message({}) {}
export class RequestStopTurretR_HangUpSystem_S2C extends message({ err: uint32 }) {}
export class ChangeEmoji_HangUpSystem_C2S extends message({ emoji: uint32 }) {}
export class ChangeEmojiR_HangUpSystem_S2C extends message({ err: uint32, emoji: uint32 }) {}
export class ActivateEmoji_HangUpSystem_C2S extends message({ emoji: uint32 }) {}
export class ActivateEmojiR_HangUpSystem_S2C extends message({ err: uint32, activatedEmoji: list(uint32) }) {}
