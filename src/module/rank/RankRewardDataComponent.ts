import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { ListView } from "@/component/ui/list/ListView";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { ScrollView } from "@/engine/components/ScrollView";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";
import { medalOf, type PlaceReward, plateOf, rangeText } from "./places";

export interface RankRewardRowData {
  rewardInfo: PlaceReward;
  /** Index in the list; the first three have gold, silver and bronze plates. */
  index: number;
}

/** Rewards that fit without scrolling. */
const IN_VIEW = 3;

/** The rewards of a range of places. */
@RefClass
export class RankRewardDataComponent extends bind(ListItemRenderComponent<RankRewardRowData>, {
  img_bg: GameSprite,
  img_rank: GameSprite,
  lb_rank: GameLabel,
  rewards: ScrollView,
  gp_rewards: ListView,
}) {
  override setData(row: RankRewardRowData): void {
    super.setData(row);
    const { rewardInfo, index } = row;
    const { rank, rankLower, fixText, rewards } = rewardInfo;
    const { ui } = this;
    ui.img_bg.source = plateOf(index + 1);
    ui.img_rank.source = medalOf(rank);
    ui.lb_rank.string = fixText ?? (rankLower <= 3 ? "" : rangeText(rewardInfo));
    ui.gp_rewards.dataProvider = GeneralConfig.convertRewardList(rewards);
    // The row is reused, and may have been scrolled.
    ui.rewards.scrollToOffset({ x: 0 });
    ui.rewards.enabled = rewards.length > IN_VIEW;
  }
}
