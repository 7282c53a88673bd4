import { lasting } from "@/extension/basecore/state";

/** Names by key; key 0 is none. */
const names = lasting([""]);
const entrances = lasting(new Map<number, number>());
const activities = lasting(new Map<number, number>());

function getId(name: string): number {
  names.push(name);
  return names.length - 1;
}

function made(keys: Map<number, number>, index: number, name: string): number {
  const key = keys.get(index) ?? getId(name);
  keys.set(index, key);
  return key;
}

/** The keys of the red dots. Two made from one name are still two keys. */
export const NoticeType = {
  getId,
  getName: (key: number): string => names[key] ?? "",
  /** The key of an entrance's activities. */
  makeActivityEntranceType: (entrance: number): number => made(entrances, entrance, `ACTIVITY_ERANCE_${entrance}`),
  makeActivityType: (code: number): number => made(activities, code, `ALL_ACTIVITY_${code}`),

  Task_Main: getId("Task_Main"),
  Limit_Activities: getId("Limit_Activities"),
  Act5_Entrance: getId("Act5_Entrance"),
  SHOP_ShopTypeRefresh: getId("SHOP_ShopTypeRefresh"),
  Friend: getId("Friend"),
  FriendHomeLand: getId("FriendHomeLand"),
  AdvtureMenu: getId("AdvtureMenu"),
  CampaignMenu: getId("CampaignMenu"),
  CrystalMenu: getId("CrystalMenu"),
  EquipmentMenu: getId("EquipmentMenu"),
  HeroMenu: getId("HeroMenu"),
  GashaponAndTormaker: getId("gashaponAndTormaker"),
  bagEntryRedpoint: getId("bagEntryRedpoint"),
  trailBossEntry: getId("bossEntry"),
  MailMain: getId("MailMain"),
  GuildMain: getId("GuildMain"),
  Champion: getId("Champion"),
  DailyFortress: getId("DailyFortress"),
  Canyon: getId("Canyon"),
  Tournament: getId("Tournament"),
  ACT_MIDAUTUMN_ENTRANCE: getId("ACT_MIDAUTUMN_ENTRANCE"),
  ACT_LANTERN_ENTRANCE: getId("ACT_LANTERN_ENTRANCE"),
  COMMUNITY_WELFARE_ENTRANCE: getId("COMMUNITY_WELFARE_ENTRANCE"),
  COMMUNITY_WELFARE_SIGN: getId("COMMUNITY_WELFARE_SIGN"),
  COMMUNITY_WELFARE_TASK: getId("COMMUNITY_WELFARE_TASK"),
  LIVE_STEAM_ENTRANCE: getId("LIVE_STEAM_ENTRANCE"),
  ArenaMain: getId("ArenaMain"),
  Qualifying: getId("ArenaMain"),
  AbyssMaze: getId("AbyssMaze"),
  Fishing_Entrance: getId("Fishing_Entrance"),
  ACT_407_ENTRANCE: getId("ACT_407_ENTRANCE"),
  ACT_1407_ENTRANCE: getId("ACT_1407_ENTRANCE"),
  PlayerFrame: getId("PlayerFrame"),
  Questionnaire: getId("Questionnaire"),
  PVPEntranceRed: getId("PVPGuessRed"),
  EndlessTowerEntrance: getId("EndlessTowerEntrance"),
  RefluxAct: getId("RefluxAct"),
};
