import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
// Types only: the modules themselves would bring whole message families to the login screen.
import type { EFishType_Fishing_Enum as FishType } from "@/proxy/proto/FishingProto";
import type { HeroProfessionType_Hero_Enum as Profession, HeroRaceType_Hero_Enum as Race } from "@/proxy/proto/HeroProto";
import type { TaskSubType_Task_Enum as TaskSubType } from "@/proxy/proto/TaskProto";
import { LoginStageType } from "../agent/LoginStageType";
import { ResPathUtils } from "../utils/ResPathUtils";

const common = ResPathUtils.getCommonTexturePath;

/** The remote switches. The member's name is the key in the remote configuration. */
export enum PerformType {
  AddResQuickly, AdvFunction, BindPhone, BindPhoneKefu, BlockModules, BlockRecharge, CBKefu, CBiOSLogout, ChatDetect, CheckTextValid,
  CloseAnnouncement, CloseAutoLogin, CloseWorldChat, CommunityWelfareEntrance, CommunityWelfarePublic, CommunityWelfareSharePolitely,
  CommunityWelfareSign, Coupon, DebugOpen, FakeGame, ForUseWxAvatar, FrameRate, GameName, GoogleAppraisal, H5GuideInstall,
  HideCustomAvatar, KefuInfo0, KefuInfoSwitch, KefuInfoSwitch2, LiveSteam, LockGM, LogOpen, MinGame, NationalFlagSelection,
  NotRecommendPtIds, OneToOneShare, OpenFriendZone, OpenGM, OpenGM2, OpenQuestionnaire, RSVNVerLimit, RUW2, RechargeVouchers,
  RechargeVouchersAct, SceneRecord, ShowFullBanner, ShowSDKTool, SwitchAccount, TouTiao, WelfareGameDescClub, WelfareGameDescPublic,
  WelfareGameTitleImg, XYXUIFit, isLoginInfoCache, isSh, isUseSyncPause,
}

export enum CLIENT_TYPE {
  H5 = 0,
  Native = 1,
  /** The mini-game platforms. */
  Xyx = 2,
  Qqzone = 3,
  iOS = 4,
  Android = 5,
}

/** Kinds of data that a platform passes when the game returns to the foreground. */
export enum ON_SHOW_DATA_TYPE {
  None = 0,
  AddFriend = 1,
  Invite = 2,
  HangUpBind = 3,
  QQGift = 4,
}

export enum TaskStatus {
  UNDONE = 0,
  DONE = 1,
  RECEIVE = 2,
}

export enum BTN_COLOR {
  NONE = 0,
  GREEN = 1,
  YELLOW = 2,
  GRAY = 3,
  PURPLE = 4,
  BLUE = 5,
  SMALL_BROWN = 6,
  SMALL_YELLOW = 7,
  SMALL_GREY = 8,
  SMALL_GREEN = 9,
  SMALL_RED = 10,
  SMALL_ORANGE = 11,
  SMALL_BLUE = 12,
  RED = 13,
  ORANGE = 14,
}

export enum UploadAvatarStatus {
  None = 0,
  Choosing = 1,
  Uploading = 2,
  UploadDone = 3,
  /** Under review. */
  isShenhe = 4,
}

export enum CMD_RESULT {
  Success = "success",
  Fail = "fail",
  Cancel = "cancel",
}

export enum ATTR_TYPE {
  Player = 1,
  Fishing = 2,
}

/** What a player is reported for. */
export enum CHAT_JUBAO_TYPE {
  Mail = "1",
  Chat = "2",
}

/** The two looks of an item cell. */
export enum BaseItemType {
  Normal = 0,
  Plus = 1,
}

/** The main screen's entrances to activities, as the activity tables number them. */
export enum ACTIVITY_ENTRANCE {
  /** "精彩活动": activities that stay. */
  FIX = 1,
  /** "限时活动": activities that come and go. */
  CYCLE = 2,
  RECHARGE = 3,
  QIANCHOU = 4,
  /** For players who return. */
  REFLUXACT = 5,
  /** After servers were merged. */
  HEFU = 6,
  COMMON = 11,
  COMMON2 = 12,
  COMMON3 = 13,
  COMMON4 = 14,
  COMMON5 = 15,
  COMMON6 = 16,
  COMMON7 = 17,
  COMMON8 = 18,
  COMMON9 = 19,
  COMMON10 = 20,
  COMMON11 = 21,
  COMMON12 = 22,
  COMMON13 = 23,
  COMMON14 = 24,
  COMMON15 = 25,
  COMMON16 = 26,
}

