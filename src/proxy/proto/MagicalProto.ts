import { list, message, obj, question, string, uint32 } from "@/extension/socket/fields";
import {
  Magical_GameDef_S2C, SClientCost_GameDef_S2C, SClientReward_GameDef_S2C, SClientRewardPreview_GameDef_S2C, UuidCostInfo_GameDef_S2C,
} from "./GameDefProto";

export enum MagicalType_Magical_Enum {
  /** Worn by heroes. */
  Normal = 1,
  /** Material for others' experience. */
  Exp = 2,
}

/** New and changed treasures. Consumed ones are listed in the cost. */
const changed = {
  err: uint32,
  magicalList: list(obj(() => Magical_GameDef_S2C)),
  clientCost: obj(() => SClientCost_GameDef_S2C),
  clientReward: obj(() => SClientReward_GameDef_S2C),
};
const uuidInfo = list(obj(() => UuidCostInfo_GameDef_S2C));
const preview = { err: uint32, clientRewardPreview: obj(() => SClientRewardPreview_GameDef_S2C) };
const historyList = list(obj(() => MagicalHistoryInfo_Magical_S2C));

/** Highest star that a treasure of this code has ever had. */
export class MagicalHistoryInfo_Magical_S2C extends message({ code: uint32, starLevel: uint32 }) {}
/** Stars claimed in the handbook, by treasure. */
export class MagicalPointList_Magical_S2C extends message({ code: uint32, points: list(uint32) }) {}
export class GetMagicalInfo_Magical_C2S extends question({}) {}
export class GetMagicalInfoR_Magical_S2C extends message({
  err: uint32,
  magicalList: list(obj(() => Magical_GameDef_S2C)),
  historyList,
  pointList: list(obj(() => MagicalPointList_Magical_S2C)),
}) {}
export class PutOnMagical_Magical_C2S extends message({ uuid: string, heroUuid: string }) {}
export class PutOnMagicalR_Magical_S2C extends message(changed) {}
export class PutDownMagical_Magical_C2S extends message({ uuid: string }) {}
export class PutDownMagicalR_Magical_S2C extends message(changed) {}
export class UpGradeMagical_Magical_C2S extends message({ uuid: string, uuidInfo }) {}
export class UpGradeMagicalR_Magical_S2C extends message(changed) {}
export class UpStarMagical_Magical_C2S extends message({ uuid: string, pos: uint32, uuidInfo }) {}
export class UpStarMagicalR_Magical_S2C extends message(changed) {}
export class EngraveMagical_Magical_C2S extends message({ uuid: string, itemCode: uint32, pos: uint32 }) {}
export class EngraveMagicalR_Magical_S2C extends message(changed) {}
export class RollbackMagical_Magical_C2S extends message({ uuid: string }) {}
export class RollbackMagicalR_Magical_S2C extends message(changed) {}
export class RollbackMagicalPreview_Magical_C2S extends question({ uuid: string }) {}
export class RollbackMagicalPreviewR_Magical_S2C extends message(preview) {}
export class PushMagicalListP_Magical_S2C extends message({ magicalList: list(obj(() => Magical_GameDef_S2C)) }) {}
export class ActivateMagicalHandbook_Magical_C2S extends message({ code: uint32, starLevel: uint32 }) {}
export class ActivateMagicalHandbookR_Magical_S2C extends message({ err: uint32, pointInfo: obj(() => MagicalPointList_Magical_S2C) }) {}
export class MagicalHistoryListP_Magical_S2C extends message({ historyList }) {}
export class UpGradeReformMagical_Magical_C2S extends message({ uuid: string }) {}
export class UpGradeReformMagicalR_Magical_S2C extends message(changed) {}
export class UpSectionReformMagical_Magical_C2S extends message({ uuid: string, uuidInfos: uuidInfo }) {}
export class UpSectionReformMagicalR_Magical_S2C extends message(changed) {}
export class RollbackMagicalReform_Magical_C2S extends message({ uuid: string }) {}
export class RollbackMagicalReformR_Magical_S2C extends message({
  err: uint32,
  clientReward: obj(() => SClientReward_GameDef_S2C),
  clientCost: obj(() => SClientCost_GameDef_S2C),
  magical: obj(() => Magical_GameDef_S2C),
}) {}
export class RollbackMagicalReformPreview_Magical_C2S extends question({ uuid: string }) {}
export class RollbackMagicalReformPreviewR_Magical_S2C extends message(preview) {}
export class UpstarReformMagical_Magical_C2S extends message({ uuid: string }) {}
export class UpstarReformMagicalR_Magical_S2C extends message(changed) {}
