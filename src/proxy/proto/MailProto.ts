import { int32, int64, list, message, obj, question, string, uint32, uint64 } from "@/extension/socket/fields";
import { SClientCost_GameDef_S2C, SClientReward_GameDef_S2C } from "./GameDefProto";

export enum EMailStatus_Mail_Enum {
  EMailStatusUnread = 0,
  EMailStatusRead = 1,
}

/** Types of values in a mail's template: a text, things with their amounts, or a name. */
export enum EMailValueType_Mail_Enum {
  EMailValueTypeText = 1,
  EMailValueTypeCode = 2,
  EMailValueTypeCommon = 3,
}

/** Reasons for a mail, which are also the keys of the templates. */
export enum EMailType_Mail_Enum {
  EMailTypeSystem = 1, EMailTypeReward = 2, EMailTypeArena = 3, EMailTypeGuildDevote = 4, EMailTypeGuildKillReward = 5,
  EMailTypeGuildBossHurt = 6, EMailTypeRecharge = 7, EMailTypeCreateRole = 8, EMailTypeServerBossPlayerHurt = 9,
  EMailTypeServerBossGuildHurt = 10, EMailTypeTeamArena = 13, EMailTypeTeamExpedition = 14, EMailTypeNoBagCapacity = 15,
  EMailTypeTeamExpeditionFirstPass = 16, EMailTypeGuildCollectTaskFinish = 17, EMailTypeChallengeBossKill = 18,
  EMailTypeFightCapActivity = 19, EMailTypeUnused20 = 20, EMailTypeGuildWarWin = 21, EMailTypeGuildWarLose = 22, EMailTypeGuildWarRank = 23,
  EMailTypeUnused24 = 24, EMailTypeMonthCardReward = 28, EMailTypeTeamArenaTransfer = 29, EMailTypeTeamExpeditionServerFirstPass = 30,
  EMailTypeRechargeDuplicate = 31, EMailTypeNewYearWeekCard = 32, EMailTypeActivityZoneConsumeRank = 33, EMailTypeVipLevel = 35,
  EMailTypeZoneAuction = 36, EMailTypeZoneAuctionItem = 37, EMailTypeChampionClear = 38, EMailTypeDemonFoundReward = 39,
  EMailTypeChessGradeRanking = 40, EMailTypeDemonKillReward = 41, EMailTypeDemonFoundReward2 = 42, EMailTypeZoneBossTaskTarget = 43,
  EMailTypeZoneBossTaskFirstRank = 44, EMailTypeTeamArenaVoteWinReward = 45, EMailTypeTeamArenaVoteLoseReward = 46,
  EMailTypeZoneBossKillReward = 47, EMailTypeZoneBossPassedReward = 48, EMailTypeZoneActivityDevoteGoodsRank = 49,
  EMailTypeItemExpiredNotice = 50, EMailTypeNewZoneActivityConsumeRank = 51, EMailTypeResetHeroArtifactBaptize = 52,
  EMailTypeManorBeKilledAccount = 53, EMailTypeManorLeaveAccount = 54, EMailTypeUnused55 = 55, EMailTypeOpenServerPetRewards = 56,
  EMailTypeV4PetReissueRewards = 57, EMailType110LevelPetReissueRewards = 58, EMailTypeRollback = 59,
  EMailTypeActivityNewZoneZongZiGradeRank = 60, EMailTypeActivityNewZoneDragonBoatGradeRank = 61, EMailTypeManorCloseAccount = 63,
  EMailTypeDiamondRebate = 64, EMailTypeNewZoneGroupPurchaseAccount = 65, EMailTypeInvitationCode = 66, EMailTypeUnused67 = 67,
  EMailTypeActivityZoneFishing = 68, EMailTypeActivityZoneFishingEnd = 69, EMailTypePlatformGift = 70, EMailTypeActivityStormWarPlayer = 71,
  EMailTypeActivityStormWarGuild = 72, EMailTypePetResetReturnRewards = 73, EMailTypeEquipResetReturnRewards = 74,
  EMailTypeStormWarChampionRewards = 75, EMailTypeStormWarPlayerScoreRewards = 76, EMailTypeStormWarPlayerIncomeRewards = 77,
  EMailTypeMagpieActivityRewards = 78, EMailTypeTribeBattlePlayerRewards = 79, EMailTypeTribeBattleGuildRewards = 80,
  EMailTypeManorPlayerRankRewards = 81, EMailTypeManorGuildRankRewards = 82, EMailTypeUnused83 = 83,
  EMailTypeTribeBattleGuildAchievement = 84, EMailTypePeakWarFreedomRankRewards = 85, EMailTypePeakWarHighLadderRankRewards = 86,
  EMailTypeQuoraFinishRewards = 87, EMailTypeZoneQuoraFinishRewards = 88, EMailTypeZoneQuoraRank = 89, EMailTypeNewZoneNationalDayHG = 90,
  EMailTypeNewZoneNationalDayJiu = 91, EMailTypePeakWarFreedomDailyRewards = 92, EMailTypeBeastZoneRankingRewardPlayer = 93,
  EMailTypeBeastZoneAchievementReward = 94, EMailTypeBeastZoneRankingRewardGuild = 95, EMailTypeHorseRacingFirst = 96,
  EMailTypeUnused97 = 97, EMailTypeHorseRacingSecond = 98, EMailTypeHorseRacingBetSecond = 99, EMailTypeGuildBattleTermGuildScoreRank = 100,
  EMailTypeGuildBattleGuildSuccess = 101, EMailTypeGuildBattleBossRanking = 102, EMailTypeGuildBattleBossAchievement = 103,
  EMailTypeGuildBattleGuildFail = 104, EMailTypeRechargeMonthCard = 105, EMailTypeRechargeMonthCard1 = 106,
  EMailTypeActivityStormWarPlayer1 = 109, EMailTypeActivityStormWarGuild1 = 110, EMailTypeActivityStormWarPlayer2 = 111,
  EMailTypeActivityStormWarGuild2 = 112, EMailTypeManorPlayerSecTwoRankRewards = 113, EMailTypeManorPlayerSecThreeRankRewards = 114,
  EMailTypeManorGuildSecTwoRankRewards = 115, EMailTypeManorGuildSecThreeRankRewards = 116, EMailTypeTeamArenaQuit = 117,
  EMailTypeHuntGroundTrapRewards = 120, EMailTypeManorGuildSeasonAccount = 121, EMailTypeTeamArenaVoteWinReward1 = 122,
  EMailTypeTeamArenaVoteLoseReward1 = 123, EMailTypeTeamArenaVoteWinReward2 = 124, EMailTypeTeamArenaVoteLoseReward2 = 125,
  EMailTypeWildBossOwner = 126, EMailTypeDailyRecharge = 127, EMailTypeDemonStandard = 128, EMailTypeGuildDefenceAchievements = 130,
  EMailTypeWildBossRankReward = 131, EMailTypeGuildBattleDailyGuildScoreRank = 132, EMailTypeActivityStormWarPlayerWeek = 133,
  EMailTypeActivityStormWarGuildWeek = 135, EMailTypePetRunestoneReset = 136, EMailTypeHonorOrderRewards = 137,
  EMailTypePetChallengeRank = 138, EMailTypePetEscortRobMail = 139, EMailTypeUnused140 = 140, EMailTypeNewZoneBeachRebate = 141,
  EMailTypeUnused142 = 142, EMailTypeFairArenaSectionRewards = 143, EMailTypeRoleEquipBaptizeReturn = 144, EMailTypeDivideDiamond = 145,
  EMailTypeTeamArenaChampionNotice = 146, EMailTypeTeamArenaChampionNotice1 = 147, EMailTypeTeamArenaChampionNotice2 = 148,
  EMailTypeActivityItemExpiredReturn = 149, EMailTypeActivityItemExpiredDeal = 150, EMailTypeActivityPetChallengeRank = 152,
  EMailTypeActivityNewZoneLuckDraw = 153, EMailTypeZoneAuctionLucky = 154, EMailTypeHangUpExtraSpecialRewards = 155,
  EMailTypeChampionRankRewards = 156, EMailTypeDailyTaskExpReward = 157, EMailTypeExpeditionWholeCardMail = 158,
  EMailTypeNewZoneRealSF2020Rank = 159, EMailTypeNewZoneRealSF2020NianShouRank = 160, EMailTypeUnused161 = 161,
  EMailTypeGuildFightCapRankPresident = 162, EMailTypeGuildFightCapRankMember = 163, EMailTypeNewZoneRealSF2020SaiMaRewards = 164,
  EMailTypeNewZoneRealSF2020SaiMaFail = 165, EMailTypeNewZoneRealSF2020FangDengRewards = 166, EMailTypeQqzoneGiftMail = 167,
  EMailTypeMazeExploreExpired = 168, EMailTypeAncientRuinProcessRewards = 169, EMailTypeImmortalMarketSelled = 170,
  EMailTypeEliteArenaRank = 171, EMailTypeEliteArenaCoin = 172, EMailTypeSeasonArenaDailyRank = 173, EMailTypeSeasonArenaSeasonRank = 174,
  EMailTypePetHangUpReward = 175, EMailTypePersonalMessage = 176, EMailTypeCanBeRobed = 177, EMailTypeChallengePet1 = 178,
  EMailTypeChallengePet2 = 179, EMailTypeReleasePet = 180, EMailTypeChalMaster = 181, EMailTypeHangUpDropMail = 182,
  EMailTypeActivityExpiredItemReturn = 183, EMailTypeGuildWarPlayer = 184, EMailTypeRankingTypeActivity23Guild = 185,
  EMailTypeRankingTypeActivity23Player = 186, EMailTypeGuildWarDraw = 187, EMailTypeActivityOfferTask = 188,
  EMailTypeGuildWarOffSeasonRewards = 189, EMailTypeEnjoyCardExpired = 190, EMailTypeRechargeItem = 191, EMailTypeGroupBuying = 192,
  EMailTypeSignInMail = 193, EMailTypeServerArenaOffSeasonRewards = 194, EMailTypeServerArenaRankRewards = 195,
  EMailTypeServerArenaDemotion = 196, EMailTypeServerArenaRise = 197, EMailTypeUnused198 = 198, EMailTypeServerArenaNotJoin = 199,
  EMailTypeServerQualifying = 200, EMailTypeQqXyxRedPacket = 201, EMailTypeRechargeGift = 202, EMailTypePersonalMessageRecord = 203,
  EMailTypeValentineSendFlowers = 204, EMailTypeBindPhone = 205, EMailTypeAutoMergeAttachs = 207, EMailTypeFriendPet = 208,
  EMailTypeFriendPetCompensate = 209, EMailTypeFriendPetAutoMerge = 210, EMailTypeGuildCultivateRank = 211, EMailTypeSendCake = 212,
  EMailTypeMergeServerJarPlayer = 213, EMailTypeMergeServerJarGuild = 214, EMailTypeCommunityWelfare1 = 215,
  EMailTypeCommunityWelfare2 = 216, EMailTypeCreateRoleReward1 = 217, EMailTypeCreateRoleReward2 = 218, EMailTypeCreateRoleReward3 = 219,
  EMailTypeCreateRoleReward4 = 220, EMailTypeCreateRoleReward5 = 221, EMailTypeCommunityWelfare3 = 222, EMailTypeRecruit7Day = 223,
  EMailTypeColour7Day = 224, EMailTypeAbattoirRank = 226, EMailTypeEliminationRank = 227, EMailTypeTitleExpiredNotice = 228,
  EMailTypeTitleExpiredFrame = 229, EMailTypeGuildFortressMonthEliminate = 230, EMailTypeGuildFortressMonthMatched = 231,
  EMailTypeGuildFortressMonthRankReward = 232, EMailTypeGuildFortressMonthRankRewardPersonal = 233, EMailTypeFirstRechargeFrame = 234,
  EMailTypeVIPTitle = 235, EMailTypeRecruit7DayTitle = 236, EMailTypeColour7DayTitle = 237, EMailTypeRechargeTitleAndFrame = 238,
  EMailTypeSevenDaySupplement = 239, EMailTypeFourteenDaySupplement = 240, EMailTypeCreateRoleReward6 = 500,
  EMailTypeCreateRoleReward7 = 501, EMailTypeCreateRoleReward8 = 502, EMailTypeCreateRoleReward9 = 503, EMailTypeCreateRoleReward10 = 504,
  EMailTypeGameCommunity2Welfare1 = 505, EMailTypeCommunityWelfare4 = 506, EMailTypeGuildFortressEliminate = 507,
  EMailTypeGuildFortressRankReward = 508, EMailTypeGuildFortressMatched = 509, EMailTypeGuildFortressRankRewardPersonal = 510,
  EMailTypeActivityRankWhac = 511, EMailTypeLoginInspirationReward = 512, EMailTypeActivityRankIsland = 513,
  EMailTypeActivityDaySpecial = 514, EMailTypeHangUpComeptition = 515, EMailTypeHangUpComeptitionAchievement = 516,
  EMailTypeActivityMoonCake = 517, EMailTypeQuestionnaire = 518, EMailTypeGuildCultivateRank1 = 519, EMailTypeDogSendFlowersRank = 520,
  EMailTypeRechargeVoucher = 521, EMailTypeNanGuaDengRank = 522, EMailTypeMonopolyRank = 523, EMailTypeEliminationBetWin = 524,
  EMailTypeEliminationBetLose = 525, EMailTypeEliminationBetSettlement = 526, EMailTypeUSReservationRewards = 527,
  EMailTypeActivityDailyRecharge = 528, EMailTypeActivityFlopGame = 529, EMailTypeCareerOneReward = 530,
  EMailTypeActivityBeachDiaoBao = 531, EMailTypeActivityLuckyGoldenEgg = 532, EMailTypeGuildFortressWarZoneUnopened = 533,
  EMailTypeGuildCultivateRank2 = 534, EMailTypeLotteryDrawTower = 535, EMailTypeActivityConvene = 600, EMailTypeActivityConveneOther = 601,
}

