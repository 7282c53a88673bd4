import { message, obj, question, string, uint32 } from "@/extension/socket/fields";
import { Hero_GameDef_S2C, SClientCost_GameDef_S2C, SClientReward_GameDef_S2C } from "./GameDefProto";

const cost = obj(() => SClientCost_GameDef_S2C);

/** The hero that another one is to become. */
export class ReplaceHeroInfo_Replacement_S2C extends message({ uuid: string, code: uint32 }) {}
export class GetReplaceInfo_Replacement_C2S extends question({}) {}
export class GetReplaceInfoR_Replacement_S2C extends message({ err: uint32, info: obj(() => ReplaceHeroInfo_Replacement_S2C) }) {}
export class ReplaceHero_Replacement_C2S extends message({ uuid: string }) {}
export class ReplaceHeroR_Replacement_S2C extends message({
  err: uint32,
  clientCost: cost,
  info: obj(() => ReplaceHeroInfo_Replacement_S2C),
}) {}
export class AffirmReplaceHero_Replacement_C2S extends message({ uuid: string }) {}
export class AffirmReplaceHeroR_Replacement_S2C extends message({ err: uint32, hero: obj(() => Hero_GameDef_S2C) }) {}
/** Exchanges chips of a hero with all stars, who needs no more of them. */
export class HeroRecycle_Replacement_C2S extends message({ code: uint32, num: uint32 }) {}
export class HeroRecycleR_Replacement_S2C extends message({
  err: uint32,
  clientCost: cost,
  clientReward: obj(() => SClientReward_GameDef_S2C),
}) {}
