import { list, message, obj, question, string, uint32, uint64 } from "@/extension/socket/fields";
import { HeroDerma_GameDef_S2C, SClientCost_GameDef_S2C, SClientReward_GameDef_S2C } from "./GameDefProto";

const skins = list(obj(() => HeroDerma_GameDef_S2C));

/** A skin that the player has owned. */
export class DermaHistoryInfo_HeroDerma_S2C extends message({ code: uint32, dt: uint64 }) {}
export class GetHeroDermaInfo_HeroDerma_C2S extends question({}) {}
/** `handbookList`: skins whose handbook entry has been claimed. */
export class GetHeroDermaInfoR_HeroDerma_S2C extends message({
  err: uint32,
  dermaList: skins,
  historyList: list(obj(() => DermaHistoryInfo_HeroDerma_S2C)),
  handbookList: list(uint32),
}) {}
export class HeroDermaActivate_HeroDerma_C2S extends message({ code: uint32 }) {}
export class HeroDermaActivateR_HeroDerma_S2C extends message({
  err: uint32,
  clientReward: obj(() => SClientReward_GameDef_S2C),
  clientCost: obj(() => SClientCost_GameDef_S2C),
}) {}
export class HeroDermaPutOn_HeroDerma_C2S extends message({ code: uint32, heroUuid: string }) {}
export class HeroDermaPutOnR_HeroDerma_S2C extends message({ err: uint32 }) {}
export class HeroDermaPutDown_HeroDerma_C2S extends message({ heroUuid: string }) {}
export class HeroDermaPutDownR_HeroDerma_S2C extends message({ err: uint32 }) {}
export class HeroDermaListP_HeroDerma_S2C extends message({ dermaList: skins }) {}
export class HeroDermaHistoryListP_HeroDerma_S2C extends message({ historyList: list(obj(() => DermaHistoryInfo_HeroDerma_S2C)) }) {}
export class HeroDermaHandbookActivate_HeroDerma_C2S extends message({ code: uint32 }) {}
export class HeroDermaHandbookActivateR_HeroDerma_S2C extends message({
  err: uint32,
  clientReward: obj(() => SClientReward_GameDef_S2C),
  code: uint32,
}) {}
export class HeroDermaHandbookP_HeroDerma_S2C extends message({ handbookList: list(uint32) }) {}
