import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { BaseView } from "@/core/view/BaseView";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { RankTabConfig } from "./RankEnumType";

/** Rewards by target. */
@RefClass
export class CommonRankShowRewardView extends bind(BaseView, { lb_target: GameLabel, lb_reward: GameLabel, list: ScrollerListComponent }) {
  static override readonly demo: Partial<RankTabConfig> = {
    titleBar: { title_01: "关卡", title_02: "奖励" },
    getRewardList: () => [{ targetDesc: "10", rewards: [{ type: 1, code: 1, num: 50 }], isReceive: true }],
  };
  override skinName = "rank/prefabs/view/commonRankShowRewardView";

  override updateView({ titleBar, getRewardList }: RankTabConfig): void {
    const { lb_target, lb_reward, list } = this.ui;
    lb_target.string = i18n(titleBar?.title_01 ?? "");
    lb_reward.string = i18n(titleBar?.title_02 ?? "");
    list.replaceAll([...(getRewardList?.() ?? [])]);
  }
}
