import { lasting } from "@/extension/basecore/state";

/** Names by key; key 0 is none. */
const names = lasting([""]);
const entrances = lasting(new Map<number, number>());
const activities = lasting(new Map<number, number>());
const miniGames = lasting(new Map<number, number>());

function getId(name: string): number {
  names.push(name);
  return names.length - 1;
}

function findOrAddKey(keys: Map<number, number>, index: number, name: string): number {
  const key = keys.get(index) ?? getId(name);
  keys.set(index, key);
  return key;
}

const NAMES = [
  "Hero_Upgrade_And_Upsection_Formation", "Hero_Formation_Right_Top", "Hero_Upstar", "Hero_Put_On", "Hero_Bag_Entrance",
  "Hero_Chip_Compound", "Summoner_Upgrade_And_Upsection", "Summoner_Right_Top", "Summoner_Destiny_Active", "Summoner_Skin",
  "Summoner_Tittle", "Handbook_Hero_Reward", "Task_Main", "Task_Daily", "Task_SecondAchievemen", "Task_Weekly", "Equip_Main",
  "Limit_Activities", "Entrance_Arrow", "Entrance_Arrow_Left", "Act5_Entrance", "SHOP_ShopTypeRefresh", "Act_Honor_Entrance",
  "Adventure_Chapter_Pass_Reward", "World_King", "World_King_Level_Reward", "World_King_Level_Reward_Tab", "PVP_Play", "PVE_Play",
  "Friend", "FriendHomeLand", "Friend_Request", "Friend_Gift", "Friend_Can", "Friend_Record", "Friend_DisturbTimes", "Fashion",
  "Fashion_Role", "Fashion_Hero", "Fashion_Activate", "Fashion_Upgrade", "Fashion_Upstar", "Fashion_HandBook", "Fashion_Gift",
  "RoleSkill", "RoleSkill_Upgrade", "Horse", "Horse_Upgrade", "Horse_Activate", "Horse_HandBook", "Horse_UpStar",
  "Horse_SkillActive", "Horse_FleetCanUp", "RaceTower", "Downtown", "CrystalTower", "AdvtureMenu", "CampaignMenu", "CrystalMenu",
  "EquipmentMenu", "GuildMenu", "HeroMenu", "LivingRoomMenu", "seasonArena", "GashaponAndTormaker", "gashapon", "gashapon1",
  "gashapon10", "bagEntryRedpoint", "bagItemRedpoint", "bagToyRedpoint", "handBookEntryRedpoint", "handBookRewardRedpoint",
  "handBookHero", "handBookArtifact", "handBookSkin", "handBookSkin_Summoner", "handBookSkin_Hero", "handBookMagic",
  "trailBossEntry", "trailBoss", "ServerBoss", "toyMakerCommonRedpoint", "toyMakerSeniorRedpoint", "toyMakerGradeRewardRedpoint",
  "toyMakerGradeRewardRedpoint_new", "Hangup", "HangupAchievementRewards", "HangupLeftBottomBtn", "HangupEmoji", "HangupEmojiLock",
  "MailMain", "GuildMain", "GuildManager", "GuildSignIn", "GuildApply", "GuildBoss", "GuildSkill", "GuildWarriorSkill",
  "GuildEnchanterSkill", "GuildAssassinatorSkill", "GuildPastorSkill", "GuildAssistorSkill", "GuildShooterSkill", "GuildWar",
  "GuildWarEntrance", "GuildWarApply", "GuildJuniorTab", "GuildSuperiorTab", "GuildIconCreationTab", "GuildAvatarCreationTab",
  "GuildRedEnvelope", "GuildTransformEntrance", "EnergyTransform", "ToyTransform", "HeroTransform", "MagicalTransform",
  "IsOneMagicalCanTransform", "MagicalTransformMainViewArrow", "MagicalTransformSelectViewTab", "Champion", "ChampionChallengeTimes",
  "DailyFortress", "FriendPet", "FriendPetArrest", "FriendPetInteract", "FriendPetGrab", "FriendPetWorkReward",
  "FriendPetWorkTimeMax", "FriendPetBroadcastReward", "FriendPetNewMail", "Canyon", "Tournament", "TournamentEntrance",
  "TournamentInsprie", "TournamentReward", "ACT_MIDAUTUMN_ENTRANCE", "ACT_LANTERN_ENTRANCE", "ACT_340", "ACT_362", "MIDAUTUMN_STORE",
  "ACT_122_REDPOINT", "ACT_1122_REDPOINT", "ACT_344_REDPOINT", "ACT_249_REDPOINT", "ACT_TEAMHANGUP", "COMMUNITY_WELFARE_ENTRANCE",
  "COMMUNITY_WELFARE_SIGN", "COMMUNITY_WELFARE_TASK", "LIVE_STEAM_ENTRANCE", "LIVE_STEAM_ONCE", "ArenaMain", "ServerArena",
  "HANGUP_PLAYER", "PLAYER_AVATAR", "PLAYER_AVATAR_HERO", "PLAYER_AVATAR_HEROSKIN", "PLAYER_AVATAR_SUMMONERSKIN",
  "NationalFlagPanel", "Qualifying", "QualifyingRewardEntrance", "QualifyingDailyChallengeReward", "QualifyingHLevelReward",
  "QualifyingChallengeTimes", "QualifyingHangUpRewardReward", "QualifyingAddRed", "AbyssMaze", "Fishing_Entrance", "FishingRodTask",
  "FishingHookTask", "FishingLineTask", "FishingFloatTask", "FishingDailyTask", "FishingBoxProgressUpgrade1",
  "FishingBoxProgressUpgrade2", "FishingNewGround", "FishingLevelUpgrade", "FishingHandBookEntrance", "FishingHandBookEntranceNew",
  "FishingNewBait", "FishingPowerFull", "FishingHasFish", "FishingNewBoxFish", "FishTankEntrance", "FishTankType1", "FishTankType2",
  "FishTankType3", "FishTankType4", "TouTiaoCollect", "BindPhone1", "GameHallEntrance", "ChatHangupView", "ChatSamserverChannel",
  "ChatGuildChannel", "ChatZoneChannel", "ACT_407_ENTRANCE", "ACT_1407_ENTRANCE", "GuildFortress", "GuildFortressRegister",
  "GuildFortressFormation", "PlayerFrame", "Questionnaire", "PVPHisAddRed", "PVPGuessRed", "PVPEntranceRed", "TeamBoss",
  "TeamBossReward", "TeamHangUp", "TeamReachStandard", "RuneCombine", "HorseActRed", "EndlessTowerAchievement",
  "EndlessTowerEntrance", "EndlessTowerDayRew", "RefluxAct", "HangupMore", "VerUpgrade",
] as const;

