import { list, message, obj, question, uint32, uint64 } from "@/extension/socket/fields";
import { SClientCost_GameDef_S2C, SClientReward_GameDef_S2C, Summoner_GameDef_S2C, SummonerDerma_GameDef_S2C } from "./GameDefProto";

const err = uint32;
const historyList = list(obj(() => DermaHistoryInfo_SummonerDerma_S2C));

/** A skin that the player has owned. */
export class DermaHistoryInfo_SummonerDerma_S2C extends message({ code: uint32, dt: uint64 }) {}
export class GetSummonerDermaInfo_SummonerDerma_C2S extends question({}) {}
/** `handbookList`: skins whose handbook entry has been claimed. */
export class GetSummonerDermaInfoR_SummonerDerma_S2C extends message({
  err,
  dermaList: list(obj(() => SummonerDerma_GameDef_S2C)),
  historyList,
  handbookList: list(uint32),
}) {}
export class PutOnSummonerDerma_SummonerDerma_C2S extends message({ code: uint32 }) {}
export class PutOnSummonerDermaR_SummonerDerma_S2C extends message({ err, summonerInfo: obj(() => Summoner_GameDef_S2C) }) {}
export class ActivateSummonerDerma_SummonerDerma_C2S extends message({ code: uint32 }) {}
export class ActivateSummonerDermaR_SummonerDerma_S2C extends message({
  err,
  clientReward: obj(() => SClientReward_GameDef_S2C),
  clientCost: obj(() => SClientCost_GameDef_S2C),
}) {}
export class ActivateSummonerDermaHandbook_SummonerDerma_C2S extends message({ code: uint32 }) {}
export class ActivateSummonerDermaHandbookR_SummonerDerma_S2C extends message({ err, code: uint32 }) {}
export class SummonerDermaHistoryListP_SummonerDerma_S2C extends message({ historyList }) {}
