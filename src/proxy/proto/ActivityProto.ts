import { list, message, obj, question, string, uint32, uint64 } from "@/extension/socket/fields";
import { SClientCost_GameDef_S2C, SClientReward_GameDef_S2C } from "./GameDefProto";

/** Activity codes. Later variants of an activity have a multiple of 1000 added. */
export enum EActivityType_Activity_Enum {
  HangUpGain = 1, CareerGift = 2, FirstRecharge = 3, LevelReward = 4, HangUpSystemWarOrder = 5, TimeLimitGift = 6, RechargeTargetDay = 7,
  DailySignIn = 8, MonthCard = 9, MonthCard1009 = 1009, FishingCard = 1109, FlashCapsuleHigh = 10, CollectHero = 11, SevenLoginDay = 12,
  MonthCommonTask = 13, Redeem = 14, Turntable = 15, NewRole = 16, NewRole1016 = 1016, LanternNewRole = 2016, FairyFlying = 17,
  Elimination = 1017, HitWatermelon = 2017, FootballShot = 3017, Activity5017 = 5017, Activity6017 = 6017, MoonCakeEating = 18,
  TangYuanEating = 1018, CutDownTrees = 19, LanternPray = 1019, DailyCommonTask = 20, LanternDailyCommonTask = 1020, UserNameRecharge = 21,
  ImmortalTreasure = 22, ResourceRanking = 23, ThanksgivingFeast = 1023, OfferTask = 24, NationalExchange = 25, ChampionWarOrder = 26,
  ExtremeBattle = 27, LanternExtremeBattle = 8027, FestivalExchangeShop = 28, FestivalEnvoy = 29, Act3028 = 3028, Vouchers = 30,
  WeekCard = 31, NoRechargeGift = 32, ModuleWarOrder = 33, TrialBossOrder = 1033, ActivityPreview = 34, FootballQuiz = 35,
  QqXyxRedPacket = 36, ActivityPreview2 = 37, DiamondGifts2 = 38, ChristmasTurntable = 39, DailyCommonTask2 = 40, LanternTimeLimitGift = 41,
  LanternCommonTask = 42, LanternFestivalEnvoy = 43, CommonTaskGift = 44, OpenServerRecharge = 52, DailyLogin = 68,
  LanternDailyLogin = 1068, DiscountGiftBag = 70, UltimateJump = 71, Activity1071 = 1071, BirdieJump = 3071, WeekGift = 85, MonthGift = 86,
  EnjoyCard = 87, DiamondGifts = 88, TriggerGifts = 90, WholeLifeCard = 92, WholeLifeCard1092 = 1092, WholeLifeCard2092 = 2092,
  VipPrivilege = 94, HangUpDrop = 108, CommonShopSpecialItem = 111, ExchangeShop = 122, Act1122 = 1122, HalloweenExchangeShop = 2122,
  Act4122 = 4122, Act1522 = 5122, LanternExchangeShop = 8122, ExperienceWarOrder = 123, ExperienceWarOrder2 = 124,
  ExperienceWarOrder3 = 125, WishGifts = 130, BeachDiaoBao = 249, BeachDiaoBaoRank = 250, HonorOrder = 303, HonorOrderTask = 306,
  NewSignIn = 333, PassGift = 334, GameCommunityTask = 335, HalloweenSignIn = 336, DoubleElevenSignIn = 10336, Replacement = 338,
  LanternReplacement = 1338, LiveTask = 339, NanGuaDeng = 340, LanternKnockCan = 1340, SmallGift = 341, GroupBuying = 342, Monopoly = 343,
  LiveRefreshShop = 344, Newfirstrecharge = 345, SdBlessing = 346, QualifyingActivity = 347, NewMagpie = 348, FishingActivity = 349,
  SpringFestivalRedpacket = 350, ValentineSendFlowers = 351, ConsumerReward = 352, FlopGame = 353, GluttonousSnake = 354,
  IWD_IntimacyGift = 355, IWD_DogSendFlowers = 356, NewMonthCommonTask = 360, PetReset = 361, WhacMole = 362, WhacMole1 = 1362,
  GuildCultivate = 363, GuildCultivate1 = 1363, GuildCultivateRank = 364, GuildCultivateRank1 = 1364, RedWrap = 365, DaySpecial = 366,
  NewNormalDraw = 367, NewNormalDraw2 = 368, NewGiftBuy = 369, TeamBoss = 370, TeamRecharge = 371, TeamHangUp = 372, PersonalRecharge = 373,
  GuildRedPacket = 374, SendCake = 375, MergeServerJar = 376, MergeServerJarCenter = 377, SweetAndSalty = 378, PlatformGift = 380,
  LotteryDrawTower = 385, TaskWarOrder = 386, DailyFortressWarOrder = 2033, OverseasRecruit = 400, HundredDaysLogin = 401,
  CreateRoleWelfare = 402, EnjoyPrivileges = 403, LimitTimeRanking = 404, ConsumerReward2 = 405, GameCommunityTask2 = 406,
  SevenDayCarnival = 407, SevenDayCarnival2 = 1407, Vouchers2 = 408, OfflineFightCapRank = 409, LoginInspiration = 410,
  DailyAdvertising = 411, HeroEncounter = 412, HeroLuckyTurntable = 413, QiquBlindBox = 414, MoneyBox = 415, ProgressiveGift = 416,
  DailyRecharge = 417, SkinTimeLimitGift = 418, ConvertHero = 419, SevenDayPrivileges = 420, CareerOneReward = 421, LuckyGoldenEgg = 422,
  LanternRiddle = 423, FantasticAppreciate = 424, FantasticExchangeShop = 425, CanyonWarOrder = 426, CustomizedGift = 427,
  NewServerRecall = 428, RegressionSignin = 429, RegressionTask = 430, RegressionWarOrder = 431, RegressionGift = 432,
  RegressionAccCharge = 433, RegressionConvene = 434, TimeLimitGift7006 = 7006, FlashCapsuleHigh7010 = 7010, HalloweenBattle = 7027,
  HalloweenWeekCard = 7087, VoidHeroSell = 45006, VoidHeroDermaSell = 47006,
}

