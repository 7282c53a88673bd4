/** Ids of features. A feature's parts have the numbers that follow its own. */
export enum MODULE_Common_Enum {
  Zero = 0, Team = 1, Team2 = 2, Team3 = 3, Team4 = 4, Team5 = 5, Team6 = 6, Login = 10, Main = 20, RankingGroup = 100, Ranking = 101,
  FightCapRanking = 102, LevelRanking = 103, RiskPassRanking = 104, CityMain = 201, Task = 301, TaskSecAchieve = 303, OfferTask = 304,
  TargetTask = 305, Reward = 401, Recharge = 501, VIP = 601, Chat = 701, ChatWorld = 702, ChatPrivate = 703, ChatRoom = 704,
  ChatServer = 705, Friend = 801, FriendPower = 802, FriendPet = 803, FriendHome = 805, Nihility = 346, AbyssMaze = 347,
  FriendOnline = 804, MiniGameMgr = 806, BaseInfo = 890, Fight = 900, FightSkip = 901, FightSpeed = 902, FightSpeedX3 = 904, Bag = 1001,
  Decompose = 1002, DecomposeEquip = 1003, DecomposeHeroSpirit = 1004, ExchangeMagical = 1005, ExchangeRune = 1006, Stronger = 1101,
  Treasure = 1201, Champion = 1301, ChampionHelp = 1302, ProfPagoda = 1303, ProfPagodaTeam1 = 1304, ProfPagodaTeam2 = 1305,
  ProfPagodaTeam3 = 1306, ChampionNextBattle = 1307, HeroArtifact = 1401, HeroArtifactUpGrade = 1402, HeroArtifactBaptize = 1404,
  HeroArtifactBaptizeExchange = 1405, HeroArtifactUpStar = 1406, HeroArtifactUpSection = 1409, HeroEquip = 1501, HeroEquipUpGrade = 1502,
  HeroEquipEnchat = 1503, HeroEquipQuenchce = 1504, HeroEquipImprovement = 1505, HeroEquipUpStar = 1506, NewEquip = 1551,
  NewEquipUpGrade = 1552, NewEquipEnchat = 1553, NewEquipQuenchce = 1554, NewEquipImprovement = 1555, NewEquipUpStar = 1556,
  Gashapon = 1601, Hero = 1701, HeroGaCha = 1702, HeroUpGrade = 1703, HeroUpStar = 1704, HeroUpSection = 1705, HeroRollback = 1706,
  HeroResonate = 1707, HeroAwaken = 1708, HeroFoster = 1709, HeroFosterUpGrade = 1710, StarDoor = 1713, Replacement = 1714,
  HeroUpGradeAuto = 1715, HeroArtifactUpQuality = 1716, HeroArtifactResoante = 1717, HeroPractice = 1718, HeroSpirit = 1719,
  HeroDefend = 1720, GemComposition = 1721, HeroGem = 1722, HeroTransform = 1723, HeroAltar = 1724, HeroVoid = 1725, Pet = 1801,
  PetUpGrade = 1802, PetUpStar = 1803, PetUpSection = 1804, PetUpSkill = 1805, PetUpDefend = 1806, PetUpStarByOneKey = 1807,
  PetRefine = 1808, PetRecommendFormation = 1809, Arena = 1901, ArenaSaoDang = 1902, SeasonArena = 1903, SeasonArenaFightSkip = 1904,
  TeamArena = 2001, DailyFortress = 2102, Expedition = 2104, ExpeditionSaoDang = 2105, GuardianSecret = 2110, GuardianSecretSweep = 2111,
  AbyssLair = 2130, Mail = 2201, PersonalMail = 2202, TeamExpedition = 2301, ServerBoss = 2501, ServerBossShow = 2502, ProfBoss = 2503,
  ProfBossTeam1 = 2504, ProfBossTeam2 = 2505, ProfBossTeam3 = 2506, Equip = 2601, EquipUpGrade = 2602, EquipUpSection = 2603,
  EquipSlotBase = 2610, EquipSlot1 = 2611, EquipSlot2 = 2612, EquipSlot3 = 2613, EquipSlot4 = 2614, Risk = 2701, RiskDifficulty = 2702,
  RiskFingerToXY = 2711, RiskMeToXY = 2712, RiskQuickBattle = 2713, RiskFingerAppearToXY = 2714, Demon = 2715, RiskMulti = 2730,
  RiskHangUp = 2731, TouchGoldHand = 2801, Smithy = 2901, Shop = 3000, ShopMystical = 3001, ShopExpedition = 3002,
  ShopTeamExpedition = 3003, ShopDecompose = 3004, ShopRaceGashapon = 3005, ShopArean = 3006, ShopHeroChallenge = 3007,
  ShopPeakWar = 3008, ShopHeroSpirit = 3009, ShopNationalDay = 3010, ShopStormWar = 3011, ShopHorseRacing = 3013,
  ShopDecomposeEquip = 3014, ShopDecomposeFashion = 3015, ShopDecomposeHorse = 3016, ShopPet = 3017, ShopAreanShop = 3018,
  ShopFairArenaShop = 3019, ShopShare = 3020, ShopSkin = 3021, ShopAppearance = 3022, ShopMystical2 = 3023, ShopAutoBuy = 3024,
  Guild = 4001, GuildTranscript = 4002, GuildBoss = 4003, GuildInbreak = 4004, GuildTask = 4005, GuildBounty = 4006, GuildSubway = 4007,
  GuildSkill = 4008, GuildShop = 4009, GuildHall = 4010, GuildLuckyMoney = 4011, GuildManor = 4012, GuildCollect = 4013, GuildWar = 4015,
  GuildBattleBoss = 4016, GuildBattleBossGain = 4017, GuildBattleRevive = 4018, GuildBattleBattleTimes = 4019, GuildDefence = 4020,
  GuildGive = 4021, GuildLaboratory = 4022, GuildFortress = 4023, GuildFortressWarfield = 4024, GuildNotice = 4025,
  GuildFortressMonth = 4026, GuildDevote = 2022, HeroChallenge = 6001, Wchess = 7001, ZoneBoss = 8001, Alpaca = 8051,
  ProtectSheep = 8052, MiniGamePipe = 8053, MiniGameLine = 8054, HeroDerma = 9001, HeroDermaUpGrade = 9002, Manor = 10000,
  StormWar = 10220, StormWarLayer = 10221, StormWarMap = 10222, MagpieActivity = 10230, MagpieActivityCtrl = 10231, TribeBattle = 10240,
  TribeBattleChallenge = 10241, TribeBattleRevenge = 10242, PeakWar = 10250, PeakWarFreedomChallenge = 10251,
  PeakWarFreedomRefresh = 10252, PeakWarHighLadderChallenge = 10254, Title = 10260, Fashion = 10270, FashionUpGrade = 10271,
  FashionUpStar = 10272, Ornamentation = 10273, RoleSkill = 10280, OrnamentationResonance = 10281, Horse = 10290, HorseUpGrade = 10291,
  HorseUpStar = 10292, HorseFormation = 10293, Role = 10300, UpRoleSection = 10301, HorseEquip = 10310, Unlock = 10320,
  ChampionChallengeActivity = 10322, ActivityBraveBaoZang = 10323, ActivityNewBraveBaoZang = 10324, ActivityProfessionSuit = 10325,
  BeastZone = 10330, HorseRacing = 10340, Card = 10350, FashionCard = 10351, HorseCard = 10352, HuntGround = 10360,
  HuntGroundMultiCatch = 10361, HangUp = 10370, HangUpQuickOutPut = 10371, Altar = 10380, AltarHero = 10381, AltarHeroArtifact = 10382,
  AltarHeroEquip = 10383, Formation = 10390, ActivityInvitationCode = 10400, PushGiftBag = 10410, HangUpEncounter = 10420,
  HangUpEncounterRevenge = 10421, Constellation = 10430, PetRunestone = 10460, ConstellationEquip = 10470, WildBoss = 10500,
  WildBossShop = 10501, Redeem = 10550, Chatting = 10560, PetEscort = 10580, PetTalent = 10590, PetChallenge = 10600, HirePet = 10610,
  FairArena = 10620, FairArenaAtk1 = 10621, FairArenaAtk2 = 10622, FairArenaAtk3 = 10623, FairArenaDef1 = 10624, FairArenaDef2 = 10625,
  FairArenaDef3 = 10626, FairArenaRank = 10627, Wonderland = 10630, WonderlandHero = 10640, Relation = 10650, OfficialGuideline = 10660,
  RolePosSkill = 10670, OperationGift = 10680, AncientRuin = 10690, Immortal = 10700, Stock = 10710, ImmortalMarket = 10720,
  EliteArena = 10730, EliteArenaMatch = 10731, ModuleOpen = 10740, Train = 10750, Fairyland = 10760, PVEPlay = 10770, Mimesis = 10790,
  CrystalTower = 10800, LivingRoom = 10810, Campaign = 10820, HangUpSystem = 10830, HangUpSystemEarn = 10831, HangUpSystemTurret = 10832,
  HangUpOffline = 10833, Summoner = 10840, SummonerUpGrade = 10841, SummonerUpSection = 10842, SummonerDestiny = 10843,
  SummonerDerma = 10844, SummonerTitle = 10845, TrialBoss = 10850, ToyMaker = 10860, CaptureCan1 = 10870, CaptureCan2 = 10871,
  CaptureCan3 = 10872, CaptureCan4 = 10873, CaptureCan5 = 10874, EliminationArena1 = 10875, EliminationArena2 = 10876,
  EliminationArena3 = 10877, Rune = 10880, RuneCombine = 10881, ModuleTeam = 10890, Notice = 10900, Canyon = 10910, Magical = 10920,
  BattleRecord = 10930, ModuleCheck = 10940, BattleFormation = 10950, BattleFormation1 = 10951, BattleFormation2 = 10952,
  BattleFormation3 = 10953, BattleFormation4 = 10954, BattleFormation5 = 10955, Activity = 11000, WonderfulActivity = 11001,
  TimeLimitActivity = 11002, ResourceRankingActivity = 11003, NormalWonderfulActivity = 11004, SpecWonderfulActivity = 11005,
  LimitTimeRanking = 11006, SpecWonderfulActivity2 = 11007, SpecWonderfulActivity3 = 11008, UserMgr = 12000, ServerArena = 13000,
  Qualifying = 14000, Fishing = 15000, FishTank = 15001, FishPower = 15002, MagicalReform = 15003, FishingAttr = 15004,
  EliminationArena = 15005, EliminationArenaClient = 15006, Abattoir = 15010, HangUpCompetition = 15020, HangUpCompetitionZone = 15021,
  Vehicle = 16000, EndlessTower = 17000, CircleOfFriends = 50001, MoneyBox = 100415,
}