/** The feature that unlocks each entrance. */
export const ACTIVITY_ENTRANCE_MODULE: Partial<Record<ACTIVITY_ENTRANCE, Feature>> = {
  [ACTIVITY_ENTRANCE.FIX]: Feature.WonderfulActivity,
  [ACTIVITY_ENTRANCE.CYCLE]: Feature.TimeLimitActivity,
  [ACTIVITY_ENTRANCE.COMMON]: Feature.NormalWonderfulActivity,
};
for (let i = ACTIVITY_ENTRANCE.COMMON2; i <= ACTIVITY_ENTRANCE.COMMON16; i++) ACTIVITY_ENTRANCE_MODULE[i] = Feature.SpecWonderfulActivity;

/** Activity codes that the client treats specially. */
export enum ActCodeEnum {
  Act1043 = 1043, Act8010 = 8010, Act8017 = 8017, Act2338 = 2338, Act3338 = 3338, Act2340 = 2340, Act3340 = 3340, Act5071 = 5071,
  Act6071 = 6071, Act3346 = 3346, Act4346 = 4346, Act5346 = 5346, Act2343 = 2343, Act13071 = 13071, Act2363 = 2363, Act3363 = 3363,
  Act4363 = 4363, Act5363 = 5363, Act11071 = 11071, Act9027 = 9027, Act10027 = 10027, Act11027 = 11027, Act9017 = 9017, Act2362 = 2362,
  Act2033 = 2033, Act50125 = 50125, Act1386 = 1386, Act51125 = 51125, Act10017 = 10017, Act7044 = 7044, Act54125 = 54125,
}

/** Places of rewarded ads, and the keys that their requests send. */
export const ADV_FUNTION_NAME_TO_KEY = {
  HangupReward: "offline",
  ShopRefreshCount: "market",
  HeroTransformReward: "reform",
  SaveGoatGetTips: "minigame",
  match3UseItem: "minigame2(goat)",
  miniLine: "minigame4",
  miniWaterPipe: "minigame3",
  GuildTranscriptChallenge: "leagueboss",
  TouchGoldReward: "dogfood",
  FriendCanReward: "steak",
  DailyGiftActivityReward: "dailygift",
  GashaponTimes: "petshop",
  DailyFloat: "popup",
  TourName: "jinbiaosai",
} as const;

export type AdPlace = keyof typeof ADV_FUNTION_NAME_TO_KEY;

export const ADV_FUNTION_NAME = Object.fromEntries(Object.keys(ADV_FUNTION_NAME_TO_KEY).map((name) => [name, name])) as {
  readonly [K in AdPlace]: K;
};

// The arrays by quality below have the indices 0 to 8. "" stands for no picture.

export const COLOR_2_FONT_COLOR: readonly string[] = [
  "#ffffff", "#ffffff", "#76DE79", "#79CEFF", "#F686ED", "#FFA55D", "#FF6E6E", "#FFE455", "#e7ec74",
];

const pictures = (folder: string, names: readonly string[]): readonly string[] => names.map((name) => name && folder + name);

const frames = (...numbers: string[]): readonly string[] =>
  pictures(common("item_frame/"), ["", ...numbers.map((number) => `common_img_wpkuang${number}`)]);

export const ITEM_COLOR_2_FRAME = frames("07", "01", "02", "03", "04", "05", "06", "06");
export const ITEM_COLOR_2_FRAME_PLUS = frames("01", "01", "02", "03", "04", "05", "06", "06");
export const ITEM_COLOR_FRAME_FROM_BATTLE_STATISTIC = pictures(
  common("item_frame/"),
  ["", "01", "01", "01", "01", "02", "03", "04", "04"].map((number) => number && `common_img_jiaosedi${number}`),
);
export const COLOR_2_RATE_NAME_IMAGE = pictures("resources/ui/new_reward/", [
  "", "", "hdxwj_img_yiban", "wj_icon_putong", "hdxwj_img_xiyou", "hdxwj_img_jingying", "hdxwj_img_chuanshuo", "wj_icon_chuanqi", "",
]);
export const COLOR_2_NAME_BG = pictures(
  "hero/new_ui/mainView/",
  ["", "", "01", "02", "03", "04", "05", "05", ""].map((number) => number && `juese_img_mingzidi_${number}`),
);