export enum ENewMagpieEventType_Activity_Enum {
  Box = 1, BigBox = 2, RandomBoxWithLimit = 3, Shop = 4, Chapter = 5, Buff = 6,
}

export enum EPlatformGiftConditionType_Activity_Enum {
  PassSection = 1,
}

const replyFields = {
  err: uint32, clientReward: obj(() => SClientReward_GameDef_S2C), clientCost: obj(() => SClientCost_GameDef_S2C), info: string,
};
const requestFields = { code: uint32, jsonArgs: string };

export class Activity_Activity_S2C extends message({}) {}
export class ActivityBaseTargetedInfo_Activity_S2C extends message({}) {}
/** A run of an activity. `config` and `content` are JSON. */
export class ActivityBaseInfo_Activity_S2C extends message({
  code: uint32, config: string, content: string, startDt: uint64, endDt: uint64, productName: string,
}) {}
export class ActivityBaseInfoP_Activity_S2C extends message({ info: obj(() => ActivityBaseInfo_Activity_S2C) }) {}
export class GetActivityList_Activity_C2S extends question({}) {}
export class GetActivityListR_Activity_S2C extends message({ err: uint32, infos: list(obj(() => ActivityBaseInfo_Activity_S2C)) }) {}
export class ActivityPush_Activity_S2C extends message({}) {}
export class PushActivityP_Activity_S2C extends message({}) {}
export class GetActivityStartDt_Activity_C2S extends question({}) {}
export class GetActivityStartDtR_Activity_S2C extends message({ err: uint32 }) {}
export class GetCommonActivityInfo_Activity_C2S extends question({ code: uint32 }) {}
export class GetCommonActivityInfoR_Activity_S2C extends message({ err: uint32, info: string }) {}
export class GetCommonReward_Activity_C2S extends message(requestFields) {}
export class GetCommonRewardR_Activity_S2C extends message(replyFields) {}
/** The player's data as JSON. */
export class CommonActivityInfoP_Activity_S2C extends message({ code: uint32, info: string }) {}
export class DoCommonOperation_Activity_C2S extends message(requestFields) {}
export class DoCommonOperationR_Activity_S2C extends message(replyFields) {}
export class ActivityListP_Activity_S2C extends message({ infos: list(obj(() => ActivityBaseInfo_Activity_S2C)) }) {}
export class SActivityImg_Activity_S2C extends message({}) {}
export class GetActivityImgList_Activity_C2S extends question({}) {}
export class GetActivityImgListR_Activity_S2C extends message({ err: uint32, imgs: list(obj(() => SActivityImg_Activity_S2C)) }) {}
export class GetCommonActivityInfoList_Activity_C2S extends question({ codes: list(uint32) }) {}
export class GetCommonActivityInfoListR_Activity_S2C extends message({
  err: uint32, infos: list(obj(() => CommonActivityInfoP_Activity_S2C)),
}) {}
export class GetCommonDetailInfo_Activity_C2S extends question({ code: uint32 }) {}
export class GetCommonDetailInfoR_Activity_S2C extends message({ err: uint32, info: string }) {}