/** Names that differ from the property. */
const LABELS: Partial<Record<(typeof NAMES)[number], string>> = {
  Hero_Formation_Right_Top: "Hero_Upstar_Formation", Summoner_Right_Top: "Hero_Upstar_Formation",
  Summoner_Destiny_Active: "Hero_Upstar_Formation", GashaponAndTormaker: "gashaponAndTormaker", bagToyRedpoint: "bagItemRedpoint",
  handBookRewardRedpoint: "handBookSkin", trailBossEntry: "bossEntry", GuildWarEntrance: "GuildWar",
  GuildTransformEntrance: "GuildTransform", FriendPetWorkTimeMax: "FriendPetWorkReward", ACT_122_REDPOINT: "MIDAUTUMN_STORE",
  LIVE_STEAM_ONCE: "LIVE_STEAM_TODAY", NationalFlagPanel: "modifyNationalFlagPanel", Qualifying: "ArenaMain",
  PVPEntranceRed: "PVPGuessRed", TeamBossReward: "TeamReachStandard",
};

const keys = Object.fromEntries(NAMES.map((name) => [name, getId(LABELS[name] ?? name)])) as Record<(typeof NAMES)[number], number>;

/** The keys of the red dots. Two keys can have the same name. */
export const NoticeType = {
  ...keys,
  getId,
  getName: (key: number): string => names[key] ?? "",
  /** The key of an entrance's activities. */
  makeActivityEntranceType: (entrance: number): number => findOrAddKey(entrances, entrance, `ACTIVITY_ERANCE_${entrance}`),
  makeActivityType: (code: number): number => findOrAddKey(activities, code, `ALL_ACTIVITY_${code}`),
  makeMiniGameType: (type: number): number => findOrAddKey(miniGames, type, `MINIGAME${type}`),
};