const quality = (i: number, name: string, qualityName: string, effect: string) => ({
  name,
  qualityName,
  color: COLOR_2_FONT_COLOR[i]!,
  /** Animation after a re-roll of an attribute. */
  refreshAttrEffect: `ui_xilianchenggong${effect}`,
});

export const COLOR_CONFIG: Readonly<Record<number, ReturnType<typeof quality>>> = {
  1: quality(1, "白色", "一般", ""),
  2: quality(2, "绿色", "一般", "_qing"),
  3: quality(3, "蓝色", "普通", "_lan"),
  4: quality(4, "紫色", "稀有", "_zi"),
  5: quality(5, "橙色", "精英", "_huang"),
  6: quality(6, "红色", "传说", "_hong"),
  7: quality(7, "金色", "传奇", "_huang"),
  8: quality(8, "暗金", "暗金", "_huang"),
};

const attribute = (name: string, icon: string, color = "0xFFE2B8") => ({
  name,
  icon: common(`attribute/attr_${icon}`),
  magical_icon: common(`attribute/attr_${icon}`),
  color,
});

/** The attributes by their type, as the battle messages number them. */
export const ATTR_CONFIG: Readonly<Record<number, ReturnType<typeof attribute> | undefined>> = {
  1: attribute("攻击", "attack", "0xFF9A8F"),
  2: attribute("生命", "life", "0x9DF27A"),
  3: attribute("防御", "defence", "0x8FD4FF"),
  4: attribute("速度", "speed", "0xFFC873"),
  5: attribute("怒气", "anger"),
  11: attribute("暴击率", "crit"),
  12: attribute("暴击伤害", "crit"),
  13: attribute("抗暴率", "defence"),
  14: attribute("命中率", "hit"),
  15: attribute("闪避率", "miss"),
  16: attribute("伤害加成", "hurt"),
  17: attribute("伤害减免", "defence"),
  18: attribute("精准率", "hit"),
  19: attribute("格挡率", "parry"),
  20: attribute("格挡强度", "parry"),
  21: attribute("免控率", "mind"),
  22: attribute("破甲", "hurt"),
  23: attribute("吸血", "blood"),
  24: attribute("反伤", "parry"),
  25: attribute("治疗加成", "cure"),
  26: attribute("受疗加成", "cure"),
  27: attribute("技能伤害", "skill"),
  28: attribute("受技能伤害减免", "defence"),
  29: attribute("技能伤害加成", "skill"),
  30: attribute("技能伤害减免", "defence"),
  31: attribute("暴伤减免", "defence"),
  32: attribute("免伤率", "defence"),
  33: attribute("控制率", "mind"),
  34: attribute("韧性", "mind"),
  35: attribute("增伤率", "hurt"),
  36: attribute("最终增伤", "hurt"),
  37: attribute("最终减伤", "defence"),
  38: attribute("怒气技能伤害", "anger"),
};

/** Sort weight by race. */
export const HERO_Race_SORT_ORDER: Readonly<Record<Race, number>> = { 0: 5, 1: 4, 2: 3, 3: 2, 4: 1 };

export const HERO_RUNE_LEVEL: Readonly<Record<number, string>> = { 1: "Ⅰ", 2: "Ⅱ", 3: "Ⅲ", 4: "Ⅳ", 5: "Ⅴ", 6: "Ⅵ" };

export const HERO_TIER_IMG_TAG = pictures("resources/ui/common/hero_ar/", [
  "common_img_chuanshuo", "common_img_jingying", "common_img_xiyou",
]);

