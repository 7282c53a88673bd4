import { at, bool, int32, int64, list, map, message, obj, string, uint32, uint64 } from "@/extension/socket/fields";

// `attr` is keyed by attribute type. An `expiredDt` of 0 means never.

/** `type`: entity type; `code`: key in that type's table. Missing values count as 0. */
export class SReward_GameDef_S2C extends message({ type: uint32, code: uint32, num: int64 }) {}
export class SCost_GameDef_S2C extends message({ type: uint32, code: uint32, num: int64 }) {}

export class SClientReward_GameDef_S2C extends message({
  money: list(obj(() => SReward_GameDef_S2C)),
  exp: list(obj(() => SReward_GameDef_S2C)),
  items: list(obj(() => SReward_GameDef_S2C)),
  heros: list(obj(() => Hero_GameDef_S2C)),
  runes: list(obj(() => Rune_GameDef_S2C)),
  equips: list(obj(() => Equip_GameDef_S2C)),
  heroArtifacts: list(obj(() => HeroArtifact_GameDef_S2C)),
  magicals: list(obj(() => Magical_GameDef_S2C)),
  summonerDermas: list(obj(() => SummonerDerma_GameDef_S2C)),
  heroDermas: list(obj(() => HeroDerma_GameDef_S2C)),
  fishes: list(obj(() => Fish_GameDef_S2C)),
  summonerTitles: list(obj(() => SummonerTitle_GameDef_S2C)),
  frames: list(obj(() => Frame_GameDef_S2C)),
  vehicles: list(obj(() => Vehicle_GameDef_S2C)),
}) {}
export class SClientRewardPreview_GameDef_S2C extends message({ rewards: list(obj(() => SReward_GameDef_S2C)) }) {}

export class HeroCostInfo_GameDef_S2C extends message({ uuid: string, code: uint32, num: uint32 }) {}
export class HeroEquipCostInfo_GameDef_S2C extends message({ uuid: string, code: uint32, num: uint32 }) {}
export class TreasureCostInfo_GameDef_S2C extends message({ uuid: string, code: uint32, num: uint32 }) {}
export class UuidCostInfo_GameDef_S2C extends message({ uuid: string, num: uint32 }) {}
/** Lists have the same names as in `SClientReward`. */
export class SClientCost_GameDef_S2C extends message({
  money: list(obj(() => SCost_GameDef_S2C)),
  exp: list(obj(() => SCost_GameDef_S2C)),
  items: list(obj(() => SCost_GameDef_S2C)),
  heros: list(obj(() => HeroCostInfo_GameDef_S2C)),
  runes: list(obj(() => UuidCostInfo_GameDef_S2C)),
  equips: list(obj(() => HeroEquipCostInfo_GameDef_S2C)),
  heroArtifacts: list(obj(() => UuidCostInfo_GameDef_S2C)),
  magicals: list(obj(() => UuidCostInfo_GameDef_S2C)),
  summonerDermas: list(obj(() => UuidCostInfo_GameDef_S2C)),
  heroDermas: list(obj(() => UuidCostInfo_GameDef_S2C)),
  fishes: list(obj(() => UuidCostInfo_GameDef_S2C)),
  summonerTitles: list(obj(() => UuidCostInfo_GameDef_S2C)),
  frames: list(obj(() => CodeCostInfo_GameDef_S2C)),
  vehicles: list(obj(() => CodeCostInfo_GameDef_S2C)),
}) {}

/** Amounts of currencies: position i has the one with code i + 1. */
export class PlayerMoney_GameDef_S2C extends message({ money: list(int64) }) {}

export class exploredInfo_GameDef_S2C extends message({ code: uint32, num: uint32 }) {}

