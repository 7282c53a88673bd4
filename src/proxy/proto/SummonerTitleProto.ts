import { list, message, obj, question, string, uint32, uint64 } from "@/extension/socket/fields";
import { SClientCost_GameDef_S2C, SClientReward_GameDef_S2C, Summoner_GameDef_S2C, SummonerTitle_GameDef_S2C } from "./GameDefProto";

const err = uint32;
const summonerInfo = obj(() => Summoner_GameDef_S2C);
const titleList = list(obj(() => SummonerTitle_GameDef_S2C));
const historyList = list(obj(() => TitleHistoryInfo_SummonerTitle_S2C));

/** A title that the player has owned. */
export class TitleHistoryInfo_SummonerTitle_S2C extends message({ code: uint32, dt: uint64 }) {}
export class GetSummonerTitleInfo_SummonerTitle_C2S extends question({}) {}
export class GetSummonerTitleInfoR_SummonerTitle_S2C extends message({ err, titleList }) {}
/** Without `uuid`, takes the worn title off. */
export class PutOnSummonerTitle_SummonerTitle_C2S extends message({ uuid: string }) {}
export class PutOnSummonerTitleR_SummonerTitle_S2C extends message({ err, summonerInfo, titleList }) {}
export class ActivateSummonerTitle_SummonerTitle_C2S extends message({ id: uint32 }) {}
export class ActivateSummonerTitleR_SummonerTitle_S2C extends message({
  err,
  clientReward: obj(() => SClientReward_GameDef_S2C),
  clientCost: obj(() => SClientCost_GameDef_S2C),
}) {}
export class SummonerTitleHistoryListP_SummonerTitle_S2C extends message({ historyList }) {}
export class PushSummonerTitleInfoP_SummonerTitle_S2C extends message({ titleList, historyList, summonerInfo }) {}
