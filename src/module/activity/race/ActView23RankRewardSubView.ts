import { RefClass } from "@/extension/basecore/ClassUtils";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { CommonRankAndRewardPanel } from "../../rank/CommonRankAndRewardPanel";
import { CommonRankAndRewardPanelViewType as ViewType, type RankTabConfig, tabLooks } from "../../rank/RankEnumType";

const wins = (rankType: RankType, titleStr: string): RankTabConfig => ({
  viewType: ViewType.REWARD, rankType, titleStr, rankSubType: Act.ResourceRanking, tabbarData: tabLooks[3](titleStr),
});
const TABS = [wins(RankType.RankingTypeActivity23Player, "里程奖励"), wins(RankType.RankingTypeActivity23Guild, "荣耀奖励")];

/** What the places of a race win, players' and guilds'. */
@RefClass
export class ActView23RankRewardSubView extends CommonRankAndRewardPanel {
  static override readonly demo = {};

  override updateView(): void {
    super.updateView({ viewConfig: TABS });
  }
}