export class BattleRecord_GameDef_S2C extends message({ uuid: string, battleDt: int64, isWin: bool }) {}
export class SimpleHero_GameDef_S2C extends message({ pos: uint32, code: uint32, level: uint32, starLevel: uint32 }) {}
export class SimplePet_GameDef_S2C extends message({ pos: uint32, code: uint32, level: uint32, starLevel: uint32 }) {}
export class BattleMemberRecord_GameDef_S2C extends message({ baseInfo: obj(() => BaseInfo_GameDef_S2C), isWin: bool }) {}
export class TeamBattleRecord_GameDef_S2C extends message({ uuid: string, members: list(obj(() => BattleMemberRecord_GameDef_S2C)) }) {}
export class HeroSkill_GameDef_S2C extends message({ code: uint32, level: uint32 }) {}
export class Hero_GameDef_S2C extends message({
  uuid: string,
  code: uint32,
  level: uint32,
  exp: uint64,
  attr: map(uint32, int64),
  /** Position in the main formation, 1 to 5; 0 for none. */
  pos: uint32,
  starLevel: uint32,
  skillList: list(obj(() => HeroSkill_GameDef_S2C)),
  sectionLevel: uint32,
  fightCap: uint64,
  awakeLevel: uint32,
  originalUuid: string,
  haloAttr: map(uint32, int64),
  dermaCode: uint32,
  isLocked: bool,
  version: uint32,
  isDead: bool,
  transformLevel: uint32,
  transformBuffList: list(uint32),
  fishTankLevel: uint32,
  boundHeroUuid: string,
  fosterLevel: uint32,
  fosterAttr: map(uint32, int64),
  num: uint32,
}) {}
export class HeroArtifactBaptizeAttr_GameDef_S2C extends message({ isLock: bool, attrCode: uint32, attrValue: uint64 }) {}
export class HeroArtifact_GameDef_S2C extends message({
  uuid: string,
  code: uint32,
  num: int32,
  heroUuid: string,
  level: uint32,
  sectionLevel: uint32,
  /** Entries by slot. */
  baptizeAttr: map(
    uint32,
    obj(() => HeroArtifactBaptizeAttr_GameDef_S2C),
  ),
  isInit: bool,
}) {}
export class SkillInfo_GameDef_S2C extends message({ code: uint32, level: uint32 }) {}
export class Pet_GameDef_S2C extends message({ uuid: string, code: uint32, level: uint32, starLevel: uint32 }) {}
export class PetResonance_GameDef_S2C extends message({ level: uint32, petUuids: list(string) }) {}
export class TreasureJewelAttrInfo_GameDef_S2C extends message({ attrCode: uint32, attrValue: uint64 }) {}
export class Treasure_GameDef_S2C extends message({
  uuid: string,
  code: uint32,
  level: uint32,
  jewelAttrs: list(obj(() => TreasureJewelAttrInfo_GameDef_S2C)),
}) {}
export class GuildBaseInfo_GameDef_S2C extends message({
  id: int64,
  name: string,
  level: uint32,
  /** Number of members. */
  num: uint32,
  notice: string,
  /** The flag's background and emblem. */
  icon: string,
  avatar: string,
  fightCap: uint64,
  serverId: int32,
  originalServerId: int32,
  presidentId: int64,
  presidentName: string,
  requireInfo: obj(() => GuildRequireInfo_GameDef_S2C),
}) {}

/** A feature's public information about a player. */
export class ModuleBaseInfo_GameDef_S2C extends message({ moduleId: uint32, info: string }) {}
export class BaseInfo_GameDef_S2C extends message({
  playerId: int64,
  name: string,
  /** 0 while the player is online. */
  offlineTime: int64,
  fightCap: uint64,
  avatar: string,
  level: at(7, int64),
  vipLevel: int64,
  serverId: int32,
  serverName: string,
  guild: obj(() => GuildBaseInfo_GameDef_S2C),
  frame: string,
  uuid: string,
  ext: string,
  username: string,
  platform: string,
  originalServerId: int32,
  moduleBaseList: list(obj(() => ModuleBaseInfo_GameDef_S2C)),
  /** The idle stage reached. */
  riskLayer: uint32,
  chattingCode: uint32,
  /** Id of the trainer's skin. */
  dermaCode: uint32,
  titleCode: uint32,
  nationalFlag: uint32,
}) {}
export class TeamMember_GameDef_S2C extends message({ baseInfo: obj(() => BaseInfo_GameDef_S2C), key: int64 }) {}
export class Team_GameDef_S2C extends message({
  id: int64,
  name: string,
  leader: int64,
  members: list(obj(() => TeamMember_GameDef_S2C)),
  serverId: uint32,
  serverName: string,
  fightCap: uint64,
  password: string,
  isAutoAgree: bool,
  applyLeaders: list(int64),
  hangUpSectionId: int64,
}) {}
export class ChallengeInfo_GameDef_S2C extends message({ code: uint32, times: uint32 }) {}
export class CommonRankItem_GameDef_S2C extends message({
  rank: uint32,
  /** The ranked value. */
  key: int64,
  playerBaseInfo: obj(() => BaseInfo_GameDef_S2C),
  guildBaseInfo: obj(() => GuildBaseInfo_GameDef_S2C),
  additionInfo: string,
}) {}
export class TeamCommonRankItem_GameDef_S2C extends message({ rank: uint32, key: int64, team: obj(() => Team_GameDef_S2C) }) {}
export class GuildSkillCoreInfo_GameDef_S2C extends message({ code: uint32, level: uint32 }) {}
export class GuildSkill_GameDef_S2C extends message({ code: uint32, level: uint32 }) {}
export class HeroResonate_GameDef_S2C extends message({ level: uint32, heroUuids: list(string) }) {}
export class Equip_GameDef_S2C extends message({ uuid: string, code: uint32, level: uint32, sectionLevel: uint32, heroUuid: string }) {}
export class SPos_GameDef_S2C extends message({ x: int32, y: int32 }) {}

