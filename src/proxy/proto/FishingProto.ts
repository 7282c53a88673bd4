import { list, message, obj, question, string, uint32, uint64 } from "@/extension/socket/fields";
import { Fish_GameDef_S2C, SClientCost_GameDef_S2C, SClientReward_GameDef_S2C } from "./GameDefProto";
import { Task_Task_S2C } from "./TaskProto";

export enum EFishType_Fishing_Enum {
  Big = 1,
  Middle = 2,
  Small = 3,
  Biological = 4,
}

export enum EFishingResult_Fishing_Enum {
  Success = 1,
  Break = 2,
  Escape = 3,
}

/** How rerolling a piece's attributes is paid for. */
export enum EFishingEquipRefreshUseType_Fishing_Enum {
  Item = 0,
  Money = 1,
}

/** `code`: entry of the pool from which it was drawn. */
export class FishEquipRefreshAttrInfo_Fishing_S2C extends message({ type: uint32, value: uint32, code: uint32 }) {}
export class FishEquipInfo_Fishing_S2C extends message({
  code: uint32,
  level: uint32,
  currentAttr: list(obj(() => FishEquipRefreshAttrInfo_Fishing_S2C)),
  /** Rerolled attributes, not saved yet. */
  refreshAttr: list(obj(() => FishEquipRefreshAttrInfo_Fishing_S2C)),
}) {}
/** In the reply to a cast, `fish` is the fish on the hook. It has no uuid if it escaped. */
export class FishingSystemInfo_Fishing_S2C extends message({
  power: uint32,
  recoverDt: uint64,
  bait: uint32,
  sceneId: uint32,
  fishingLevel: uint32,
  fishingExp: uint64,
  fishTimes: uint32,
  fishingLevelUpRecord: list(uint32),
  fish: obj(() => Fish_GameDef_S2C),
  /** Purchases of power today. */
  buyTimes: uint32,
  /** End of the last cast. */
  castDt: uint64,
  equips: list(obj(() => FishEquipInfo_Fishing_S2C)),
  /** Activated handbook entries. */
  handBooks: list(uint32),
}) {}
/** Number caught and largest size of a species. */
export class FishHistoryInfo_Fishing_S2C extends message({ code: uint32, num: uint32, size: uint32 }) {}

const info = { err: uint32, fishingInfo: obj(() => FishingSystemInfo_Fishing_S2C) };
const fishes = { fishes: list(obj(() => Fish_GameDef_S2C)) };
const paid = { clientCost: obj(() => SClientCost_GameDef_S2C) };
const rewarded = { ...paid, clientReward: obj(() => SClientReward_GameDef_S2C) };
const equip = { err: uint32, fishEquip: obj(() => FishEquipInfo_Fishing_S2C) };
const power = { err: uint32, powerInfo: obj(() => PowerInfo_Fishing_S2C) };

export class GetFishingSystemInfo_Fishing_C2S extends question({}) {}
export class GetFishingSystemInfoR_Fishing_S2C extends message(info) {}
export class GetFishingHistoryInfo_Fishing_C2S extends question({}) {}
export class GetFishingHistoryInfoR_Fishing_S2C extends message({
  err: uint32,
  historyInfos: list(obj(() => FishHistoryInfo_Fishing_S2C)),
}) {}
export class UpLevel_Fishing_C2S extends message({}) {}
export class UpLevelR_Fishing_S2C extends message(info) {}
export class UseBait_Fishing_C2S extends message({ code: uint32 }) {}
export class UseBaitR_Fishing_S2C extends message({ err: uint32, bait: uint32 }) {}
export class Fishing_Fishing_C2S extends message({}) {}
export class FishingR_Fishing_S2C extends message({
  ...info,
  newHistoryInfo: obj(() => FishHistoryInfo_Fishing_S2C),
  result: uint32,
}) {}
/** Either one `uuid` or several `uuids`. */
export class SellFish_Fishing_C2S extends message({ uuid: string, uuids: list(string) }) {}
export class SellFishR_Fishing_S2C extends message({ err: uint32, ...rewarded }) {}
export class PlaceFish_Fishing_C2S extends message({}) {}
export class PlaceFishR_Fishing_S2C extends message({ err: uint32 }) {}
export class FishingEquipUpGrade_Fishing_C2S extends message({ code: uint32 }) {}
export class FishingEquipUpGradeR_Fishing_S2C extends message({ ...equip, ...paid }) {}
export class FishingEquipRefreshAttr_Fishing_C2S extends message({ code: uint32, useType: uint32 }) {}
export class FishingEquipRefreshAttrR_Fishing_S2C extends message({ ...equip, ...paid }) {}
export class FishingEquipSaveAttr_Fishing_C2S extends message({ code: uint32 }) {}
export class FishingEquipSaveAttrR_Fishing_S2C extends message(equip) {}
export class FishingToGround_Fishing_C2S extends message({ sceneId: uint32 }) {}
export class FishingToGroundR_Fishing_S2C extends message({ err: uint32, sceneId: uint32 }) {}
/** `code`: the order; `uuid`: the fish. */
export class FishingDailyTaskCommit_Fishing_C2S extends message({ code: uint32, uuid: string }) {}
export class FishingDailyTaskCommitR_Fishing_S2C extends message({ err: uint32, task: obj(() => Task_Task_S2C), ...rewarded }) {}
export class FishingDebugInfoP_Fishing_S2C extends message({ infos: list(string) }) {}
export class ActiveHandBook_Fishing_C2S extends message({ code: uint32 }) {}
export class ActiveHandBookR_Fishing_S2C extends message({ err: uint32, code: uint32 }) {}
export class FishingLevelUpP_Fishing_S2C extends message({ fishingLevel: uint32, fishingExp: uint64 }) {}
export class FishingPowerP_Fishing_S2C extends message({ powerInfo: obj(() => PowerInfo_Fishing_S2C) }) {}
export class GetFishList_Fishing_C2S extends question({}) {}
export class GetFishListR_Fishing_S2C extends message({ err: uint32, ...fishes }) {}
export class FishListP_Fishing_S2C extends message(fishes) {}
export class PowerInfo_Fishing_S2C extends message({ power: uint32, recoverDt: uint64, buyTimes: uint32 }) {}
export class BuyPower_Fishing_C2S extends message({ num: uint32 }) {}
export class BuyPowerR_Fishing_S2C extends message({ ...power, ...paid }) {}
export class GetHandbookTargetReward_Fishing_C2S extends message({ code: uint32 }) {}
export class GetHandbookTargetRewardR_Fishing_S2C extends message({ err: uint32, code: uint32, ...rewarded }) {}
export class UpgradeFishingLevel_Fishing_C2S extends message({}) {}
export class UpgradeFishingLevelR_Fishing_S2C extends message(info) {}
export class GetPowerInfo_Fishing_C2S extends question({}) {}
export class GetPowerInfoR_Fishing_S2C extends message(power) {}
