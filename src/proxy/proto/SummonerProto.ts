import { int32, list, message, obj, question, uint32 } from "@/extension/socket/fields";
import { SClientCost_GameDef_S2C, Summoner_GameDef_S2C } from "./GameDefProto";

const err = int32;
const clientCost = obj(() => SClientCost_GameDef_S2C);
const summonerInfo = obj(() => Summoner_GameDef_S2C);

export class GetSummonerInfo_Summoner_C2S extends question({}) {}
export class GetSummonerInfoR_Summoner_S2C extends message({ err, summonerInfo }) {}
export class UpGradeSummoner_Summoner_C2S extends message({ num: uint32 }) {}
export class UpGradeSummonerR_Summoner_S2C extends message({ err, clientCost, summonerInfo }) {}
export class UpSectionSummoner_Summoner_C2S extends message({}) {}
export class UpSectionSummonerR_Summoner_S2C extends message({ err, clientCost, summonerInfo }) {}
export class ActivateDestiny_Summoner_C2S extends message({}) {}
export class ActivateDestinyR_Summoner_S2C extends message({ err, clientCost, summonerInfo }) {}
export class ChangeDestinyFormation_Summoner_C2S extends message({ skills: list(uint32) }) {}
export class ChangeDestinyFormationR_Summoner_S2C extends message({ err, summonerInfo }) {}
