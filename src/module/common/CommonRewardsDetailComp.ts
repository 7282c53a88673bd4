import { ListView } from "@/component/ui/list/ListView";
import type { Point } from "@/engine/geometry";
import { Node, NodeEvent } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { Mathf } from "@/extension/utils/Mathf";
import { bind } from "@/extension/view/ResBase";
import type { IEntityData } from "./entites/BaseEntityDataLoader";

/** Width for which screens are designed. */
const WIDTH = 720;

type Rewards = Iterable<IEntityData | readonly number[]>;

/** A bubble with the contents of a tapped box. The next touch closes it, and so does leaving the page. */
@RefClass
export class CommonRewardsDetailComp extends bind(BaseComponent, { rootNode: Node, rewardsBg: Node, rewardsList: ListView }) {
  override onEnable(): void {
    this.listen(this.ui.rootNode, NodeEvent.TouchStart, this.hideRewards);
  }

  override onDisable(): void {
    this.hideRewards();
  }

  /** `at`: a point on the canvas. */
  showRewards(rewards: Rewards | null | undefined, at: Point, offset: Point = { x: 0, y: 0 }): void {
    const { rootNode, rewardsBg, rewardsList } = this.ui;
    const entries = Array.from(rewards ?? [], (reward): IEntityData => {
      if ("type" in reward) return reward;
      const [type, code, num] = reward;
      return { type: type!, code: code!, num };
    });
    rootNode.active = entries.length > 0;
    if (!entries.length) return;
    rewardsList.dataProvider = entries;
    const { x, y, width, height } = this.node.worldRect;
    const halfWidth = rewardsBg.width / 2;
    const halfHeight = rewardsBg.height / 2;
    const leftEdge = x + (width - WIDTH) / 2;
    const place = rewardsBg.parent!.toLocal({
      x: Mathf.clamp(at.x + offset.x, leftEdge + halfWidth, leftEdge + WIDTH - halfWidth),
      y: Mathf.clamp(at.y + offset.y, y + halfHeight, y + height - halfHeight),
    });
    rewardsBg.setPosition(place.x, place.y);
  }

  hideRewards(): void {
    this.ui.rootNode.active = false;
  }
}
