import { ITEM_COLOR_2_FRAME } from "@/core/constant/ClientEnum";
import { BasePanel } from "@/core/view/BasePanel";
import { Component } from "@/engine/Component";
import type { Prefab } from "@/engine/Prefab";
import { RefClass } from "@/extension/basecore/ClassUtils";
import type { GameLabel } from "@/extension/game/GameLabel";
import type { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";
import type { IEntityDataLoader } from "../entity/entities";
import { RewardList } from "../entity/RewardList";

/** One reward: its picture in the frame of its quality, name and amount. */
@RefClass
export class RewardCell extends Component {
  frame: GameSprite | null = null;
  icon: GameSprite | null = null;
  caption: GameLabel | null = null;
  amount: GameLabel | null = null;

  show({ icon, color, name, num }: IEntityDataLoader): void {
    this.frame!.source = ITEM_COLOR_2_FRAME[color] ?? "";
    this.icon!.source = icon;
    this.caption!.string = name;
    this.amount!.string = String(num);
  }
}

/** The cells of the pop-up. */
@RefClass
export class RewardCells extends Component {
  cell: Prefab | null = null;

  show(rewards: Iterable<IEntityDataLoader>): void {
    for (const old of [...this.node.children]) old.destroy();
    for (const reward of rewards) {
      const cell = this.cell!.instantiate();
      this.node.addChild(cell);
      cell.getComponent(RewardCell)!.show(reward);
    }
  }
}

/** Shows what the player has received. */
@RefClass
export class CommonRewardView extends bind(BasePanel, { cells: RewardCells }) {
  static override readonly demo = { entityList: new RewardList([1, 1, 100, 1, 2, 2000, 3, 30000001, 5, 3, 30000102, 1, 3, 30000201, 10]) };

  override skinName = "resources/prefabs/view/entites/common_reward_view";

  override updateView(data?: { entityList: RewardList }): void {
    if (data) this.ui.cells.show(data.entityList.entites);
  }
}
