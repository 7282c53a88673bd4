import type { Triple } from "@/config/table";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { i18n } from "@/extension/language/i18n";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import type { CommonRankItem_GameDef_S2C as CommonRankItem } from "@/proxy/proto/GameDefProto";
import { GuildWarRiseType_Guild_Enum as Rise } from "@/proxy/proto/GuildProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { ActivityProxy } from "@/proxy/proxy/ActivityProxy";
import { chaptersOf, exploring, lastLayerOf } from "@/rules/activity/exploring";
import { towerDraw } from "@/rules/activity/towerDraw";
import { toRewards } from "@/rules/costs";
import { ownRows } from "@/rules/rows";
import { ActivityModule } from "../activity/ActivityModule";
import { openScreen, stillHere } from "../common/openScreen";
import { GuildWarModule } from "../guild_war/GuildWarModule";
import { QaulifyingRankView } from "../qualifying/QaulifyingRankView";
import { QualifyingUtils } from "../qualifying/QualifyingUtils";
import { SeasonArenaModule } from "../season_arena/SeasonArenaModule";
import { ServerArenaModule } from "../serverArena/ServerArenaModule";
import { ZONES } from "../serverArena/zones";
import { TrialBossModule } from "../trial_boss/TrialBossModule";
import { rangeText, rewardsOf, stageText } from "./places";
import { CommonRankAndRewardPanelViewType as ViewType, type RankTabConfig, tabLooks } from "./RankEnumType";
import type { ShowRewardRow } from "./RankShowRewardDataComponent";

type Tab = Partial<RankTabConfig>;

/** A tab with a leaderboard. */
const ranks = (rankType: RankType, rankTypeTxt: string, tab?: Tab): RankTabConfig => ({
  viewType: ViewType.RANK, rankType, rankTypeTxt, ...tab,
});
/** A tab with rewards by place. */
const placeRewards = (rankType: RankType, titleStr: string, tab?: Tab): RankTabConfig => ({
  viewType: ViewType.REWARD, rankType, titleStr, ...tab,
});
/** A tab with rewards by target. */
const targetRewards = (titleStr: string, target: string, getRewardList: RankTabConfig["getRewardList"], tab?: Tab): RankTabConfig => ({
  viewType: ViewType.SHOW_REWARD, titleStr, titleBar: { title_01: target, title_02: "奖励" }, getRewardList, ...tab,
});

const tab = (text: string, look: keyof typeof tabLooks = "plain"): Tab => ({ tabbarData: tabLooks[look](text) });
const orange = (tabTxt: string): Tab => ({ tabTxt, ...tab(tabTxt, "orange") });
const flat = (titleStr: string): Tab => ({ titleStr, ...tab(titleStr, "flat") });

const power = (value: number): string => NumberFormatUtils.formatNumStyle1(value);
const withServers = { showServerNum: () => true };

// Guild wars

const MARKS: Partial<Record<Rise, string>> = { [Rise.Rise]: "common/common_img_wancheng", [Rise.Demotion]: "common/common_img_taotai" };

const ofGuildWar: Tab = {
  tabTxt: "联盟排行",
  decorateRichTextFunc({ guildBaseInfo: guild }: CommonRankItem): string {
    const serverId = guild?.serverId ?? "";
    const fightCap = power(guild?.fightCap ?? 0);
    return i18n`<outline width=2 color=#000000 ><color=#00FFe4>【${serverId}服】</color>\n <color=#FFE32A>战力：${fightCap}</color></outline>`;
  },
  decorateRiseFunc({ additionInfo }: CommonRankItem): string {
    const mark = additionInfo ? MARKS[Number(additionInfo) as Rise] : undefined;
    return mark ? ResPathUtils.getCommonTexturePath(mark) : "";
  },
};
const decorateRankTitleStr = (): string => GuildWarModule.Ins.zoneName;
const guildWar: RankTabConfig[] = [
  ranks(RankType.RankingTypeGuildWarScore, "积分", { ...ofGuildWar, decorateRankTitleStr }),
  ranks(RankType.RankingTypeGuildWarPlayer, "破敌数", { tabTxt: "个人排行", decorateValueFunc: String, decorateRankTitleStr }),
];

