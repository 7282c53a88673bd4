import { int32, list, map, message, obj, question, string, uint32, uint64 } from "@/extension/socket/fields";
import {
  Hero_GameDef_S2C,
  SClientCost_GameDef_S2C,
  SClientReward_GameDef_S2C,
  SClientRewardPreview_GameDef_S2C,
  TransformHero_GameDef_S2C,
} from "./GameDefProto";

export enum HeroProfessionType_Hero_Enum {
  Common = 0,
  Warrior = 1,
  Enchanter = 2,
  Assassinator = 3,
  Pastor = 4,
  Assistor = 5,
  Shooter = 6,
}

export enum HeroRaceType_Hero_Enum {
  None = 0,
  Fire = 1,
  Water = 2,
  Soil = 3,
  Wind = 4,
}

export enum HeroTransformType_Hero_Enum {
  Little = 0,
  Large = 1,
}

export enum HeroRollbackType_Hero_Enum {
  Level = 0,
  Star = 1,
}

/** How a hero leaves the main team: as it is, with its upgrades refunded, or passing them to its replacement. */
export enum HeroPutDownType_Hero_Enum {
  Normal = 0,
  Reborn = 1,
  Change = 2,
}

const cost = obj(() => SClientCost_GameDef_S2C);
const reward = obj(() => SClientReward_GameDef_S2C);
const hero = obj(() => Hero_GameDef_S2C);
const heroes = list(hero);
const transformHeroes = list(obj(() => TransformHero_GameDef_S2C));

