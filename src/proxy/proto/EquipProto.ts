import { list, message, obj, question, string, uint32 } from "@/extension/socket/fields";
import { Equip_GameDef_S2C, SClientCost_GameDef_S2C, SClientReward_GameDef_S2C, SClientRewardPreview_GameDef_S2C } from "./GameDefProto";

const equipList = list(obj(() => Equip_GameDef_S2C));
const paid = { err: uint32, clientCost: obj(() => SClientCost_GameDef_S2C), equipList };
const returned = { err: uint32, clientReward: obj(() => SClientReward_GameDef_S2C), equipList };
const preview = { err: uint32, rewardPreview: obj(() => SClientRewardPreview_GameDef_S2C) };

export class GetEquipInfo_Equip_C2S extends question({}) {}
export class GetEquipInfoR_Equip_S2C extends message({ err: uint32, equipList }) {}
/** Raises a piece by `num` levels. */
export class EquipUpGrade_Equip_C2S extends message({ uuid: string, num: uint32 }) {}
export class EquipUpGradeR_Equip_S2C extends message(paid) {}
export class EquipUpSection_Equip_C2S extends message({ uuid: string }) {}
export class EquipUpSectionR_Equip_S2C extends message(paid) {}
export class EquipInfoP_Equip_S2C extends message({ equipList }) {}
export class RollBackEquip_Equip_C2S extends message({ uuid: string }) {}
export class RollBackEquipR_Equip_S2C extends message(returned) {}
export class RollBackEquipPreview_Equip_C2S extends question({ uuid: string }) {}
export class RollBackEquipPreviewR_Equip_S2C extends message(preview) {}
/** Upgrades all of a hero's pieces as far as the player can pay. */
export class EquipOneKeyUpGrade_Equip_C2S extends message({ heroUuid: string }) {}
export class EquipOneKeyUpGradeR_Equip_S2C extends message(paid) {}
export class OneKeyRollBackEquipPreview_Equip_C2S extends question({ heroUuid: string }) {}
export class OneKeyRollBackEquipPreviewR_Equip_S2C extends message(preview) {}
export class OneKeyRollBackEquip_Equip_C2S extends message({ heroUuid: string }) {}
export class OneKeyRollBackEquipR_Equip_S2C extends message(returned) {}
