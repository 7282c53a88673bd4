import * as activity from "./activity";
import * as arena from "./arena";
import * as battle from "./battle";
import * as equip from "./equip";
import * as fishing from "./fishing";
import * as friend from "./friend";
import * as gashapon from "./gashapon";
import * as guide from "./guide";
import * as guild from "./guild";
import * as hangup from "./hangup";
import * as hero from "./hero";
import * as heroArtifact from "./heroArtifact";
import * as item from "./item";
import * as minigame from "./minigame";
import * as player from "./player";
import * as pve from "./pve";
import * as shop from "./shop";
import * as summoner from "./summoner";
import * as system from "./system";
import * as task from "./task";
import type { AnyTable } from "./table";

const tables = {
  ...activity, ...arena, ...battle, ...equip, ...fishing, ...friend, ...gashapon, ...guide,
  ...guild, ...hangup, ...hero, ...heroArtifact, ...item, ...minigame, ...player, ...pve, ...shop,
  ...summoner, ...system, ...task,
};

/** The order of the main bundle. */
const order: (keyof typeof tables)[] = [
  "NNoticeLO", "AbyssMazeLO", "AbyssMazeConditionLO", "AbyssMazeLimitLO", "AbyssMazeEventLO", "ActivityCopyLO", "ActivityElementLO",
  "ActivityImgLO", "ActivityLangLO", "ActivityTaskLO", "ArenaChallengeRewardLO", "ArenaHRankRewardLO", "ArenaRankRewardLO",
  "ArenaRewardsLO", "AttributeDescLO", "AvatarLO", "BroadcastLO", "BroadcastLinkLO", "BroadcastSentencesLO", "BuffLO", "BuffResLO",
  "CanyonLO", "CanyonAchievementLO", "CanyonBuffPoolLO", "CanyonLevelLO", "ChampionLO", "ConstTestLO", "CreepLO", "CreepFactorLO",
  "CreepLevelLO", "CrystalTowerLO", "CrystalTowerTargetLO", "CycleActivityLO", "DailyFortressChapterLO", "DailyFortressStageLO",
  "DailyTaskBoxRewardLO", "EliminationArenaConstLO", "EliminationArenaQuizLO", "EliminationArenaRuleLO", "EntranceTimeLO", "EquipLO",
  "EquipSuitLO", "EquipUpgradeCostsLO", "EquipUpsectionCostsLO", "FishLO", "FishColorLO", "FishEquipLO", "FishEquipUpgradeLO",
  "FishHandbookLO", "FishTypeLO", "FishingAttrDescLO", "FishingBoxProgressLO", "FishingBoxUpgradeLO", "FishingEscapeLO", "FishingExpLO",
  "FishingGroundLO", "FishingAttrPoolLO", "FishingColorPoolLO", "FishRandomOrderLO", "FishRandomStarLO", "FriendCansLO", "FriendClearLO",
  "FriendDisturbLO", "FriendPetInteractLO", "FriendPetMailLO", "FriendPetRecordLO", "FriendPetWorkEndLO", "GashaponEntryLO",
  "GashaponItemsLO", "GashaponTimesLO", "GiftLO", "GuideFlowLO", "GuidePlotLO", "GuideStepLO", "GuildAvatarLO",
  "GuildDailyActNumRewardLO", "GuildIconLO", "GuildLevelUpgradeLO", "GuildRandomNameLO", "GuildSkillLO", "GuildSkillResetLO",
  "GuildTranscriptLO", "GuildTranscriptRankingLO", "GuildWarBreakBloodLO", "GuildFortressAreaInfoLO", "GuildFortressGridInfoLO",
  "GuildFortressGridMonthInfoLO", "GuildFortressGridTypeLO", "HangUpLO", "HangUpChapterLO", "HangUpCreepLO", "HangUpTurretLO",
  "HangUpCompetitionLO", "HangUpCompetitionChapterLO", "HangUpCompetitionCreepLO", "HangUpCompetitionEncounterLO",
  "HangUpCompetitionInspireLO", "HangUpCompetitionTurretLO", "HeroLO", "HeroArtifactLO", "HeroArtifactBaptizeLO", "HeroArtifactExplainLO",
  "HeroArtifactSectionLO", "HeroArtifactUpgradeLO", "HeroAwakeLO", "HeroChallengeBuffLO", "HeroChallengePoolLO", "HeroChallengeStageLO",
  "HeroDermaLO", "HeroFosterLO", "HeroHaloLO", "HeroHandbookLO", "HeroRollbackLO", "HeroSectionLO", "HeroStarHandbookLO",
  "HeroTransformLO", "HeroUpgradeCostsLO", "HeroUpstarCostsLO", "HonorOrderLevelLO", "HundredDaysLoginLO", "ItemLO", "ItemTypeLO",
  "MagicalLO", "MagicalArtifactUpgradeLO", "MagicalPoolLO", "MagicalPositionAttrLO", "MagicalReformStarLO", "MagicalSectionLO",
  "MagicalSkillMapLO", "MagicalUpgradeLO", "MagicalUpstarLO", "MailLO", "MainWayLO", "MinigameLO", "MiniGameLineLO",
  "MiniGameMatch3MapLO", "MiniGamePipeLevelLO", "MiniGameSaveGoatMapLO", "ModuleHelpLO", "ModuleOpenLO", "NameLO", "NationalFlagLO",
  "NewMagpieEventLO", "NewMagpieLayerLO", "NihilityLO", "OperationLO", "PlayerLevelUpgradeLO", "PropertyColorLO", "PublicBuyCostLO",
  "QualifyingBattleTimesLO", "QualifyingHLevelLO", "QualifyingIsRewardLO", "QualifyingLevelLO", "RankServersLO", "RankingRewardLO",
  "RechargeLevelLO", "RefreshShopLO", "RefreshShopMonsterLO", "RelationRewardLO", "ResChangeLO", "RuneLO", "RuneCombineLO", "RuneSuitLO",
  "RuneUnlockLO", "SecondAchievementLevelLO", "SecondAchievementTaskLO", "ServerBossBossLO", "ServerBossTargetLO", "ShopLO", "ShopWorkLO",
  "SkillBaseLO", "SkillEffectLO", "StaircaseTowerLO", "StorySubLO", "SubscribeMsgLO", "SummonerDermaLO", "SummonerDestinyLO",
  "SummonerEmojiLO", "SummonerFrameLO", "SummonerTitleLO", "SummonerUpGradeLO", "SummonerUpSectionLO", "TargetRewardsLO",
  "TargetTaskChapterLO", "TaskLO", "TouchGoldHandRewardsLO", "TowerLO", "ToyMakerEntryLO", "ToyMakerGradeLO", "ToyMakerPoolLO",
  "TrialBossBossLO", "TrialBossTargetLO", "UnlockLO", "VehiclesLO", "VehiclesRefineLO", "VehiclesSectionLO", "VehiclesUpgradeLO",
  "VehiclesUpgradeTotalLO", "VipLO", "VipUpgradeLO", "WayLO", "WeekTaskBoxRewardLO",
];

export const mainTables: readonly AnyTable[] = order.map((name) => tables[name]);
