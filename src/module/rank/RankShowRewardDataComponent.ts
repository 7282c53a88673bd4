import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { ListView } from "@/component/ui/list/ListView";
import type { RewardRecord } from "@/core/config/GeneralConfig";
import { ScrollView } from "@/engine/components/ScrollView";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";

/** A target with its rewards. */
export interface ShowRewardRow {
  targetDesc: string;
  rewards: readonly RewardRecord[];
  /** The rewards have been claimed. */
  isReceive: boolean;
  additionData?: { id: number };
  index?: number;
}

@RefClass
export class RankShowRewardDataComponent extends bind(ListItemRenderComponent<ShowRewardRow>, {
  lb_target: GameLabel,
  rewards: ScrollView,
  gp_rewards: ListView,
  img_received: Node,
}) {
  override setData(row: ShowRewardRow): void {
    super.setData(row);
    const { lb_target, rewards, gp_rewards, img_received } = this.ui;
    lb_target.string = row.targetDesc;
    gp_rewards.dataProvider = [...row.rewards];
    // The row is reused, and may have been scrolled.
    rewards.scrollToOffset({ x: 0 });
    img_received.active = row.isReceive;
  }
}