export class SPosition_GameDef_S2C extends message({ pos: uint32, uuid: string }) {}
export class RiskMap_GameDef_S2C extends message({ code: uint32, layer: uint32 }) {}
export class MopUpRecord_GameDef_S2C extends message({ code: uint32, times: uint32 }) {}
export class VestageHero_GameDef_S2C extends message({ uuid: string, code: uint32 }) {}
export class Fashion_GameDef_S2C extends message({ uuid: string, code: uint32, level: uint32 }) {}
export class Horse_GameDef_S2C extends message({ uuid: string, code: uint32, level: uint32 }) {}
export class RoleTaskInfo_GameDef_S2C extends message({ code: uint32, progress: uint64 }) {}

export class Role_GameDef_S2C extends message({ level: uint32, sectionLevel: uint32 }) {}
export class HorseEquip_GameDef_S2C extends message({ uuid: string, code: uint32, level: uint32 }) {}
export class RewardTargeted_GameDef_S2C extends message({ targeted: list(uint32) }) {}
export class SBasePet_GameDef_S2C extends message({ pos: uint32, code: uint32, fightCap: uint64, level: uint32, starLevel: uint32 }) {}
export class CodeCostInfo_GameDef_S2C extends message({ code: uint32, num: uint32 }) {}
export class TypeInfo_GameDef_S2C extends message({ type: uint32, num: uint64 }) {}
export class VestageRole_GameDef_S2C extends message({ uuid: string, code: uint32 }) {}
export class SlotUuidInfo_GameDef_S2C extends message({ slot: uint32, uuid: string }) {}
export class TimeItem_GameDef_S2C extends message({ code: uint32, num: int64, expiredDt: uint64 }) {}
export class Immortal_GameDef_S2C extends message({ uuid: string, code: uint32 }) {}
export class HeroDerma_GameDef_S2C extends message({ uuid: string, code: uint32 }) {}
export class GuildRequireInfo_GameDef_S2C extends message({ requireFightCap: uint64 }) {}
export class VestageEquip_GameDef_S2C extends message({ uuid: string, code: uint32 }) {}
export class RoleSkillTreeInfo_GameDef_S2C extends message({ skills: list(obj(() => RoleSkill_GameDef_S2C)) }) {}
export class RoleSkill_GameDef_S2C extends message({ code: uint32, level: uint32 }) {}
export class Summoner_GameDef_S2C extends message({
  level: uint32,
  sectionLevel: uint32,
  /** Id of the worn skin; 0 for the first one. */
  dermaCode: uint32,
  vehicleCode: uint32,
  attr: map(uint32, int64),
  /** Number of learned nodes of the training manual, and the skills in casting order; 0 for an empty place. */
  destinyNum: uint32,
  skills: list(uint32),
}) {}
export class Rune_GameDef_S2C extends message({
  uuid: string,
  code: uint32,
  num: uint32,
  heroUuid: string,
  choseAttr: map(uint32, int64),
  attr: map(uint32, int64),
  /** Slot in which the hero wears it. */
  pos: uint32,
}) {}
export class SimpleTeamInfo_GameDef_S2C extends message({ team: list(obj(() => SimpleHero_GameDef_S2C)) }) {}
export class entryInfo_GameDef_S2C extends message({ id: uint32, level: uint32, isShow: bool }) {}
export class Magical_GameDef_S2C extends message({
  uuid: string,
  code: uint32,
  num: uint32,
  heroUuid: string,
  level: uint32,
  starLevel: uint32,
  /** Entries by position. */
  entry: map(
    uint32,
    obj(() => entryInfo_GameDef_S2C),
  ),
  reformLevel: uint32,
  reformSection: uint32,
  reformStar: uint32,
  /** Experience towards the next level. */
  exp: uint32,
}) {}
export class SummonerDerma_GameDef_S2C extends message({ uuid: string, code: uint32 }) {}
export class SummonerTitle_GameDef_S2C extends message({ uuid: string, code: uint64, pos: uint32, expiredDt: uint64 }) {}
export class Fish_GameDef_S2C extends message({ uuid: string, code: uint32, size: uint32, attr: map(uint32, int64) }) {}
export class TransformHero_GameDef_S2C extends message({ uuid: string, transformLevel: uint32 }) {}
export class Title_GameDef_S2C extends message({ code: uint32, expiredDt: uint64 }) {}
export class PetMailBaseInfo_GameDef_S2C extends message({ id: int64, dt: int64 }) {}
export class PetMailHeroInfo_GameDef_S2C extends message({ code: uint32, starLevel: uint32 }) {}
export class PetMailPlayerInfo_GameDef_S2C extends message({ playerId: int64, name: string }) {}
export class TeamInfo_GameDef_S2C extends message({ heros: map(uint32, string), fightCap: uint64 }) {}
export class Frame_GameDef_S2C extends message({ frameId: uint64, expiredDt: uint64 }) {}
export class VehicleInfo_GameDef_S2C extends message({
  level: uint32,
  refineLv: uint32,
  vehicleList: list(obj(() => Vehicle_GameDef_S2C)),
}) {}
export class Vehicle_GameDef_S2C extends message({ code: uint32, heroUuid: string, starLv: uint32 }) {}
