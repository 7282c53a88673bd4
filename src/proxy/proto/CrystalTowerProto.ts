import { int32, list, message, obj, question, uint32 } from "@/extension/socket/fields";
import { SClientCost_GameDef_S2C, SClientReward_GameDef_S2C } from "./GameDefProto";

/** `targeted`: claimed score targets. */
export class SCrystalTower_CrystalTower_S2C extends message({ targeted: list(uint32) }) {}
export class GetCrystalTowerInfo_CrystalTower_C2S extends question({}) {}
export class GetCrystalTowerInfoR_CrystalTower_S2C extends message({ err: int32, info: obj(() => SCrystalTower_CrystalTower_S2C) }) {}
export class ReceiveTargetReward_CrystalTower_C2S extends message({ code: int32 }) {}
export class ReceiveTargetRewardR_CrystalTower_S2C extends message({
  err: int32,
  info: obj(() => SCrystalTower_CrystalTower_S2C),
  clientReward: obj(() => SClientReward_GameDef_S2C),
  clientCost: obj(() => SClientCost_GameDef_S2C),
}) {}
