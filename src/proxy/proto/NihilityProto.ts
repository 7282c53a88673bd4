import { int32, message, obj, question } from "@/extension/socket/fields";
import { SClientReward_GameDef_S2C } from "./GameDefProto";

export class GetnihilityInfo_Nihility_C2S extends question({}) {}
export class GetnihilityInfoR_Nihility_S2C extends message({ err: int32, id: int32 }) {}
export class Getpassreward_Nihility_C2S extends message({ id: int32 }) {}
export class GetpassrewardR_Nihility_S2C extends message({ err: int32, clientReward: obj(() => SClientReward_GameDef_S2C), id: int32 }) {}
