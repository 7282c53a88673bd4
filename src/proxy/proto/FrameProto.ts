import { list, message, obj, question, string, uint32, uint64 } from "@/extension/socket/fields";
import { SClientCost_GameDef_S2C, SClientReward_GameDef_S2C } from "./GameDefProto";

/** An owned avatar frame. An `expiredDt` of 0 means never. */
export class FrameInfo_Frame_S2C extends message({ frameId: uint64, expiredDt: uint64 }) {}
export class GetFrameInfo_Frame_C2S extends question({}) {}
export class GetFrameInfoR_Frame_S2C extends message({ err: uint32, frameList: list(obj(() => FrameInfo_Frame_S2C)) }) {}
export class ActivateFrame_Frame_C2S extends message({ frameId: uint64 }) {}
export class ActivateFrameR_Frame_S2C extends message({
  err: uint32,
  clientReward: obj(() => SClientReward_GameDef_S2C),
  clientCost: obj(() => SClientCost_GameDef_S2C),
}) {}
/** All owned frames, and the worn one: "" or "0" for none. */
export class PushFrameInfoP_Frame_S2C extends message({ frameList: list(obj(() => FrameInfo_Frame_S2C)), frame: string }) {}
