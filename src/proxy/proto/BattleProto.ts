import { bool, list, message, obj, question, string, uint32, uint64 } from "@/extension/socket/fields";
import {
  MemberInfo_BattleDef_S2C,
  SBattleInfo_BattleDef_S2C,
  SBattleTeam_BattleDef_S2C,
  SEntityResult_BattleDef_S2C,
} from "./BattleDefProto";
import { SClientReward_GameDef_S2C } from "./GameDefProto";

/** Types of battles, by feature. */
export enum EBattleType_Battle_Enum {
  EBattleTypeHangUpSystem = 1, EBattleTypeHangUpCompetition = 2, EBattleTypeTeamExpedition = 3, EBattleTypeExtremeBattle = 4,
  EBattleTypeEndlessTower = 5, EBattleTypeChampion = 6, EBattleTypeTrialBoss = 7, EBattleTypeServerArena = 8, EBattleTypeQualifying = 9,
  EBattleTypeSeasonArena = 10, EBattleTypeGuldFortress = 11, EBattleTypeBattleBack = 12, EBattleTypePvP = 13,
  EBattleTypeGuildTranscript = 14, EBattleTypeFriendCan = 15, EBattleTypeServerBoss = 16, EBattleTypeDailyFortress = 17,
  EBattleTypeAbyssMaze = 18, EBattleTypeTest = 19, EBattleTypeFriend = 20, EBattleTypeCanyon = 21, EBattleTypeEliminationArena = 22,
}

export enum BattleEntityType_Battle_Enum {
  Hero = 1, Creep = 2, Boss = 3, Equip = 4, Pet = 5, CallEntity = 6, Destiny = 7, Vehicle = 8,
}

/** Result for the attacking side. */
export enum EBattleResult_Battle_Enum {
  EBattleResultWin = 1, EBattleResultLose = 2, EBattleResultDraw = 3,
}

/** Attributes. Those from `Crit` on are rates. The buffs that raise and lower an attribute end in its number. */
export enum EAttrType_Battle_Enum {
  Atk = 1, Life = 2, Defence = 3, Speed = 4, Anger = 5, Crit = 11, CritHurt = 12, Tough = 13, Hit = 14, Miss = 15, Hurt = 16,
  FreeHurt = 17, Precise = 18, Parry = 19, ParryCoff = 20, FreeControl = 21, ArmorBreak = 22, SockBlood = 23, AntiInjury = 24, Crue = 25,
  BeCrue = 26, SkillHurt = 27, BeSkillHurt = 28, SkillHurtAdd = 29, SkillHurtFree = 30, CritHurtFree = 31, FreeHurtRate2 = 32,
  BuffControl = 33, Tenacity = 34, HurtRate2 = 35, FinalHurtAdd = 36, FinalFreeHurt = 37, AngerSkillHurt = 38,
}