/** A hero that the player has owned. */
export class HeroHistoryInfo_Hero_S2C extends message({ code: uint32 }) {}
export class HeroTransformHistoryInfo_Hero_S2C extends message({ subType: uint32, transformLevel: uint32, dt: uint64 }) {}
export class GetHeroInfo_Hero_C2S extends question({}) {}
export class GetHeroInfoR_Hero_S2C extends message({ err: uint32, heroList: heroes }) {}
export class GetHeroPutOnInfo_Hero_C2S extends question({}) {}
export class GetHeroPutOnInfoR_Hero_S2C extends message({ err: uint32, heroList: heroes }) {}
/** Raises a hero by `num` levels. */
export class HeroUpGrade_Hero_C2S extends message({ uuid: string, num: uint32 }) {}
export class HeroUpGradeR_Hero_S2C extends message({ err: uint32, clientCost: cost, hero }) {}
export class HeroPutOn_Hero_C2S extends message({ uuid: string, pos: uint32 }) {}
export class HeroPutOnR_Hero_S2C extends message({ err: uint32, heroList: heroes }) {}
export class HeroPutDown_Hero_C2S extends message({ uuid: string, type: uint32, newUuid: string }) {}
export class HeroPutDownR_Hero_S2C extends message({ err: uint32, clientReward: reward, heroList: heroes }) {}
/** The complete main team by position. */
export class HeroChangeFormation_Hero_C2S extends message({ formation: map(uint32, string) }) {}
export class HeroChangeFormationR_Hero_S2C extends message({ err: uint32, heroList: heroes }) {}
export class SlotUuidInfo_Hero_S2C extends message({ slot: uint32, uuid: string }) {}
export class HeroUpStar_Hero_C2S extends message({ uuid: string }) {}
export class HeroUpStarR_Hero_S2C extends message({ err: uint32, clientCost: cost, hero }) {}
/** Heroes whose records have changed. */
export class HeroInfoP_Hero_S2C extends message({ heroList: heroes }) {}
export class HeroPutOnInfoP_Hero_S2C extends message({ heroList: heroes }) {}
export class HeroUpSection_Hero_C2S extends message({ uuid: string }) {}
export class HeroUpSectionR_Hero_S2C extends message({ err: uint32, clientCost: cost, hero }) {}
export class HeroHistoryListP_Hero_S2C extends message({
  historyList: list(obj(() => HeroHistoryInfo_Hero_S2C)),
  historyTransformList: list(obj(() => HeroTransformHistoryInfo_Hero_S2C)),
}) {}
export class HeroRollback_Hero_C2S extends message({ uuid: string, type: int32, code: int32 }) {}
export class HeroRollbackR_Hero_S2C extends message({ err: uint32, clientReward: reward, clientCost: cost, hero }) {}
export class HeroRollbackPreview_Hero_C2S extends question({ uuid: string, type: int32, code: int32 }) {}
export class HeroRollbackPreviewR_Hero_S2C extends message({ err: uint32, rewardPreview: obj(() => SClientRewardPreview_GameDef_S2C) }) {}
export class SingleHeroInfoP_Hero_S2C extends message({ hero }) {}
export class GetHeroCommonInfo_Hero_C2S extends question({}) {}
export class GetHeroCommonInfoR_Hero_S2C extends message({
  err: uint32,
  historyList: list(obj(() => HeroHistoryInfo_Hero_S2C)),
  historyTransformList: list(obj(() => HeroTransformHistoryInfo_Hero_S2C)),
  commonInfo: obj(() => HeroCommonInfo_Hero_S2C),
}) {}
export class GetHeroLastestInfo_Hero_C2S extends question({ uuids: list(string) }) {}
export class GetHeroLastestInfoR_Hero_S2C extends message({ err: uint32, heroList: heroes }) {}
/** Claimed milestones of a species. */
export class TransformList_Hero_S2C extends message({ transformList: list(uint32) }) {}
/** What has been claimed in the handbook: heroes, milestones by species, and score rewards. */
export class HeroCommonInfo_Hero_S2C extends message({
  starReceivedList: list(uint32),
  transformReceivedMap: map(
    uint32,
    obj(() => TransformList_Hero_S2C),
  ),
  rewardReceivedList: list(uint32),
}) {}
export class GetHeroStarHandBookPoint_Hero_C2S extends message({ code: uint64, transformLevel: uint32 }) {}
export class GetHeroStarHandBookPointR_Hero_S2C extends message({ err: uint32, commonInfo: obj(() => HeroCommonInfo_Hero_S2C) }) {}
export class GetHeroStarHandBookReward_Hero_C2S extends message({ id: uint32 }) {}
export class GetHeroStarHandBookRewardR_Hero_S2C extends message({
  err: uint32,
  clientReward: reward,
  commonInfo: obj(() => HeroCommonInfo_Hero_S2C),
}) {}
export class AwakeHero_Hero_C2S extends message({ uuid: string }) {}
export class AwakeHeroR_Hero_S2C extends message({ err: uint32, clientCost: cost, hero }) {}
export class BindVoidHero_Hero_C2S extends message({ voidHeroUuid: string, boundHeroUuid: string }) {}
export class BindVoidHeroR_Hero_S2C extends message({ err: uint32, heros: heroes, transformHeroes }) {}
export class BindVoidHeroPreview_Hero_C2S extends question({ voidHeroUuid: string, boundHeroUuid: string }) {}
export class BindVoidHeroPreviewR_Hero_S2C extends message({ err: uint32, previewHeroes: heroes }) {}
export class UnbindVoidHero_Hero_C2S extends message({ voidHeroUuid: string }) {}
export class UnbindVoidHeroR_Hero_S2C extends message({ err: uint32, heroes, clientCost: cost, transformHeroes }) {}
export class ConvertHeroPreviewP_Hero_S2C extends message({ previewHeroes: heroes }) {}
export class HeroCommonInfoP_Hero_S2C extends message({ commonInfo: obj(() => HeroCommonInfo_Hero_S2C) }) {}
/** Cultivates a hero `count` times. */
export class HeroFoster_Hero_C2S extends message({ uuid: string, count: uint32 }) {}
export class HeroFosterR_Hero_S2C extends message({ err: uint32, clientCost: cost, hero }) {}
export class HeroFosterUpGrade_Hero_C2S extends message({ uuid: string }) {}
export class HeroFosterUpGradeR_Hero_S2C extends message({ err: uint32, clientCost: cost, hero }) {}
