import { list, message, obj, question, uint32 } from "@/extension/socket/fields";
import { CommonRankItem_GameDef_S2C, TeamCommonRankItem_GameDef_S2C } from "./GameDefProto";

/** Types of leaderboards. */
export enum RankingType_Ranking_Enum {
  Zero = 0, RankingTypeArena = 1, RankingTypeFightCap = 2, RankingTypeLevel = 3, RankingTypeGuild = 4, RankingTypeGuildBoss = 5,
  RankingTypeGuildLevel = 6, RankingTypeGuildServerBossHurt = 9, RankingTypePlayerServerBossHurt = 10, RankingTypeTeamArena = 11,
  RankingTypeZoneFightCap = 12, RankingTypeZoneExpeditionRobot = 13, RankingTypeChampion = 14, RankingTypeTeamExpedition = 15,
  RankingTypeFightCapActivity = 16, RankingTypeGuildTranscript = 17, RankingTypeGuildWarScore = 18, RankingTypeGuildWarScorePeak = 19,
  RankingTypeHeroChallenge = 20, RankingTypeActivityZoneConsumeRank = 21, RankingTypeSingleTeamArena = 22,
  RankingTypeGuildWarPlayerPeak = 24, RankingTypeGuildWarPlayer = 25, RankingTypeChessGrade = 26, RankingTypeTeamArenaMatch = 27,
  RankingTypeTeamArenaEliminate = 28, RankingTypeTeamArenaEliminateSingle = 29, RankingTypeActivityZoneDevoteGoodsRank = 30,
  RankingTypeActivityNewZoneConsumeRank = 31, RankingTypeAbyssLair = 32, RankingTypeNewZoneBeachRank = 33,
  RankingTypeActivityNewZoneDragonBoatGradeRank = 34, RankingTypeActivityNewZoneConsumeRank1 = 35, RankingTypeActivityZoneFishing = 36,
  RankingTypeActivityStormWarPlayer = 37, RankingTypeActivityStormWarGuild = 38, RankingTypeActivityStormWarTopThree = 39,
  RankingTypeTribeBattlePlayer = 40, RankingTypeTribeBattleGuild = 41, RankingTypeManorPlayer = 42, RankingTypeManorGuild = 43,
  RankingTypeActivityRechargeRank = 44, RankingTypeHeroSpirit = 45, RankingTypePeakWarFreedom = 46, RankingTypePeakWarHighLadder = 47,
  RankingTypePeakWarLevelFightCap = 48, RankingTypeNewZoneActivityQuora = 49, RankingTypeNewZoneActivityNationalDayJiu = 51,
  RankingTypeBeastZonePlayer = 52, RankingTypeBeastZoneGuild = 53, RankingTypeHorseRacingFirst = 54, RankingTypeHorseRacingSecond = 55,
  RankingTypeHangUp = 56, RankingTypeGuildBattleTermGuildScore = 57, RankingTypeGuildBattleBoss = 58, RankingTypeTeamArenaMatch1 = 61,
  RankingTypeTeamArenaMatch2 = 62, RankingTypeTeamArenaEliminate1 = 63, RankingTypeTeamArenaEliminate2 = 64,
  RankingTypeActivityStormWarPlayer1 = 65, RankingTypeActivityStormWarGuild1 = 66, RankingTypeActivityStormWarPlayer2 = 67,
  RankingTypeActivityStormWarGuild2 = 68, RankingTypeManorPlayerSecTwo = 69, RankingTypeManorPlayerSecThree = 70,
  RankingTypeManorGuildSecTwo = 71, RankingTypeManorGuildSecThree = 72, RankingTypeGuildBattlePlayerRank = 75, RankingTypeManorSeason = 76,
  RankingTypeGuildDefencePlayerStage = 83, RankingTypeWildBoss = 84, RankingTypeWildBoss1 = 85, RankingTypeWildBoss2 = 86,
  RankingTypeWildBoss3 = 87, RankingTypeWildBoss4 = 88, RankingTypeManorSingleServerGuild = 89, RankingTypeManorSingleServerSeason = 90,
  RankingTypeGuildBattleSingleTermGuildScore = 91, RankingTypeGuildBattleDailyGuildScore = 92,
  RankingTypeGuildBattleSingleDailyGuildScore = 93, RankingTypeActivityStormWarPlayerSingle = 94,
  RankingTypeActivityStormWarGuildWeekSingle = 95, RankingTypePetChallenge = 99, RankingTypeFairArena = 100,
  RankingTypeRaceTowerTotalLayer = 102, RankingTypePetChallengeSingle = 103, RankingTypePetFightCap = 104,
  RankingTypeNewZoneRealSF2020Rank = 105, RankingTypeNewZoneRealSF2020NianShouRank = 106, RankingTypeEliteArena = 107,
  RankingTypeSeasonArenaDaily = 109, RankingTypeSeasonArenaWeek = 110, RankingTypeTrialBossHurt = 120, RankingTypeHangUpSection = 121,
  RankingTypeCanyon = 122, RankingTypeActivity23Guild = 123, RankingTypeActivity23Player = 124, RankingTypeServerArena = 125,
  RankingTypeServerArenaPeak = 126, RankingTypeServerQualifying = 127, RankingTypeValentineSendFlowers = 128, RankingTypeRecruit7Day = 129,
  RankingTypeColour7Day = 130, RankingTypeGuildCultivate = 131, RankingTypeMergeServerJarPlayer = 132,
  RankingTypeMergeServerJarGuild = 133, RankingTypeGuildFortressPersonal = 134, RankingTypeGuildFortressGuild = 135,
  RankingTypeGuildFortressPersonal2 = 136, RankingTypeGuildFortressGuild2 = 137, RankingTypeProfBossDayRank = 138,
  RankingTypeProfBossWeekRank = 139, RankingTypeEliminationArenaGroup = 140, RankingTypeEliminationArenaEliminate = 141,
  RankingTypeProfPagodaTeam1 = 142, RankingTypeProfPagodaTeam2 = 143, RankingTypeProfPagodaTeam3 = 144, RankingTypeAbattoir = 147,
  RankingTypePipe = 148, RankingTypeGuildFortressMonthPersonal = 149, RankingTypeGuildFortressMonthGuild = 150,
  RankingTypeMiniGameLine = 151, RankingTypeSailDraw = 152, RankingTypeWhac = 500, RankingTypeIsland = 501,
  RankingTypeHangUpCompetition = 502, RankingTypeMoonCake = 503, RankingTypeDogSendFlowers = 504, RankingTypeNanGuaDeng = 505,
  RankingTypeMonopoly = 506, RankingTypeFlopGame = 507, RankingTypeBeachDiaoBao = 508, RankingTypeLuckyGoldenEgg = 509,
  RankingTypeMonopoly2 = 510, RankingTypeEndlessTower = 511, RankingTypeLotteryDrawTower = 512,
}

/** Tells boards of the same type apart. Boards of activities use the activity's code. */
export enum RankingSubType_Ranking_Enum {
  Zero = 0,
}

export class GetCommonRank_Ranking_C2S extends question({ rankType: uint32, rankSubType: uint32 }) {}
export class GetCommonRankR_Ranking_S2C extends message({
  err: uint32,
  /** The player's own entry. */
  selfRank: obj(() => CommonRankItem_GameDef_S2C),
  /** Entries, best first. */
  ranks: list(obj(() => CommonRankItem_GameDef_S2C)),
  subKey: uint32,
}) {}
export class GetTeamCommonRank_Ranking_C2S extends question({ rankType: uint32, rankSubType: uint32 }) {}
export class GetTeamCommonRankR_Ranking_S2C extends message({
  err: uint32,
  selfRank: obj(() => TeamCommonRankItem_GameDef_S2C),
  ranks: list(obj(() => TeamCommonRankItem_GameDef_S2C)),
}) {}
export class CommonRankP_Ranking_S2C extends message({ rankType: uint32, rankSubType: uint32 }) {}