/** Special effects; from 1001 on buffs that raise an attribute, from 2001 on those that lower one. */
export enum EBuffType_Battle_Enum {
  Invalid = 0, Benumb = 1, BloodResume = 2, Silence = 3, Disperse = 4, DebuffsDisperse = 5, Firing = 6, SockBlood = 7, Posioned = 8,
  AppointedDisperse = 9, Frozen = 10, Petrified = 11, Taunt = 12, Sign = 13, SkillChange = 14, Shield = 15, ConvertedLife = 16,
  RoundAdd = 17, Immune = 18, ActionChange = 25, Absorb = 26, SockBlood2 = 27, FreeDead = 29, FreeHurt = 30, StaticEle = 31, WineMist = 32,
  Transform = 33, DeathSign = 34, MAttack = 35, FreeCure = 36, NormalFree = 37, Link = 38, BreakAway = 39, Egg = 40, TriEle = 41,
  RandomEle = 42, FireEle = 43, IceEle = 44, ThunderEle = 45, SockBlood4 = 46, Soul = 47, ConditionAttrAdd = 48, ConditionAttrReduce = 49,
  Farewell = 50, Shield2 = 51, Shelter = 52, TauntReverse = 53, Stealth = 54, Spurting = 55, Shield3 = 56, Show = 57, Doppelganger = 58,
  Revenge = 59, DeadWord = 60, Detonate = 61, Shield4 = 62, NoCumulativeAttrAdd = 63, NoCumulativeAttrReduce = 64, Shield5 = 65,
  LifeMaxAdd = 66, DecreaseAttrAdd = 67, DecreaseAttrReduce = 68, SkillChange2 = 69, DirectDeath = 70, BuffRoundAdd = 71, Swear = 72,
  ConvertedBuff = 73, TransferDamage = 74, BearDamage = 75, Dule = 76, BeDule = 77, Immune2 = 78, SingleAttackIngore = 81,
  SkillPercentHurtAdd = 82, TurnBack = 85, Reflect = 88, Concealment = 89, IgnoreAttr = 90, FirstAttack = 91, ActionSkill = 92,
  AngerRecoverReduce = 93, ImmuneDeathDamage = 94, Charm = 95, SpeedExchange = 96, SpeedExchangeSign = 97, Benumb2 = 98,
  SkillPercentHurtReduce = 99, Invincible = 100, ImmuneProp = 101, EnterDelay = 103, BearDamage2 = 104, FrostArmor = 105,
  FreeDamageBuff = 106, RandomRmBuff = 107, Parclose = 108, CritIgnoreAttr = 109, HuaJingLi = 114, MinusDeBuffValue = 115, Shield6 = 116,
  Music = 117, Jie = 118, Swallow = 119, SnakePosioned = 120, HurtBuffAdd = 121, HurtBuffCure = 122, ShaYi = 123, FiringPlus = 124,
  FirstAid = 125, Protect = 126, SockBlood3 = 127, StarShield = 128, EnergyLineBang = 130, IceShield = 131, IceStone = 132, AttrSign = 134,
  RevengeSign = 135, EnergySign = 136, Fear = 137, PursueAttack = 138, DeadAction = 139, StringProtect = 140, Thorny = 142, GoldLock = 143,
  Taunt2 = 144, Shield7 = 145, FirstAid2 = 146, RandomBuff = 147, NormalTargetPlus = 149, LinkEffect = 150, RealHurtCrit = 151,
  Shield8 = 152, Blessing = 153, FreeHurt2 = 154, FlowerSign = 155, DarkSign = 156, HuShenFu = 157, Shield9 = 158, HurtSign = 159,
  BreakShield = 160, HuShenFu2 = 161, AngerFreeControl = 162, FreeHurt3 = 163, PSkillChange = 164, OverLifeShield = 165, Shining = 166,
  AttrValueMt = 167, CopyEffectGuarantee = 168, SkillHurtAddAdd2 = 169, Taunt3 = 170, DreamBubble = 171, FlyingFeathers = 172,
  ImmuneNormalAtk = 173, MagicalCircle = 174, PasActionCoef = 175, FlowerSignSpurting = 176, AttackAdd = 1001, LifeAdd = 1002,
  DefenceAdd = 1003, SpeedAdd = 1004, AngerAdd = 1005, CritAdd = 1011, CritHurtAdd = 1012, ToughAdd = 1013, HitAdd = 1014, MissAdd = 1015,
  HurtAdd = 1016, FreeHurtAdd = 1017, PreciseAdd = 1018, ParryAdd = 1019, ParryCoffAdd = 1020, FreeControlAdd = 1021, ArmorBreakAdd = 1022,
  SockBloodAdd = 1023, AntiInjuryAdd = 1024, CrueAdd = 1025, BeCrueAdd = 1026, SkillHurtAdd = 1027, BeSkillHurtAdd = 1028,
  SkillHurtAddAdd = 1029, SkillHurtFreeAdd = 1030, FreeHurtRate2Add = 1032, BuffControlAdd = 1033, TenacityAdd = 1034, HurtRate2Add = 1035,
  FinalHurtAddAdd = 1036, FinalFreeHurtAdd = 1037, AngerSkillHurtAdd = 1038, AttackReducce = 2001, LifeReducce = 2002,
  DefenceReducce = 2003, SpeedReducce = 2004, AngerReducce = 2005, CritReducce = 2011, CritHurtReducce = 2012, ToughReducce = 2013,
  HitReducce = 2014, MissReducce = 2015, HurtReducce = 2016, FreeHurtReducce = 2017, PreciseReducce = 2018, ParryReducce = 2019,
  ParryCoffReducce = 2020, FreeControlReducce = 2021, ArmorBreakReducce = 2022, SockBloodReducce = 2023, AntiInjuryReducce = 2024,
  CrueReduce = 2025, BeCrueReduce = 2026, SkillHurtReduce = 2027, BeSkillHurtReduce = 2028, SkillHurtAddReduce = 2029,
  SkillHurtFreeReduce = 2030, FreeHurtRate2Reduce = 2032, BuffControlReduce = 2033, TenacityReduce = 2034, HurtRate2Reduce = 2035,
  FinalHurtAddReduce = 2036, FinalFreeHurtReduce = 2037, AngerSkillHurtReduce = 2038,
}

