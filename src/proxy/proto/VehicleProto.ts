import { message, obj, question, string, uint32 } from "@/extension/socket/fields";
import { SClientCost_GameDef_S2C, SClientReward_GameDef_S2C, Summoner_GameDef_S2C, VehicleInfo_GameDef_S2C } from "./GameDefProto";

const err = uint32;
const clientCost = obj(() => SClientCost_GameDef_S2C);
const vehicleInfo = obj(() => VehicleInfo_GameDef_S2C);

export class getVehicleInfo_Vehicle_C2S extends question({}) {}
export class getVehicleInfoR_Vehicle_S2C extends message({ err, vehicleInfo }) {}
/** Upgrades by `lv` steps. */
export class vehicleUpGrade_Vehicle_C2S extends message({ lv: uint32 }) {}
export class vehicleUpGradeR_Vehicle_S2C extends message({ err, clientCost, vehicleInfo }) {}
export class vehicleUpStarLv_Vehicle_C2S extends message({ code: uint32 }) {}
export class vehicleUpStarLvR_Vehicle_S2C extends message({ err, clientCost, vehicleInfo }) {}
/** A `code` of 0 dismounts the hero. */
export class vehiclePutOn_Vehicle_C2S extends message({ code: uint32, heroUuid: string }) {}
export class vehiclePutOnR_Vehicle_S2C extends message({ err, vehicleInfo }) {}
export class vehicleRollBack_Vehicle_C2S extends message({ code: uint32 }) {}
export class vehicleRollBackR_Vehicle_S2C extends message({
  err,
  clientCost,
  clientReward: obj(() => SClientReward_GameDef_S2C),
  vehicleInfo,
}) {}
export class vehiclePutOnSummoner_Vehicle_C2S extends message({ code: uint32 }) {}
export class vehiclePutOnSummonerR_Vehicle_S2C extends message({ err, summonerInfo: obj(() => Summoner_GameDef_S2C) }) {}
export class vehicleListP_Vehicle_S2C extends message({ vehicleInfo }) {}
export class vehicleRefine_Vehicle_C2S extends message({ lv: uint32 }) {}
export class vehicleRefineR_Vehicle_S2C extends message({ err, vehicleInfo, clientCost }) {}
