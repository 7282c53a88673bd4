import { ListView } from "@/component/ui/list/ListView";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { PlaceRewardsView } from "./CommonRankRewardSubView";
import type { RankTabConfig, TopInfo } from "./RankEnumType";

/** Reward for each attempt, and below it the rewards by place. */
@RefClass
export class CommonRankRewardAndTopRewardView extends bind(PlaceRewardsView, { lb_top: GameLabel, top_rewards: ListView }) {
  static override readonly demo: Partial<RankTabConfig> = {
    topTipTxt: "每次挑战奖励",
    getTopRerward: () => [{ type: 1, code: 1, num: 10 }],
    getCustomInfo: () => ({ curSelfRank: 4, rewardData: [{ rank: 1, rankUpper: 1, rankLower: 9999, rewards: [[1, 1, 50]] }] }),
  };
  override skinName = "rank/prefabs/view/commonRankRewardAndTopRewardView";

  override updateView({ topTipTxt = "", getTopRerward, getCustomInfo }: RankTabConfig): void {
    const { lb_top, top_rewards } = this.ui;
    const { curSelfRank, rewardData } = (getCustomInfo?.() ?? { curSelfRank: 0, rewardData: [] }) as TopInfo;
    lb_top.string = i18n(topTipTxt);
    top_rewards.dataProvider = [...(getTopRerward?.() ?? [])];
    this.showRewards(rewardData);
    this.showRank(curSelfRank);
  }
}