/** Conditions that trigger a buff or an effect. */
export enum EConditionType_Battle_Enum {
  Control = 1, PropEffect = 2, RoundNumEach = 3, RoundNumUpper = 4, BeginBattle = 5, Forever = 6, Damage = 7, Death = 8, NormalSkill = 9,
  AngerSkill = 10, HurtResultLowerTotalLife = 11, LifeLowerTotalLife = 12, LifeUpperTotalLife = 13, OpponentCareer = 14, OpponentRace = 15,
  Cure = 16, HurtResultUpperTotalLife = 17, RoundClosing = 18, BuffTrigger = 19, Prop = 20, SignNum = 21, LiveNum = 22, ControlNum = 23,
  LifeNum = 24, BeginBattleLimit = 25, LifeCost = 26, RevengeNum = 27, ProfessionNum = 28, OnAttack = 29, SpeedLowSelf = 30,
  SpeedHighSelf = 31, EmptyPosNum = 32, BeDuleAttack = 33, NoBeDuleAndExistNoBeDule = 34, OnCure = 35, AngerNum = 36, BeginBattlePlus = 37,
  ImmuneDeathDamage = 38, BeforeAction = 39, AngerUpper = 40, AngerLower = 41, DiffRaceNum = 42, CumulativeLifeDamge = 43,
  CumulativeTotalDamage = 44, RemoveBuff = 45, OddRoundStart = 46, SexType = 47, BuffTrigger2 = 48, BuffTrigger3 = 49, EachParry = 50,
  SkillDamage = 51, ActionType = 52, HasSkill = 53, True = 54, SubTypeHero = 55, NormalOrAction = 56, EachAttr = 57, MixCondition = 58,
  LiveNumLower = 59, RoundNumEach2 = 60, LiveNumUpper = 61, DamageNum = 62, PassiveImmediate = 63, NotPassiveAction = 64,
}

/** Bit numbers in a result's `status`. */
export enum EEffectStatus_Battle_Enum {
  Crit = 1, Parry = 2, Miss = 3, Lose = 4,
}

export enum EBuffDispelType_Battle_Enum {
  EBuffDispelNone = 0, EBuffDispelOk = 1,
}

export enum EBuffGainType_Battle_Enum {
  Gain = 1, Debuff = 2,
}

/** Possible targets of an effect, from the caster's view. */
export enum ETargetType_Battle_Enum {
  Enemy = 1, Friend = 2, Self = 3, All = 4,
}

/** How targets are picked among the possible ones. */
export enum EHurtTargetType_Battle_Enum {
  Front = 0, Random = 1, Back = 2, LowestLife = 3, HighestAtk = 5, FrontRow = 10, BackRow = 11, HighestAnger = 12, LowestDefence = 13,
  LowestLifeRate = 33,
}

/** Types of skill effects. */
export enum ESkillType_Battle_Enum {
  None = 0, Damage = 1, Cure = 2, Normal = 4, ChenXia = 19, BuffCopyEffect = 21,
}

/** A plain attack, or the anger skill. */
export enum ESkillActionType_Battle_Enum {
  Normal = 1, Action = 2,
}

export enum EBattleSide_Battle_Enum {
  EBattleSideAttack = 1, EBattleSideDefence = 2,
}

export enum PositionType_Battle_Enum {
  Normal = 1,
}

/** What an effect's value is based on. */
export enum BattleNumberSource_Battle_Enum {
  Atk = 1, AtkP = 2, Damage = 3, TMLife = 4, EffectorDiv2 = 5,
}

/** A battle resolved by the server, to be shown. */
export class SBattleInfoP_Battle_S2C extends message({
  info: obj(() => SBattleInfo_BattleDef_S2C),
  battleType: uint32,
  /** Common id of the battles in a sequence. */
  groupId: string,
  isValid: bool,
  /** Teams, attackers first. */
  teams: list(obj(() => SBattleTeam_BattleDef_S2C)),
  maxRound: uint32,
  result: uint32,
  entityResults: list(obj(() => SEntityResult_BattleDef_S2C)),
  clientReward: obj(() => SClientReward_GameDef_S2C),
  clientKey: string,
  members: list(obj(() => MemberInfo_BattleDef_S2C)),
}) {}
export class SBattleResultP_Battle_S2C extends message({ uuid: string, battleType: uint32, result: uint32 }) {}
export class BattleEnd_Battle_C2S extends message({ uuid: string }) {}
export class BattleEndR_Battle_S2C extends message({ err: uint32 }) {}
export class ChallengePlayer_Battle_C2S extends message({ playerId: uint64 }) {}
export class ChallengePlayerR_Battle_S2C extends message({ err: uint32 }) {}
export class BattlePlayBack_Battle_C2S extends question({ uuids: list(string), clientKey: string }) {}
export class BattlePlayBackR_Battle_S2C extends message({
  err: uint32,
  battles: list(obj(() => SBattleInfoP_Battle_S2C)),
  clientKey: string,
}) {}