const profession = (name: string, tag: string) => ({
  name,
  icon: tag && common(`tab/common_btn_${tag}`),
  smallIcon: tag && common(`profession/bz_img_${tag}`),
  handBookIcon: tag && common(`profession/tj_img_${tag}`),
  tabIcon: tag && common(`tab/common_btn_${tag}`),
});

export const PROFESSION_CONFIG: Readonly<Record<Profession, ReturnType<typeof profession>>> = {
  0: profession("", ""),
  1: profession("战士", "zhanshi"),
  2: profession("坦克", "tanke"),
  3: profession("刺客", "cike"),
  4: profession("法师", "fashi"),
  5: profession("辅助", "fuzhu"),
  6: profession("游侠", "sheshou"),
};

/** Field names of a hero's skills, by slot. */
export const SKILL_CODE = ["normalSkill", "actSkill", "posSkill1", "posSkill2", "posSkill3", "posSkill4"] as const;

export const DAY_2_CHN_DAY: Readonly<Record<number, string>> = { 1: "一", 2: "二", 3: "三", 4: "四", 5: "五", 6: "六", 7: "日" };

/** Why a shop entry is locked, by the kind of its lock. */
export const SHOP_NOT_ALLOW_TIPS = [
  "无锁",
  "人物等级不足",
  "VIP等级不足",
  "竞技场排名不足",
  "联盟等级不足",
  "未通关指定关卡",
  "未通关指定关卡",
  "探险时长不足",
  "未通关该道馆",
  "未达到该段位",
  "未满足通关层数",
  "累计挑战次数不足",
  "累计扭蛋次数不足",
] as const;

export const CAN_LEVEL_TO_MODULEID: Readonly<Record<number, Feature>> = {
  1: Feature.CaptureCan1,
  2: Feature.CaptureCan2,
  3: Feature.CaptureCan3,
  4: Feature.CaptureCan4,
  5: Feature.CaptureCan5,
};

export const rankMapToImg: Readonly<Record<number, string>> = {
  1: "rank/new_ui/rank/jingjichang_icon_paiming01",
  2: "rank/new_ui/rank/jingjichang_icon_paiming02",
  3: "rank/new_ui/rank/jingjichang_icon_paiming03",
};

/** Task conditions that are a rank (arena, team arena, idle section): shown as done or not, never as a count. */
export const RANKING_TASK: readonly TaskSubType[] = [204, 206, 299];

export const FISH_TYPE_NAME: Readonly<Record<FishType, string>> = {
  1: "大型鱼",
  2: "中型鱼",
  3: "小型鱼",
  4: "水中生物",
};

/** Position of a red dot on a round icon button. */
export const BTN_ICON_NOTICE_POS = { x: 20, y: 20 } as const;

/** Texts for the waiting player at each stage of the login. */
export const LoadingProcessTips: Readonly<Record<LoginStageType, { readonly tips: string }>> = {
  [LoginStageType.InitGame]: { tips: "正在初始化游戏" },
  [LoginStageType.ServerAway]: { tips: "连接不上服务器，正在重试" },
  [LoginStageType.LoadingSdkFaild]: { tips: "平台登录失败，点击重试" },
  [LoginStageType.DoLogin]: { tips: "正在登录账号" },
  [LoginStageType.DoRegister]: { tips: "正在注册账号" },
  [LoginStageType.StartLogin]: { tips: "正在登录账号" },
  [LoginStageType.StartLoginFaild]: { tips: "登录失败，点击重试" },
  [LoginStageType.DoLoginSucc]: { tips: "点击开始游戏" },
  [LoginStageType.WaitServerOpen]: { tips: "服务器即将开启" },
  [LoginStageType.CollectLoginServer]: { tips: "正在连接服务器" },
  [LoginStageType.CollectLoginServerFaild]: { tips: "连接失败，请重新选择服务器" },
  [LoginStageType.PreLoadGameRes]: { tips: "正在加载游戏资源，不消耗流量" },
  [LoginStageType.LoadConfig]: { tips: "正在加载游戏数据" },
  [LoginStageType.GetGameData]: { tips: "狗将们正在集合" },
};

/** Codes of operating systems, by the name that the device reports. */
export const os2Id: Readonly<Record<string, number>> = { Windows: 1, "OS X": 2, Linux: 3, iOS: 4, Android: 5 };
