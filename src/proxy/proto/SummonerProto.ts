import { int32, list, message, obj, uint32 } from "@/extension/socket/fields";
import { SClientCost_GameDef_S2C, Summoner_GameDef_S2C } from "./GameDefProto";

const err = int32;
const clientCost = obj(() => SClientCost_GameDef_S2C);
const summonerInfo = obj(() => Summoner_GameDef_S2C);
/** Learned nodes of the training manual, and the skills by their place in the casting row; 0 for an empty place. */
const destiny = { destinyNum: uint32, skills: list(uint32) };

export class GetSummonerInfo_Summoner_C2S extends message({}) {}
export class GetSummonerInfoR_Summoner_S2C extends message({ err, summonerInfo, ...destiny }) {}
export class UpGradeSummoner_Summoner_C2S extends message({ num: uint32 }) {}
export class UpGradeSummonerR_Summoner_S2C extends message({ err, clientCost, summonerInfo }) {}
export class UpSectionSummoner_Summoner_C2S extends message({}) {}
export class UpSectionSummonerR_Summoner_S2C extends message({ err, clientCost, summonerInfo }) {}
export class ActivateDestiny_Summoner_C2S extends message({}) {}
export class ActivateDestinyR_Summoner_S2C extends message({ err, clientCost, summonerInfo, ...destiny }) {}
export class ChangeDestinyFormation_Summoner_C2S extends message({ skills: list(uint32) }) {}
export class ChangeDestinyFormationR_Summoner_S2C extends message({ err, ...destiny }) {}
