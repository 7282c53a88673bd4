import { list, message, obj, question, string, uint32 } from "@/extension/socket/fields";
import { SClientCost_GameDef_S2C, SClientReward_GameDef_S2C, SReward_GameDef_S2C } from "./GameDefProto";

/** A number of things from a stack. */
export class DecomposeCoreInfo_Decompose_S2C extends message({ uuid: string, num: uint32 }) {}
/** Things to decompose, all of one entity type. */
export class DecomposeInfo_Decompose_S2C extends message({ type: uint32, list: list(obj(() => DecomposeCoreInfo_Decompose_S2C)) }) {}
export class GetDecomposeInfo_Decompose_C2S extends question({}) {}
export class GetDecomposeInfoR_Decompose_S2C extends message({ err: uint32 }) {}
export class GetDecomposeRewards_Decompose_C2S extends message({ type: uint32 }) {}
export class GetDecomposeRewardsR_Decompose_S2C extends message({ err: uint32 }) {}
export class Decompose_Decompose_C2S extends message({ info: obj(() => DecomposeInfo_Decompose_S2C) }) {}
export class DecomposeR_Decompose_S2C extends message({
  err: uint32,
  clientCost: obj(() => SClientCost_GameDef_S2C),
  clientReward: obj(() => SClientReward_GameDef_S2C),
}) {}
export class DecomposePreview_Decompose_C2S extends question({ info: obj(() => DecomposeInfo_Decompose_S2C) }) {}
export class DecomposePreviewR_Decompose_S2C extends message({ err: uint32, rewards: list(obj(() => SReward_GameDef_S2C)) }) {}