/** A tab with rewards of the fortress war. */
const fortress = (type: RankType, tabTxt: string, titleStr = tabTxt): RankTabConfig => {
  const rewards = (): ShowRewardRow[] =>
    rewardsOf(type).map((range) => ({ targetDesc: rangeText(range), rewards: toRewards(range.rewards), isReceive: false }));
  return targetRewards(titleStr, "排行", rewards, { tabTxt });
};

// Activities

/** Shows the contributions of the player's guild members. */
const contributions = (code: number, titleValue: string) => (): void => {
  const isHere = stillHere();
  const show = ({ info }: { info?: string }): void => {
    if (isHere()) openScreen("ActView23GuildRankView", { info: JSON.parse(info || "[]"), titleName: "玩家名", titleValue });
  };
  ActivityProxy.Ins.GetCommonDetailInfoRequest({ code }, [show]);
};

const guildGrowth: Record<string, RankTabConfig[]> = {};
for (const code of [363, 1363, 2363, 3363, 4363, 5363]) {
  guildGrowth[`Act${code}Rank`] = [
    ranks(RankType.RankingTypeGuildCultivate, "成长", {
      tabTxt: "成长排行",
      showCheckFunc: contributions(code, "成长值"),
      noShowSelfFunc: ({ selfRank }) => !selfRank?.guildBaseInfo,
      ...withServers,
    }),
  ];
  guildGrowth[`Act${code}Reward`] = [placeRewards(RankType.RankingTypeGuildCultivate, "排行奖励", { tabTxt: "排行奖励" })];
}

const stageRewards = (code: number, nameOf?: (id: number) => string): RankTabConfig[] => [
  targetRewards("奖励详情", "关卡", () => ActivityModule.Ins.getShowRewardList(code, nameOf)),
];

/** The tower's levels come in groups of this size. */
const GROUP_SIZE = 20;
/** Final reward of each level in the player's group. */
function towerRewards(): ShowRewardRow[] {
  const { floors = [] } = ActivityModule.Ins.configOf(Act.LotteryDrawTower, towerDraw) ?? {};
  const { levels } = ActivityModule.Ins.dataOf(Act.LotteryDrawTower, towerDraw);
  const group = Math.max(Math.ceil(levels / GROUP_SIZE), 1);
  const levelsBelow = (group - 1) * GROUP_SIZE;
  const rows = floors.flatMap(({ id, cells }) => {
    const level = id + levelsBelow;
    return cells.filter(({ isLast }) => isLast).map(({ reward: [type, code, num] }) => ({
      targetDesc: i18n`第${level}关`, rewards: [{ type, code, num }], isReceive: false, additionData: { id: level },
    }));
  });
  return rows.sort((a, b) => a.additionData.id - b.additionData.id);
}

/** Returns the prizes of the map's first chapters, and of some more whenever the player has finished those. */
function chapterRewards(): ShowRewardRow[] {
  const activities = ActivityModule.Ins;
  const openCode = [Act.NewMagpie, 1348, 2348].find((code) => activities.isViewHasOpen(code)) ?? Act.NewMagpie;
  const map = activities.contextOf(openCode, exploring);
  if (!map) return [];
  const { chapter, layer } = map.data;
  const { first, step } = map.config.listed;
  const finishedChapter = layer < lastLayerOf(chapter, ownRows) ? chapter - 1 : chapter;
  const extraSteps = finishedChapter < first ? 0 : Math.floor((finishedChapter - first) / step) + 1;
  const lastListed = first + extraSteps * step;
  const chapters = chaptersOf(ownRows).filter(({ chapterId }) => chapterId <= lastListed);
  return chapters.map(({ chapterId: id, rewards }) => ({
    index: id,
    targetDesc: i18n`第${id}章`,
    rewards: GeneralConfig.convertRewardList(rewards as Triple[]),
    isReceive: false,
    additionData: { id },
  }));
}

