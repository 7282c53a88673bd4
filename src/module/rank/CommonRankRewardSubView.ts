import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { onReconnected } from "@/core/manager/reconnect";
import { BaseView } from "@/core/view/BaseView";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { type PlaceReward, rewardsOf } from "./places";
import type { RankTabConfig } from "./RankEnumType";
import { RankModule } from "./RankModule";

/** Rewards by place, and the player's own place. */
export abstract class PlaceRewardsView extends bind(BaseView, { list: ScrollerListComponent, lb_self: GameLabel }) {
  protected showRewards(rewards: readonly PlaceReward[]): void {
    this.ui.list.replaceAll(rewards.map((rewardInfo, index) => ({ rewardInfo, index })));
  }

  protected showRank(rank = 0): void {
    this.ui.lb_self.string = rank ? i18n`排名：${rank}` : i18n("未上榜");
  }
}

/** The rewards of a leaderboard. */
@RefClass
export class CommonRankRewardSubView extends PlaceRewardsView {
  static override readonly demo: Partial<RankTabConfig> = { rankType: RankType.RankingTypeSeasonArenaDaily };
  override skinName = "rank/prefabs/view/commonRankRewardSubView";
  private config: RankTabConfig | undefined;

  override addEvents(): void {
    // The player may have been away for days.
    this.undo(onReconnected(() => this.config && this.askRank(this.config)));
  }

  override updateView(config: RankTabConfig): void {
    this.config = config;
    this.showRewards(rewardsOf(config.rankType!, 0));
    this.showRank();
    this.askRank(config);
  }

  private askRank(config: RankTabConfig): void {
    const { rankType, rankSubType, cacheTime, getCustomRank } = config;
    const onRank = ({ selfRank, subKey }: { selfRank?: { rank?: number }; subKey?: number }): void => {
      // Another tab may have been chosen by then.
      if (this.config !== config) return;
      this.showRank(selfRank?.rank);
      if (subKey) this.showRewards(rewardsOf(rankType!, subKey));
    };
    if (getCustomRank) getCustomRank(rankType!, rankSubType, onRank);
    else RankModule.Ins.getRankList(rankType!, rankSubType, config.getDynamicCacheTime?.() ?? cacheTime, onRank);
  }
}
