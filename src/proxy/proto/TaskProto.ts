import { bool, list, message, obj, question, string, uint32 } from "@/extension/socket/fields";
import { SClientCost_GameDef_S2C, SClientReward_GameDef_S2C } from "./GameDefProto";

export enum TaskType_Task_Enum {
  Daily = 1, Week = 2, SecondAchievement = 3, FisherBreakthrough = 4, FishingDaily = 5,
}

/** Whether new progress replaces the old value or adds to it. */
export enum TaskUpdateType_Task_Enum {
  cover = 0, Add = 1,
}

export enum BranchTaskUnlockType_Task_Enum {
  Level = 1,
}

/** Actions that advance a task, grouped by hundreds. */
export enum TaskSubType_Task_Enum {
  HeroUpGradeNums = 101, HeroUpGradeTimes = 102, HeroUpSectionNums = 103, HeroUpSectionTimes = 104, HeroUpStarTimes = 105,
  HeroEquipStarNums = 106, HeroEquipNums = 107, HeroPutOnPos = 108, HeroPutOnFront = 109, EquipActivate = 110, DecomposeTimes = 111,
  HeroStarNums = 112, DecomposeHeroNums = 113, HeroEquipColorNums = 114, HeroArtifactColorNums = 115, HeroStarOne = 116,
  HeroMaxUpGrade = 117, HeroEquipPutOnTimes = 118, EquipActivateNum = 119, HeroEquipUpGradeTimes = 120, HeroEquipEnchantTimes = 121,
  TreasureInlayUpGradeTimes = 122, HeroArtifactUpGradeTimes = 123, EquipUpGradeTimes = 124, HeroArtifactPutOnTimes = 125, FightCap = 126,
  RoleEquipColorNums = 127, RoleEquipPutOnNums = 128, ConstellationActivateNum = 129, HeroPutOnNum = 130, HorseTypeActivatedNum = 131,
  HeroUpExclusiveLevelTimes = 132, HorseTotalLevel = 133, FashionOrnamentation = 134, FashionTypeActivatedNum = 135, HorseColorNum = 136,
  HorseStarLevelNum = 137, HorseColorStarLevelNum = 138, HorseLevelColorNum = 139, MaxFashionOrnamentation = 140,
  FashionColorStarLevelNum = 141, FashionStarLevelNum = 142, FashionColorNum = 143, EquipTotalGrade = 144, HeroEquipPutOnColorNums = 145,
  SingleHeroMaxFightCap = 146, PutOnHeroTotalGrade = 147, HeroTotalInitStar = 148, HeroSubTypeNum = 149, EquipPutOnTotalGrade = 150,
  LowerGashaponTimes = 201, HighGashaponTimes = 202, ArenaChallengeTimes = 203, ArenaChallengeRank = 204, TeamArenaChallengeTimes = 205,
  TeamArenaChallengeRank = 206, ChampionLayer = 207, TeamExpeditionSection = 208, ExpeditionSection = 209, TouchGoldHand = 211,
  GiveFriendCatchBall = 212, ReceiveRiksMineRewards = 213, TeamExpeditionTimes = 215, ChampionTimes = 216, ShopBuyTimes = 217,
  ExpeditionSuccessTimes = 218, FriendGashaponHeroStarTimes = 219, RaceGashaponTimes = 220, JoinGuild = 221, CompoundHeroTimes = 222,
  GuildCollectFinishTimes = 224, GuildTranscriptTimes = 225, GuildBoss = 226, AbyssLairStageNo = 229, AbyssLairAllStars = 230,
  HangUpLayer = 232, HangUpChallengeTimes = 233, LoginDayFromServerOpen = 234, TeamExpeditionChapter = 235, DoneVipTask = 236,
  ServerBossChallengeTimes = 237, StormWarJoin = 238, ServerBossJoin = 239, HuntGroundCatchNum = 240, WildBossOwnerSuccessTimes = 242,
  WildBossBattleTimes = 244, StormWarBattleTimes = 245, FriendGashaponTimes = 246, GuildBattleSuccessTimes = 247,
  GuildSkillLearnTimes = 248, ManorBattleTimes = 249, HuntGroundSetTrapTimes = 250, ServerBossKillTimes = 251, ChatTimes = 252,
  GuildBattleBattleTimes = 253, FriendNum = 254, CompoundStarHeroTimes = 255, FinishBranchTask = 256, CreateAndApplyGuild = 260,
  HangUpEncounterBattleTimes = 262, RechargeTimes = 263, WchessJoinTimes = 264, PetEscortTimes = 265, PetRunestoneGEStarNum = 266,
  PetRunestoneStarNum = 267, PetRunestoneTypeGEStarNum = 268, PetRunestoneTypeStarNum = 269, ExclusiveDiffNum = 270,
  ExclusiveMaxLevel = 271, ExclusiveActivateNum = 273, ExclusiveLevelNum = 274, PetSubTypeStarLevel = 276, HangUpOrderNum = 277,
  PetChallengeStageNum = 278, PetEscortEggTimes = 279, PetRunestoneLevelNum = 280, PetOverStarNum = 282, GuildGiveTimes = 283,
  PeakWarTimes = 284, GuildDefenceStage = 285, PetRunestoneLevelNums = 286, ExclusiveLevelNums = 287, GuildTranscriptStage = 288,
  PetRunestoneSuitStartNum = 289, HighGashaponScore = 290, GuildDevoteTimes = 291, CrystalTowerOpenTowerBox = 293, LoginDay = 294,
  HangUpSystemSection = 295, RechargeMoney = 296, HangUpSystemClickTimes = 297, ReceiveHangUpRewardTimes = 298, HangUpSectionRank = 299,
  CrystalTowerGrade = 300, VipLevelChange = 301, LevelUpTeam = 302, GuildLevel = 303, ToyMakerEntryTimes = 304,
  SeasonArenaExtraGrade = 305, TrialBossTimes = 306, FriendInteractTimes = 307, ConsumeDiamond = 308, HangUpSystemPassSection = 309,
  ToyMakerEntryTimes2 = 310, ToyMakerEntryTimes3 = 311, ToyMakerEntryTimes4 = 312, RuneLevelNums = 313, HeroArtifactStarNums = 314,
  RiskChatNPC = 401, RiskCreeep = 402, RiskCollectItem = 403, RiskEventFinish = 404, RiskLayerNewEnter = 405, RiskMultiEventFinish = 406,
  RiskLayerMaxClear = 407, RiskMapOpenTimes = 408, RiskFinishTask = 409, RiskReachPos = 410, HangUpBoss = 411, QuickBattle = 412,
  QualifyingTimes = 413, MixTask = 501, ExtremeBattleStage = 601, EliteArenaVote = 620, EliteArenaWatchMatch = 621,
  EliteArenaSendMsg = 622, EliteArenaVoteSuccess = 623, CommentBeLikeMax = 701, CommentTimes = 702, LikeTimes = 703, SmithyTimes = 705,
  ActivityGashapon = 706, ActivityGashapon1 = 707, ActivityCommonStandard = 709, FriendShare = 801, FriendCanGet = 802,
  MysticalShopRefreshTime = 901, GuildCollectTime = 902, HeroArtifactUpStarNum = 903, EquipUpGrade = 904, PetUpGrade = 905,
  TreasureJewelTotalLevel = 906, QuenchceMasterMaxLevel = 907, HeroArtifactTotalBaptizeNum = 908, HeroStarSubTypeNum = 909,
  QuoraNum = 910, ShiShenTask = 912, JiuShenTask = 913, Achievement = 914, LevelUpRole = 1001, DrawHorseCard = 1002,
  DrawFashionCard = 1003, RoleRiskSkillPutOnNums = 1004, RoleChallengeSkillPutOnNums = 1005, ActivityGameCommunityAddProcedure = 1100,
  ActiviytTurntableMake = 1101, ActivityMoonCakeGrade = 1102, ActivityCutDownTreesReap = 1103, ActivityMoonCakeTimes = 1104,
  ActivityFairyFlyingTimes = 1105, ActivityGameCommunitySubscribe = 1106, ActivityGameCommunityPost = 1107,
  ActivityGameCommunityLike = 1108, ActivityGameCommunitySignIn = 1109, ActivityGameCommunityComment = 1110,
  LiveStateDuration = 1111, UltimateJumpGrade = 1112,
  BeachDiaoBaoLevel = 1113, DailyFortressChallengeNum = 1114, QualifyingLevel = 1115, RechargeNum = 1116,
  ActivityFairyFlyingGrade = 1117, NewMagpieWalkTimes = 1118, MonopolyWalkTimes = 1119, FlowersLineTimes = 1120, DivinationScore = 1121,
  DivinationTimes = 1122, NanGuaDengFinishLevel = 1123, TeamBossFinishSection = 1124, SendCakeTimes = 1125, GluttonousSnakeGrade = 1126,
  ActivityOpenSidebar = 1127, FlowersLineRewardTimes = 1128, CostRechargeGold = 1129, LotteryDrawTowerSection = 1131,
  FishingTypeOrder = 2000, FishingCodeOrder = 2001, FishingTypeRecord = 2002, FishingCodeRecord = 2003,
  FishingConsumeStrength = 3009, FisherLevelUp = 3014,
  SellGiveFishGold = 3033, ShopBuyStosh = 3034, SucceedFish = 3035, MergeServerJarOpen = 3040, GuildCultivateScore = 3041,
  LuckGoldenEgg = 3042, NewMagpieCircleTimes = 3043, DogSendFlowersTimes = 3044, MonopolyWalkRound = 3045,
  RechargeSpecifyNumTimes = 3046, RechargeOverNumTimes = 3047,
}