/** Conditions to unlock a feature. The unlock table has the required values in the order of the name. */
export enum UnlockType_Common_Enum {
  None = 0,
  Level = 1,
  VipLevel = 2,
  ServerOpenDay = 3,
  LevelAndServerOpenDay = 4,
  HangUpSection = 5,
  GuildLevel = 6,
  ServerOpenDayAndRoleSectionLevel = 7,
  LevelAndGuildLevelAndServerOpenDay = 8,
}

/** Types of things. A type and a code together identify a thing. */
export enum EEntityType_Common_Enum {
  EEntityTypeMoney = 1,
  EEntityTypeExp = 2,
  EEntityTypeItem = 3,
  EEntityTypeHero = 4,
  EEntityTypeEquip = 5,
  EEntityTypeNewEquip = 6,
  EEntityTypeRune = 7,
  EEntityTypeMagical = 8,
  EEntityTypeHeroArtifact = 9,
  EEntityTypeDerma = 10,
  EEntityTypeSummonerDerma = 11,
  EEntityTypeSummonerTitle = 12,
  EEntityTypeGuildIcon = 13,
  EEntityTypeGuildAvatar = 14,
  EEntityTypeFish = 15,
  EEntityTypeFrame = 16,
  EEntityTypeVehicle = 17,
  EEntityTypeCreep = 18,
  EEntityTypeCan = 19,
  EEntityTypePlayer = 20,
}

