import { AgentMgr } from "@/core/agent/AgentMgr";
import { powerText } from "@/core/utils/NumberFormatUtils";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { UIUtils } from "@/core/utils/UIUtils";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { List } from "@/extension/basecore/List";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { CommonRankItem_GameDef_S2C as RankItem } from "@/proxy/proto/GameDefProto";
import type { GetRankInfoR_GuildFortress_S2C as Ranks, RankInfo_GuildFortress_S2C as Place } from "@/proxy/proto/GuildFortressProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { openScreen } from "../common/openScreen";
import { GuildModule } from "../guild/GuildModule";
import { PlayerModule } from "../player/PlayerModule";
import { BoardView } from "../rank/BoardView";
import { headFrameOf, isFirstThree } from "../rank/places";
import { CommonRankAndRewardPanelViewType as ViewType, type RankTabConfig } from "../rank/RankEnumType";
import type { RankList } from "../rank/RankModule";
import { type RankRowData, RnakSubViewItem } from "../rank/RnakSubViewItem";
import { GuildFortressModule, type War } from "./GuildFortressModule";

const GUILD_RANKINGS = [
  RankType.RankingTypeGuildFortressGuild, RankType.RankingTypeGuildFortressGuild2, RankType.RankingTypeGuildFortressMonthGuild,
];

/** Returns the player's or guild's own entry for a ranking in which they have no rank yet. */
function ownEntry(rankType = 0): RankItem {
  if (GUILD_RANKINGS.includes(rankType)) {
    const { id, name, avatar, icon, serverId, fightCap } = GuildModule.Ins.playerGuildDetail?.guild ?? {};
    return { guildBaseInfo: { id, name, avatar, icon, serverId, fightCap } };
  }
  const { playerId, name, avatar, fightCap, frame } = PlayerModule.Ins.playerInfo ?? {};
  return { playerBaseInfo: { playerId, name, avatar, fightCap, frame, serverId: AgentMgr.Ins.selectServer?.s_id } };
}

/** Converts a ranking of the war to the form of the game's other leaderboards. */
export function boardOf({ rankType = 0, ranks, myRanks }: Pick<Ranks, "rankType" | "ranks" | "myRanks">): RankList {
  const isGuild = GUILD_RANKINGS.includes(rankType);
  const toRankItem = ({ rank, score: key, id, name, avatar, icon, serverId, fightCap }: Place): RankItem => ({
    rank, key,
    ...(isGuild
      ? { guildBaseInfo: { id, name, avatar, icon, serverId, fightCap } }
      : { playerBaseInfo: { playerId: id, name, avatar, serverId, fightCap } }),
  });
  const selfRank = myRanks?.rank ? toRankItem(myRanks) : { ...ownEntry(rankType), key: myRanks?.score };
  return { ranks: List.of([...(ranks ?? [])].map(toRankItem)), selfRank };
}

/** Returns the ranking types of a war, by default of the current one. Battlefield 1 has its own, the others share theirs. */
function rankTypesOf({ warFieldId, isMonth }: Omit<War, "gameId"> = GuildFortressModule.Ins): [guild: RankType, player: RankType] {
  if (warFieldId !== 1) return [RankType.RankingTypeGuildFortressGuild2, RankType.RankingTypeGuildFortressPersonal2];
  if (isMonth) return [RankType.RankingTypeGuildFortressMonthGuild, RankType.RankingTypeGuildFortressMonthPersonal];
  return [RankType.RankingTypeGuildFortressGuild, RankType.RankingTypeGuildFortressPersonal];
}

const fetchBoard = (rankType: RankType, done: (board: RankList) => void, gameId = 0, maxAgeSeconds = 0): void =>
  GuildFortressModule.Ins.getGuildFortessRankData(gameId, rankType, maxAgeSeconds, (ranks) => done(boardOf({ ...ranks, rankType })));

interface Look {
  /** Whether the ranking is shown on the battlefield, with frames around the first three heads. */
  isField?: boolean;
}

interface FortressTab extends RankTabConfig, Look, Pick<RankRowData, "showGuildFunc" | "noRankText"> {}

