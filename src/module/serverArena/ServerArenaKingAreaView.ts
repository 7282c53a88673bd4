import { RefClass } from "@/extension/basecore/ClassUtils";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { CommonRankAndRewardPanel } from "../rank/CommonRankAndRewardPanel";
import { CommonRankAndRewardPanelViewType as ViewType } from "../rank/RankEnumType";
import { ServerArenaModule } from "./ServerArenaModule";

const board = { rankType: RankType.RankingTypeServerArenaPeak, getDynamicCacheTime: () => ServerArenaModule.Ins.boardTtl };

/** Ranking and rewards of the king area. */
@RefClass
export class ServerArenaKingAreaView extends CommonRankAndRewardPanel {
  override updateView(): void {
    super.updateView({
      viewConfig: [
        { viewType: ViewType.RANK, ...board, titleStr: "王者赛区", rankTypeTxt: "积分", showServerNum: () => true },
        { viewType: ViewType.REWARD, ...board, titleStr: "赛季结算" },
      ],
    });
  }
}