/** Qualities in ascending order. */
export enum EColorType_Common_Enum {
  EColorTypeWhite = 1,
  EColorTypeGreen = 2,
  EColorTypeBlue = 3,
  EColorTypePurple = 4,
  EColorTypeOrange = 5,
  EColorTypeRed = 6,
  EColorTypeLegend = 7,
  EColorTypeDarkGold = 8,
}

export enum EEliminationArenaStage_Common_Enum {
  GroupStage = 1, Elimination64 = 2, Elimination32 = 3, Elimination16 = 4, Elimination8 = 5, SemifinalStage = 6, FinalStage = 7,
}

export enum EMiniGameType_Common_Enum {
  Alpaca = 1, ProtectSheep = 2, MiniGamePipe = 3, MineGameLine = 4,
}

export enum ELogType_Common_Enum {
  ChatLog = 1, LoginLog = 2, QuitLog = 3, RechargeLog = 4, CreateRoleLog = 5, OnlineLog = 6, PlayerLog = 7, GoldChangeLog = 8,
  ItemsChangeLog = 9, ServerLog = 10, HeroChangeLog = 11, FightLog = 12,
}

export enum ERiskLogChannelType_Common_Enum {
  CreateRole = 0, GuildChat = 2, PrivateChat = 4, ServerChat = 5, Login = 10, ThroughBarrier = 11, UpdateName = 12,
  CreateOrUpdateGuildName = 13, UpdateGuildNotice = 14,
}

export enum EAttrGroupType_Common_Enum {
  BaseAttrGroup = 1, SpecialAttrGroup = 2, ExclusiveAttrGroup = 3,
}

export enum AttrChangeToEntityType_Common_Enum {
  Common = 0, RoleToPet = 1,
}

export enum AncientRuinEventStatus_Common_Enum {
  None = 0, Triggered = 1,
}

export enum FashionMasterType_Common_Enum {
  Level = 1,
}

export enum RewardsLimitModuleType_Common_Enum {
  PushGiftBagLimit = 10000,
}

export enum OperationGiftRecord_Common_Enum {
  FollowMovieNumber = 8,
}

/** Types of hero recruiting. */
export enum GashaponType_Common_Enum {
  Lower = 1,
  High = 2,
  Race = 3,
  Friend = 4,
}

export enum ServerArenaType_Common_Enum {
  Normal = 1,
  Master = 2,
  Peak = 3,
}

/** Where a broadcast is shown. Any other value also shows a pop-up. */
export enum SystemMessageShow_Common_Enum {
  ChatChannel = 1,
}

export enum TriggerGiftsTriggerType_Common_Enum {
  TeamLevelUp = 1,
}
