import { AgentMgr } from "@/core/agent/AgentMgr";
import { powerText } from "@/core/utils/NumberFormatUtils";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { List } from "@/extension/basecore/List";
import { i18n } from "@/extension/language/i18n";
import type { CommonRankItem_GameDef_S2C as RankItem } from "@/proxy/proto/GameDefProto";
import type { GetRankInfoR_GuildFortress_S2C as Ranks, RankInfo_GuildFortress_S2C as Place } from "@/proxy/proto/GuildFortressProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { openScreen } from "../common/openScreen";
import { GuildModule } from "../guild/GuildModule";
import { PlayerModule } from "../player/PlayerModule";
import { CommonRankSubView } from "../rank/CommonRankSubView";
import { CommonRankAndRewardPanelViewType as ViewType, type RankTabConfig } from "../rank/RankEnumType";
import type { RankList } from "../rank/RankModule";
import { GuildFortressModule, type War } from "./GuildFortressModule";

const GUILDS = [
  RankType.RankingTypeGuildFortressGuild, RankType.RankingTypeGuildFortressGuild2, RankType.RankingTypeGuildFortressMonthGuild,
];

/** The own place before the server has told it, and the names of who has none. */
function own(isGuild: boolean): RankItem {
  if (isGuild) {
    const { id, name, avatar, icon, serverId, fightCap } = GuildModule.Ins.playerGuildDetail?.guild ?? {};
    return { guildBaseInfo: { id, name, avatar, icon, serverId, fightCap } };
  }
  const { playerId, name, avatar, fightCap, frame } = PlayerModule.Ins.playerInfo ?? {};
  return { playerBaseInfo: { playerId, name, avatar, fightCap, frame, serverId: AgentMgr.Ins.selectServer?.s_id } };
}

/** A leaderboard of the war as those of the whole game are. */
export function boardOf({ rankType = 0, ranks, myRanks }: Pick<Ranks, "rankType" | "ranks" | "myRanks">): RankList {
  const isGuild = GUILDS.includes(rankType);
  const item = ({ rank, score: key, id, name, avatar, icon, serverId, fightCap }: Place): RankItem => ({
    rank, key,
    ...(isGuild
      ? { guildBaseInfo: { id, name, avatar, icon, serverId, fightCap } }
      : { playerBaseInfo: { playerId: id, name, avatar, serverId, fightCap } }),
  });
  const selfRank = myRanks?.rank ? item(myRanks) : { ...own(isGuild), key: myRanks?.score };
  return { ranks: List.of([...(ranks ?? [])].map(item)), selfRank };
}

/** The boards of the player's field. */
function types({ warFieldId, isMonth }: Omit<War, "gameId"> = GuildFortressModule.Ins): [guild: RankType, player: RankType] {
  if (warFieldId !== 1) return [RankType.RankingTypeGuildFortressGuild2, RankType.RankingTypeGuildFortressPersonal2];
  if (isMonth) return [RankType.RankingTypeGuildFortressMonthGuild, RankType.RankingTypeGuildFortressMonthPersonal];
  return [RankType.RankingTypeGuildFortressGuild, RankType.RankingTypeGuildFortressPersonal];
}

const ask = (rankType: RankType, done: (board: RankList) => void, gameId = 0, age = 0): void =>
  GuildFortressModule.Ins.getGuildFortessRankData(gameId, rankType, age, (ranks) => done(boardOf(ranks)));

const tab = (rankType: RankType, gameId = 0, age = 0): RankTabConfig => {
  const text = GUILDS.includes(rankType) ? "联盟排行" : "个人排行";
  return {
    viewType: ViewType.RANK, rankType, titleStr: text, tabTxt: text, rankTypeTxt: "积分", showServerNum: () => true,
    getCustomInfo: (done) => done && ask(rankType, done, gameId, age),
    showGuildFunc: (guildId) => openScreen("GuildFortressGuildDetailView", { guildId }),
  };
};

/** The tabs of the present war, or of one that is over. */
export const getGuildFortressRankConfig = (war?: War): RankTabConfig[] => types(war).map((type) => tab(type, war?.gameId));

/** A board as high as its place. */
@RefClass
export class GuildFortressRankView extends CommonRankSubView {
  override skinName = "guildFortress/prefabs/guildFortressRankView";
}

/** It decides between those with as many points. */
const strengthOf = ({ guildBaseInfo, playerBaseInfo }: RankItem): string => powerText((guildBaseInfo ?? playerBaseInfo)?.fightCap);

/** The tabs of any round of the season, as pages; guilds that took part can look up what their members did. */
export function getRoundRankConfig(gameId: number, isMonth: boolean) {
  const types = isMonth
    ? [RankType.RankingTypeGuildFortressMonthPersonal, RankType.RankingTypeGuildFortressMonthGuild]
    : [RankType.RankingTypeGuildFortressPersonal, RankType.RankingTypeGuildFortressGuild];
  const own = GuildModule.Ins.playerGuild?.guildId;
  const isIn = !isMonth || GuildFortressModule.Ins.monthRegisterGuildList.some(({ id }) => id === own);
  const showCheckFunc = (): void => openScreen("GuildForTressGuildWarReportView", { gameId });
  return types.map((type) => {
    const config = tab(type, gameId, 60);
    const more = { ...(!isIn && { noRankText: i18n("未参赛") }), ...(isIn && GUILDS.includes(type) && { showCheckFunc }) };
    return { view: GuildFortressRankView, data: { ...config, decorateRichTextFunc: strengthOf, ...more }, text: config.tabTxt };
  });
}

export const getGuildFortressRankRewardConfig = (): RankTabConfig[] =>
  types().map((rankType, i) => ({
    viewType: ViewType.REWARD, rankType, titleStr: i ? "个人奖励" : "联盟奖励", tabTxt: i ? "个人结算" : "联盟结算",
    getCustomRank: (_type, _subType, done) => ask(rankType, done),
  }));