const points = (rankType: RankType, more?: Tab): RankTabConfig[] => [ranks(rankType, "积分", more)];
const prizes = (rankType: RankType): RankTabConfig[] => [placeRewards(rankType, "奖励")];

// A duel changes an arena's boards.
const ofSeasonArena: Tab = { getDynamicCacheTime: () => SeasonArenaModule.Ins.boardTtl };
const ofServerArena: Tab = { getDynamicCacheTime: () => ServerArenaModule.Ins.boardTtl };

/** The leaderboard panels by name, each with its tabs. */
export const RankConfig: Readonly<Record<string, readonly RankTabConfig[] | undefined>> = {
  GuajiRankView: [
    ranks(RankType.RankingTypeHangUpSection, "关卡", { ...orange("关卡"), decorateValueFunc: stageText }),
    ranks(RankType.RankingTypeFightCap, "战力", { ...orange("战力"), decorateValueFunc: power }),
    ranks(RankType.RankingTypeGuild, "战力", { ...orange("联盟"), decorateValueFunc: power }),
  ],
  EndlessTower: [ranks(RankType.RankingTypeEndlessTower, "层数", withServers)],
  ChampionRank: [ranks(RankType.RankingTypeChampion, "层数")],
  RankingTypeActivity23: [
    ranks(RankType.RankingTypeActivity23Player, "里程", { rankSubType: Act.ResourceRanking, ...flat("里程榜") }),
    ranks(RankType.RankingTypeActivity23Guild, "荣耀", {
      rankSubType: Act.ResourceRanking, ...flat("荣耀榜"), showCheckFunc: contributions(Act.ResourceRanking, "荣耀"),
    }),
  ],
  RankingTypeActivity23_Rew: [
    placeRewards(RankType.RankingTypeActivity23Player, "里程奖励", { rankSubType: Act.ResourceRanking, ...flat("里程奖励") }),
    placeRewards(RankType.RankingTypeActivity23Guild, "荣耀奖励", { rankSubType: Act.ResourceRanking, ...flat("荣耀奖励") }),
  ],
  RankingTypeActivity1023: [
    ranks(RankType.RankingTypeActivity23Player, "烤鸡", { rankSubType: Act.ThanksgivingFeast, ...flat("烤鸡榜") }),
    ranks(RankType.RankingTypeActivity23Guild, "荣耀", {
      rankSubType: Act.ThanksgivingFeast, ...flat("荣耀榜"), showCheckFunc: contributions(Act.ThanksgivingFeast, "荣耀"),
    }),
  ],
  RankingTypeActivity1023_Rew: [
    placeRewards(RankType.RankingTypeActivity23Player, "烤鸡奖励", { rankSubType: Act.ThanksgivingFeast, ...flat("烤鸡奖励") }),
    placeRewards(RankType.RankingTypeActivity23Guild, "荣耀奖励", { rankSubType: Act.ThanksgivingFeast, ...flat("荣耀奖励") }),
  ],
  RankingTypeActivity10: points(RankType.RankingTypeMergeServerJarPlayer, {
    rankSubType: Act.MergeServerJar, ...flat("个人榜"), ...withServers,
  }),
  RankingTypeActivity10_Rew: [placeRewards(RankType.RankingTypeMergeServerJarPlayer, "个人奖励", flat("个人奖励"))],
  SeasonArenaReward: [
    placeRewards(RankType.RankingTypeSeasonArenaDaily, "每日结算", { ...tab("每日结算"), ...ofSeasonArena }),
    placeRewards(RankType.RankingTypeSeasonArenaWeek, "每周结算", { ...tab("每周结算"), ...ofSeasonArena }),
  ],
  SeasonArenaRank: points(RankType.RankingTypeSeasonArenaDaily, ofSeasonArena),
  TrialBossRank: [ranks(RankType.RankingTypeTrialBossHurt, "伤害:")],
  TrialBossReward: [targetRewards("奖励详情", "伤害", () => TrialBossModule.Ins.getShowRewardList())],
  FrightChallengeRewards: stageRewards(Act.LanternExtremeBattle),
  FrightChallengeRewards27: stageRewards(Act.ExtremeBattle),
  FrightChallengeRewards7027: stageRewards(Act.HalloweenBattle),
  FrightChallengeRewards10027: stageRewards(10027),
  FrightChallengeRewards11027: stageRewards(11027),
  CanyonRank: [ranks(RankType.RankingTypeCanyon, "关卡", { cacheTime: 0, decorateValueFunc: stageText })],
  TournamentRank: [
    ranks(RankType.RankingTypeHangUpCompetition, "关卡", {
      ...orange("关卡"), decorateValueFunc: stageText, blockArrest: true, blockArrestTips: "锦标赛内无法抓捕萌宠",
    }),
  ],
  TournamentReward: [placeRewards(RankType.RankingTypeHangUpCompetition, "排行奖励", tab("排行奖励"))],
  GuildWarRank: guildWar,
  GuildWarRankReward: [
    placeRewards(RankType.RankingTypeGuildWarScore, "联盟结算", { tabTxt: "联盟奖励" }),
    placeRewards(RankType.RankingTypeGuildWarPlayer, "个人结算", { tabTxt: "个人奖励" }),
  ],
  GuildWarRankPeak: guildWar,
  GuildWarRankPeakReward: [
    placeRewards(RankType.RankingTypeGuildWarScorePeak, "联盟结算", { tabTxt: "联盟奖励" }),
    placeRewards(RankType.RankingTypeGuildWarPlayerPeak, "个人结算", { tabTxt: "个人奖励" }),
  ],
  ServerBossRank: [
    ranks(RankType.RankingTypePlayerServerBossHurt, "伤害", tab("个人伤害")),
    ranks(RankType.RankingTypeGuildServerBossHurt, "伤害", tab("联盟伤害")),
  ],
  ServerBossReward: [
    placeRewards(RankType.RankingTypePlayerServerBossHurt, "个人结算奖励", tab("个人奖励")),
    placeRewards(RankType.RankingTypeGuildServerBossHurt, "联盟结算奖励", tab("联盟奖励")),
  ],
  ServerArenaRank: points(RankType.RankingTypeServerArena, {
    decorateRankTitleStr: () => i18n(ZONES[ServerArenaModule.Ins.zone].name), ...ofServerArena,
  }),
  ServerArenaRewardNormal: [placeRewards(RankType.RankingTypeServerArena, "赛季结算", { ...tab("赛季结算", "flat"), ...ofServerArena })],
  ServerArenaRewardPeak: [placeRewards(RankType.RankingTypeServerArenaPeak, "赛季结算", { ...tab("赛季结算", "flat"), ...ofServerArena })],
  QualifyingRank: points(RankType.RankingTypeServerQualifying, {
    tabTxt: "个人排行", viewClass: QaulifyingRankView, decorateValueFunc: QualifyingUtils.getLevelName,
  }),
  SnowManRank: [
    ranks(RankType.RankingTypeBeachDiaoBao, "积分", { tabTxt: "个人排行" }),
    ranks(RankType.RankingTypeNewZoneBeachRank, "积分", { tabTxt: "联盟排行", showCheckFunc: contributions(249, "积分") }),
  ],
  SnowManReward: [
    placeRewards(RankType.RankingTypeBeachDiaoBao, "积分奖励", { tabTxt: "个人排行奖励" }),
    placeRewards(RankType.RankingTypeNewZoneBeachRank, "积分奖励", { tabTxt: "联盟排行奖励" }),
  ],
  ...guildGrowth,
  LimitTimeRanking: [
    placeRewards(RankType.RankingTypeRecruit7Day, "招募冲榜", {
      ...tab("招募"), rankSubType: Act.LimitTimeRanking, rankTypeTxt: "次数", cacheTime: 2, actCode: Act.LimitTimeRanking,
      bannerImg: "ext_ui/activity/title/banner_img_zmcb", descText: "招募达到%s次数可参与冲榜",
    }),
    placeRewards(RankType.RankingTypeColour7Day, "宝箱冲榜", {
      ...tab("宝箱"), rankSubType: Act.LimitTimeRanking, rankTypeTxt: "积分", cacheTime: 2, actCode: Act.LimitTimeRanking,
      bannerImg: "ext_ui/activity/title/banner_img_bxcb", descText: "宝箱积分达到%s可参与冲榜",
    }),
  ],
  GuildFortressRankReward: [
    fortress(RankType.RankingTypeGuildFortressGuild, "王者联盟", "王者赛区联盟奖励"),
    fortress(RankType.RankingTypeGuildFortressPersonal, "王者个人", "王者赛区个人奖励"),
    fortress(RankType.RankingTypeGuildFortressGuild2, "星耀联盟", "星耀赛区联盟奖励"),
    fortress(RankType.RankingTypeGuildFortressPersonal2, "星耀个人", "星耀赛区个人奖励"),
  ],
  GuildFortressMonthRankReward: [
    fortress(RankType.RankingTypeGuildFortressMonthGuild, "联盟奖励"),
    fortress(RankType.RankingTypeGuildFortressMonthPersonal, "个人奖励"),
  ],
  ActView362Rank: points(RankType.RankingTypeWhac),
  ActView362Reward: prizes(RankType.RankingTypeWhac),
  ActView348Rank: points(RankType.RankingTypeIsland),
  ActView348Reward: [
    targetRewards("章节奖励", "排行", chapterRewards, tab("章节奖励")),
    placeRewards(RankType.RankingTypeIsland, "排行奖励", tab("排行奖励")),
  ],
  ActMidAutumnReward: prizes(RankType.RankingTypeMoonCake),
  ActMidAutumnRank: points(RankType.RankingTypeMoonCake),
  ActView356Rank: points(RankType.RankingTypeDogSendFlowers),
  ActView356Reward: prizes(RankType.RankingTypeDogSendFlowers),
  ActView351Reward: prizes(RankType.RankingTypeValentineSendFlowers),
  ActView368Rank: [ranks(RankType.RankingTypeSailDraw, "里程", withServers)],
  ActView368Reward: prizes(RankType.RankingTypeSailDraw),
  ActView340Rank: points(RankType.RankingTypeNanGuaDeng),
  ActView340Reward: prizes(RankType.RankingTypeNanGuaDeng),
  ActView343Rank: points(RankType.RankingTypeMonopoly),
  ActView343Reward: prizes(RankType.RankingTypeMonopoly),
  ActView4343Rank: points(RankType.RankingTypeMonopoly2),
  ActView4343Reward: prizes(RankType.RankingTypeMonopoly2),
  ActView1353Rank: points(RankType.RankingTypeFlopGame),
  ActView1353Reward: prizes(RankType.RankingTypeFlopGame),
  ActView422Rank: points(RankType.RankingTypeLuckyGoldenEgg),
  ActView422Reward: prizes(RankType.RankingTypeLuckyGoldenEgg),
  ActView423Reward: stageRewards(Act.LanternRiddle, (id) => i18n`第${id}层`),
  ActView385Rank: points(RankType.RankingTypeLotteryDrawTower),
  ActView385Reward: [
    targetRewards("奖励详情", "关数", towerRewards, tab("关卡奖励")),
    placeRewards(RankType.RankingTypeLotteryDrawTower, "排名", tab("排名奖励")),
  ],
};
