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

const GUILDS = [
  RankType.RankingTypeGuildFortressGuild, RankType.RankingTypeGuildFortressGuild2, RankType.RankingTypeGuildFortressMonthGuild,
];

/** The own place before the server has told it, and the names of who has none. */
function own(rankType = 0): RankItem {
  if (GUILDS.includes(rankType)) {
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
  const selfRank = myRanks?.rank ? item(myRanks) : { ...own(rankType), key: myRanks?.score };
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

interface Look {
  /** On the battlefield: the heads of the first three have frames. */
  isField?: boolean;
}

interface FortressTab extends RankTabConfig, Look, Pick<RankRowData, "showGuildFunc" | "noRankText"> {}

/** An entry, on the plate of its place. */
@RefClass
export class GuildFortressRankViewRankItem extends bind(RnakSubViewItem, { headFrame: GameSprite }) {
  override setData(row: RankRowData & Look): void {
    super.setData(row);
    const { itemBg, server_num, headFrame } = this.ui;
    const { rank = 0, guildBaseInfo, playerBaseInfo } = row.rankData;
    itemBg.source = ResPathUtils.getCommonTexturePath(`common_frame/common_img_phdi${isFirstThree(rank) ? rank : 4}`);
    headFrame.source = row.isField ? headFrameOf(rank) : "";
    UIUtils.tell(server_num, `[S${(guildBaseInfo ?? playerBaseInfo)?.serverId ?? 0}]`);
  }
}

/** A leaderboard of the war. All stand in the list, where there is room for their server and strength. */
@RefClass
export class GuildFortressRankView extends bind(BoardView<FortressTab>, { self: GuildFortressRankViewRankItem }) {
  static override readonly demo = (): FortressTab => getGuildFortressRankConfig()[1]!;
  override skinName = "guildFortress/prefabs/guildFortressRankView";

  protected override draw({ ranks, selfRank }: RankList = {}): void {
    const { list, lb_empty, self } = this.ui;
    const { rankType, rankTypeTxt = "", decorateRichTextFunc, showGuildFunc, showCheckFunc, noRankText, isField } = this.config!;
    const look = { keyString: i18n(rankTypeTxt), decorateRichTextFunc, showGuildFunc, isField };
    list.dataProvider = Array.from(ranks ?? [], (rankData) => ({ rankData, ...look }));
    lb_empty.active = !!ranks && !ranks.length;
    self.setData({ rankData: selfRank ?? own(rankType), ...look, ...(ranks && { showCheckFunc, noRankText }) });
  }
}

const tab = (rankType: RankType, gameId = 0, age = 0): FortressTab => {
  const text = GUILDS.includes(rankType) ? "联盟排行" : "个人排行";
  return {
    viewType: ViewType.RANK, viewClass: GuildFortressRankView, rankType, titleStr: text, tabTxt: text, rankTypeTxt: "积分",
    getCustomInfo: (done) => done && ask(rankType, done, gameId, age),
    showGuildFunc: (guildId) => openScreen("GuildFortressGuildDetailView", { guildId }),
  };
};

/** The tabs of the present war, or of one that is over. */
export const getGuildFortressRankConfig = (war?: War): FortressTab[] =>
  types(war).map((type) => ({ ...tab(type, war?.gameId), isField: true }));

/** It decides between those with as many points. */
const strengthOf = ({ guildBaseInfo, playerBaseInfo }: RankItem): string => powerText((guildBaseInfo ?? playerBaseInfo)?.fightCap);

/** The tabs of any round of the season, as pages; guilds that took part can look up what their members did. */
export function getRoundRankConfig(gameId: number, isMonth: boolean) {
  const types = isMonth
    ? [RankType.RankingTypeGuildFortressMonthPersonal, RankType.RankingTypeGuildFortressMonthGuild]
    : [RankType.RankingTypeGuildFortressPersonal, RankType.RankingTypeGuildFortressGuild];
  const own = GuildModule.Ins.playerGuild?.guildId;
  const isIn = (): boolean => !isMonth || GuildFortressModule.Ins.monthRegisterGuildList.some(({ id }) => id === own);
  // Today's is over, too.
  const showReport = (): void => openScreen("GuildForTressGuildWarReportView", { gameId: gameId || GuildFortressModule.Ins.curGameId });
  return types.map((type) => {
    const config = tab(type, gameId, 60);
    const data: FortressTab = {
      ...config, decorateRichTextFunc: strengthOf,
      // The guilds of a monthly war may come just before its boards.
      get noRankText() {
        return isIn() ? undefined : i18n("未参赛");
      },
      get showCheckFunc() {
        return isIn() && GUILDS.includes(type) ? showReport : undefined;
      },
    };
    return { view: GuildFortressRankView, data, text: config.tabTxt };
  });
}

export const getGuildFortressRankRewardConfig = (): RankTabConfig[] =>
  types().map((rankType, i) => ({
    viewType: ViewType.REWARD, rankType, titleStr: i ? "个人奖励" : "联盟奖励", tabTxt: i ? "个人结算" : "联盟结算",
    getCustomRank: (_type, _subType, done) => ask(rankType, done),
  }));
