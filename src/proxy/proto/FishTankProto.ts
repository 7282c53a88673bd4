import { list, map, message, obj, question, string, uint32 } from "@/extension/socket/fields";
import { SClientCost_GameDef_S2C, SClientReward_GameDef_S2C } from "./GameDefProto";

/** A fish, and its slot among those for its type, from 1. */
export class FishTankFish_FishTank_S2C extends message({ uuid: string, pos: uint32 }) {}
export class FishTankFishes_FishTank_S2C extends message({ fishInfo: list(obj(() => FishTankFish_FishTank_S2C)) }) {}
/** `fishInfos` is keyed by type of fish. */
export class FishTankClientInfo_FishTank_S2C extends message({
  heroUuid: string,
  level: uint32,
  fishInfos: map(
    uint32,
    obj(() => FishTankFishes_FishTank_S2C),
  ),
}) {}

const tank = { err: uint32, fishTankClientInfo: obj(() => FishTankClientInfo_FishTank_S2C) };

export class FishTankUpGrade_FishTank_C2S extends message({ heroUuid: string }) {}
export class FishTankUpGradeR_FishTank_S2C extends message({
  ...tank,
  clientReward: obj(() => SClientReward_GameDef_S2C),
  clientCost: obj(() => SClientCost_GameDef_S2C),
}) {}
export class PutInFishTank_FishTank_C2S extends message({ heroUuid: string, uuid: string, pos: uint32 }) {}
export class PutInFishTankR_FishTank_S2C extends message(tank) {}
export class GetFishTankClientInfo_FishTank_C2S extends question({}) {}
export class GetFishTankClientInfoR_FishTank_S2C extends message({
  err: uint32,
  fishTankClientInfo: list(obj(() => FishTankClientInfo_FishTank_S2C)),
}) {}
export class TakeOutFishTank_FishTank_C2S extends message({ heroUuid: string, uuid: string }) {}
export class TakeOutFishTankR_FishTank_S2C extends message(tank) {}