/** `isTarget`: whether the reward has been claimed. */
export class Task_Task_S2C extends message({ code: uint32, key: uint32, isDone: bool, isTarget: bool, index: uint32 }) {}
export class SecondAchievementTask_Task_S2C extends message({ level: uint32, exp: uint32, levelTargeted: list(uint32) }) {}

const rewarded = { err: uint32, clientReward: obj(() => SClientReward_GameDef_S2C) };
const tasks = { type: uint32, tasks: list(obj(() => Task_Task_S2C)) };

export class GetTaskInfo_Task_C2S extends question({ type: uint32 }) {}
export class GetTaskInfoR_Task_S2C extends message({ err: uint32, ...tasks }) {}
export class GetTaskReward_Task_C2S extends message({ type: uint32, code: uint32 }) {}
export class GetTaskRewardR_Task_S2C extends message({ ...rewarded, ...tasks }) {}
/** Changed tasks. */
export class TaskP_Task_S2C extends message(tasks) {}
export class GetTaskDone_Task_C2S extends message({ code: uint32 }) {}
export class GetTaskDoneR_Task_S2C extends message({ err: uint32 }) {}
export class DoneTaskP_Task_S2C extends message({ code: uint32 }) {}
export class GetTaskAllReward_Task_C2S extends message({ type: uint32 }) {}
export class GetTaskAllRewardR_Task_S2C extends message({ ...rewarded, ...tasks }) {}
export class GetSecondAchievementTask_Task_C2S extends question({}) {}
export class GetSecondAchievementTaskR_Task_S2C extends message({ err: uint32, info: obj(() => SecondAchievementTask_Task_S2C) }) {}
export class GetSecondAchievementLevelReward_Task_C2S extends message({ level: uint32 }) {}
export class GetSecondAchievementLevelRewardR_Task_S2C extends message({ ...rewarded, info: obj(() => SecondAchievementTask_Task_S2C) }) {}
export class STargetTask_Task_S2C extends message({ code: uint32, key: uint32, isTarget: bool }) {}
export class GetTargetTaskInfo_Task_C2S extends question({ chapter: uint32 }) {}
export class GetTargetTaskInfoR_Task_S2C extends message({ err: uint32, tasks: list(obj(() => STargetTask_Task_S2C)) }) {}
export class GetTargetTaskChapterReward_Task_C2S extends message({ chapter: uint32 }) {}
export class GetTargetTaskChapterRewardR_Task_S2C extends message(rewarded) {}
/** `exp`: activity points; `targeted`: boxes opened for them. */
export class DailyTask_Task_S2C extends message({ exp: uint32, targeted: list(uint32) }) {}
export class GetDailyTask_Task_C2S extends question({ type: uint32 }) {}
export class GetDailyTaskR_Task_S2C extends message({ err: uint32, dailyTask: obj(() => DailyTask_Task_S2C) }) {}
export class ReceieveDailyTaskBoxReward_Task_C2S extends message({ id: uint32 }) {}
export class ReceieveDailyTaskBoxRewardR_Task_S2C extends message({ ...rewarded, dailyTask: obj(() => DailyTask_Task_S2C) }) {}
export class DailyTaskP_Task_S2C extends message({ dailyTask: obj(() => DailyTask_Task_S2C) }) {}
export class WeekTask_Task_S2C extends message({ exp: uint32, targeted: list(uint32) }) {}
export class GetWeekTask_Task_C2S extends question({ type: uint32 }) {}
export class GetWeekTaskR_Task_S2C extends message({ err: uint32, weekTask: obj(() => WeekTask_Task_S2C) }) {}
export class ReceieveWeekTaskBoxReward_Task_C2S extends message({ id: uint32 }) {}
export class ReceieveWeekTaskBoxRewardR_Task_S2C extends message({ ...rewarded, weekTask: obj(() => WeekTask_Task_S2C) }) {}
export class WeekTaskP_Task_S2C extends message({ weekTask: obj(() => WeekTask_Task_S2C) }) {}
export class SecondAchievementTaskP_Task_S2C extends message({ info: obj(() => SecondAchievementTask_Task_S2C) }) {}
export class GetTaskModuleInfo_Task_C2S extends question({}) {}
export class GetTaskModuleInfoR_Task_S2C extends message({ err: uint32, ext: string }) {}
export class ReplaceFishTask_Task_C2S extends message({ code: uint32 }) {}
export class ReplaceFishTaskR_Task_S2C extends message({
  err: uint32,
  task: obj(() => Task_Task_S2C),
  clientCost: obj(() => SClientCost_GameDef_S2C),
}) {}
