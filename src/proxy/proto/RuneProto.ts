import { list, message, obj, question, string, uint32 } from "@/extension/socket/fields";
import { Rune_GameDef_S2C, SClientCost_GameDef_S2C, SClientReward_GameDef_S2C } from "./GameDefProto";

/** A recipe requires a specific rune, or any of a type and level. */
export enum RuneCombineCostType_Rune_Enum {
  Code = 1,
  TypeLevel = 2,
}

/** Changed runes. A `num` of 0 means that the rune is gone. */
const runeList = list(obj(() => Rune_GameDef_S2C));

export class GetRuneInfo_Rune_C2S extends question({}) {}
export class GetRuneInfoR_Rune_S2C extends message({ err: uint32, runeList }) {}
export class PutOnRune_Rune_C2S extends message({ uuid: string, heroUuid: string, pos: uint32 }) {}
export class PutOnRuneR_Rune_S2C extends message({ err: uint32, runeList }) {}
export class PutDownRune_Rune_C2S extends message({ uuids: list(string) }) {}
export class PutDownRuneR_Rune_S2C extends message({ err: uint32, runeList }) {}
export class RuneListP_Rune_S2C extends message({ runeList }) {}
export class CombineRune_Rune_C2S extends message({ code: uint32, costs: list(string), chosenAttr: uint32 }) {}
export class CombineRuneR_Rune_S2C extends message({
  err: uint32,
  clientCost: obj(() => SClientCost_GameDef_S2C),
  clientReward: obj(() => SClientReward_GameDef_S2C),
}) {}