/** `content`, `propertys` and `attachs` are JSON lists, `ext` is a JSON object. */
export class MailInfo_Mail_S2C extends message({
  uuid: string, key: uint32, status: uint32, theme: string, content: string, propertys: string, attachs: string,
  sendTime: uint64, expireTime: uint64, ext: string,
}) {}

const mails = { mailList: list(obj(() => MailInfo_Mail_S2C)) };
const blocked = { err: int32, blackList: list(int64) };

export class GetMailList_Mail_C2S extends question({}) {}
export class GetMailListR_Mail_S2C extends message({ err: int32, ...mails }) {}
/** Without `uuid`, reads all regular mails; "FriendPet" reads all of pets. */
export class ReadMail_Mail_C2S extends message({ uuid: string }) {}
export class ReadMailR_Mail_S2C extends message({
  err: int32,
  clientReward: obj(() => SClientReward_GameDef_S2C),
  clientCost: obj(() => SClientCost_GameDef_S2C),
  uuids: list(string),
}) {}
export class DelMail_Mail_C2S extends message({ uuids: list(string) }) {}
export class DelMailR_Mail_S2C extends message({ err: int32, uuids: list(string) }) {}
export class NewMailP_Mail_S2C extends message({ mail: obj(() => MailInfo_Mail_S2C) }) {}
export class AutoDelMailP_Mail_S2C extends message({ uuids: list(string) }) {}
export class AddPersonalMail_Mail_C2S extends message({ playerId: int64, content: string }) {}
export class AddPersonalMailR_Mail_S2C extends message({ err: int32 }) {}
export class AutoModMailP_Mail_S2C extends message(mails) {}
export class GetMailBlackList_Mail_C2S extends question({}) {}
export class GetMailBlackListR_Mail_S2C extends message(blocked) {}
export class JoinMailBlackList_Mail_C2S extends message({ blackId: int64 }) {}
export class JoinMailBlackListR_Mail_S2C extends message(blocked) {}
export class TickOutMailBlackList_Mail_C2S extends message({ blackId: int64 }) {}
export class TickOutMailBlackListR_Mail_S2C extends message(blocked) {}
