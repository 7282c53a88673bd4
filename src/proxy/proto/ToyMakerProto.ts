import { list, message, obj, question, uint32 } from "@/extension/socket/fields";
import { SClientCost_GameDef_S2C, SClientReward_GameDef_S2C } from "./GameDefProto";

/** A claw machine. `times`: number of grabs; `hTimes`: number of advanced grabs; `grade`: last reward claimed. */
export class SToyMaker_ToyMaker_S2C extends message({ code: uint32, hTimes: uint32, times: uint32, grade: uint32 }) {}
export class GetToyMakerInfo_ToyMaker_C2S extends question({ code: uint32 }) {}
export class GetToyMakerInfoR_ToyMaker_S2C extends message({ err: uint32, toyMakers: list(obj(() => SToyMaker_ToyMaker_S2C)) }) {}
export class Make_ToyMaker_C2S extends message({ code: uint32, num: uint32 }) {}
/** `bingo`: colour of the best toy, 0 for none. */
export class MakeR_ToyMaker_S2C extends message({
  err: uint32,
  toyMaker: obj(() => SToyMaker_ToyMaker_S2C),
  clientReward: obj(() => SClientReward_GameDef_S2C),
  clientCost: obj(() => SClientCost_GameDef_S2C),
  bingo: uint32,
}) {}
export class ReceiveGradeReward_ToyMaker_C2S extends message({ code: uint32 }) {}
export class ReceiveGradeRewardR_ToyMaker_S2C extends message({
  err: uint32,
  toyMaker: obj(() => SToyMaker_ToyMaker_S2C),
  clientReward: obj(() => SClientReward_GameDef_S2C),
}) {}