/** Row of a ranking. The background depends on the rank. */
@RefClass
export class GuildFortressRankViewRankItem extends bind(RnakSubViewItem, { headFrame: GameSprite }) {
  override setData(row: RankRowData & Look): void {
    super.setData(row);
    const { itemBg, server_num, headFrame } = this.ui;
    const { rank = 0, guildBaseInfo, playerBaseInfo } = row.rankData;
    itemBg.source = ResPathUtils.getCommonTexturePath(`common_frame/common_img_phdi${isFirstThree(rank) ? rank : 4}`);
    headFrame.source = row.isField ? headFrameOf(rank) : "";
    UIUtils.showText(server_num, `[S${(guildBaseInfo ?? playerBaseInfo)?.serverId ?? 0}]`);
  }
}

/** A ranking of the war. The first three are in the list, too, as it has room for server and power. */
@RefClass
export class GuildFortressRankView extends bind(BoardView<FortressTab>, { self: GuildFortressRankViewRankItem }) {
  static override readonly demo = (): FortressTab => getGuildFortressRankConfig()[1]!;
  override skinName = "guildFortress/prefabs/guildFortressRankView";

  protected override draw({ ranks, selfRank }: RankList = {}): void {
    const { list, lb_empty, self } = this.ui;
    const { rankType, decorateRichTextFunc, showGuildFunc, showCheckFunc, noRankText, isField } = this.config!;
    const look = { keyString: i18n("积分"), decorateRichTextFunc, showGuildFunc, isField };
    list.refill(Array.from(ranks ?? [], (rankData) => ({ rankData, ...look })));
    lb_empty.active = !!ranks && !ranks.length;
    self.setData({ rankData: selfRank ?? ownEntry(rankType), ...look, ...(ranks && { showCheckFunc, noRankText }) });
  }
}

const rankTab = (rankType: RankType, gameId = 0, maxAgeSeconds = 0): FortressTab => {
  const text = GUILD_RANKINGS.includes(rankType) ? "联盟排行" : "个人排行";
  return {
    viewType: ViewType.RANK, viewClass: GuildFortressRankView, rankType, titleStr: text, tabTxt: text,
    getCustomInfo: (done) => done && fetchBoard(rankType, done, gameId, maxAgeSeconds),
    showGuildFunc: (guildId) => openScreen("GuildFortressGuildDetailView", { guildId }),
  };
};

/** The tabs of the present war, or of one that is over. */
export const getGuildFortressRankConfig = (war?: War): FortressTab[] =>
  rankTypesOf(war).map((rankType) => ({ ...rankTab(rankType, war?.gameId), isField: true }));

/** Text with the power, which decides between equal scores. */
const strengthOf = ({ guildBaseInfo, playerBaseInfo }: RankItem): string => powerText((guildBaseInfo ?? playerBaseInfo)?.fightCap);

/** Returns the ranking pages of a round. Guilds that took part can open the report on their members. */
export function getRoundRankConfig(gameId: number, isMonth: boolean) {
  const rankTypes = isMonth
    ? [RankType.RankingTypeGuildFortressMonthPersonal, RankType.RankingTypeGuildFortressMonthGuild]
    : [RankType.RankingTypeGuildFortressPersonal, RankType.RankingTypeGuildFortressGuild];
  const myGuildId = GuildModule.Ins.playerGuild?.guildId;
  const hasGuildFought = (): boolean => !isMonth || GuildFortressModule.Ins.monthRegisterGuildList.some(({ id }) => id === myGuildId);
  const showReport = (): void => openScreen("GuildForTressGuildWarReportView", { gameId });
  return rankTypes.map((rankType) => {
    const config = rankTab(rankType, gameId, 60);
    const data: FortressTab = {
      ...config, decorateRichTextFunc: strengthOf,
      // Getters, because the guilds of a monthly war may arrive after the pages were made.
      get noRankText() {
        return hasGuildFought() ? undefined : i18n("未参赛");
      },
      get showCheckFunc() {
        return hasGuildFought() && GUILD_RANKINGS.includes(rankType) ? showReport : undefined;
      },
    };
    return { view: GuildFortressRankView, data, text: config.tabTxt };
  });
}

export const getGuildFortressRankRewardConfig = (): RankTabConfig[] =>
  rankTypesOf().map((rankType) => {
    const isGuild = GUILD_RANKINGS.includes(rankType);
    return {
      viewType: ViewType.REWARD, rankType,
      titleStr: isGuild ? "联盟奖励" : "个人奖励", tabTxt: isGuild ? "联盟结算" : "个人结算",
      getCustomRank: (_type, _subType, done) => fetchBoard(rankType, done),
    };
  });
