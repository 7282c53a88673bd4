import { expect, test } from "vitest";
import { mainTables } from "@/config/mainTables";
import { ClassUtils } from "@/extension/basecore/ClassUtils";

test("reading a row of each table costs what the budget of a frame was planned with", () => {
  const costs = {
    ActivityImgLO: 31, ActivityLangLO: 9, ActivityTaskLO: 11, ArenaChallengeRewardLO: 6, AvatarLO: 48, CanyonAchievementLO: 13,
    CanyonLevelLO: 4, ChampionLO: 41, DailyFortressStageLO: 40, EliminationArenaConstLO: 12, EliminationArenaQuizLO: 5, FishColorLO: 7,
    FishEquipLO: 11, FishEquipUpgradeLO: 22, FishHandbookLO: 29, FishLO: 56, FishTypeLO: 11, FishingAttrDescLO: 20, FishingExpLO: 20,
    FishingGroundLO: 14, FriendCansLO: 24, FriendClearLO: 5, FriendDisturbLO: 5, GashaponTimesLO: 6, GuidePlotLO: 20, GuideStepLO: 34,
    GuildDailyActNumRewardLO: 8, GuildFortressAreaInfoLO: 10, GuildFortressGridInfoLO: 13, GuildFortressGridMonthInfoLO: 13,
    GuildFortressGridTypeLO: 3, GuildIconLO: 22, GuildSkillLO: 36, HangUpChapterLO: 19, HangUpCompetitionChapterLO: 19,
    HeroArtifactBaptizeLO: 8, HeroArtifactExplainLO: 7, HeroArtifactLO: 52, HeroFosterLO: 17, HeroHandbookLO: 11, HeroRollbackLO: 11,
    HundredDaysLoginLO: 7, MagicalReformStarLO: 7, MiniGameLineLO: 8, MiniGamePipeLevelLO: 10, MiniGameSaveGoatMapLO: 17, NNoticeLO: 9,
    NameLO: 7, NationalFlagLO: 13, NewMagpieEventLO: 62, PropertyColorLO: 33, QualifyingHLevelLO: 8, RankServersLO: 3,
    RuneCombineLO: 10, RuneLO: 23, SecondAchievementLevelLO: 9, ServerBossBossLO: 29, ShopWorkLO: 14, SkillBaseLO: 55,
    StaircaseTowerLO: 23, SubscribeMsgLO: 16, SummonerEmojiLO: 21, SummonerFrameLO: 30, SummonerTitleLO: 36, TaskLO: 53, TowerLO: 11,
    TrialBossBossLO: 30, VehiclesLO: 33, VehiclesSectionLO: 11, VehiclesUpgradeLO: 8, VehiclesUpgradeTotalLO: 3,
  };
  expect(Object.fromEntries(mainTables.map((table) => [ClassUtils.getClassName(table), table.rowCost]))).toMatchObject(costs);
});
