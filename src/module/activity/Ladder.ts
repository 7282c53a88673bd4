import { BaseItem } from "@/component/ui/item/BaseItem";
import { ListView } from "@/component/ui/list/ListView";
import { UnequalProgressBar } from "@/component/ui/UnequalProgressBar";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";
import { isClaimable, type Row } from "@/rules/activity";
import { pageOf } from "@/rules/activity/ladder";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";

/** The rewards of a target. A tap claims them if they are due, otherwise it shows what they are. */
@RefClass
export class LadderStep extends bind(BaseComponent<Row>, {
  rewards: ListView, light: Node, redPoint: Node, received: Node, lb_max: GameLabel,
}) {
  override setData(row: Row): void {
    super.setData(row);
    const { rewards, light, redPoint, received, lb_max } = this.ui;
    const isDue = isClaimable(row);
    this.getComponent(GameButton)!.enabled = light.active = redPoint.active = isDue;
    received.active = row.status === Status.RECEIVED;
    lb_max.string = String(row.max);
    rewards.dataProvider = GeneralConfig.convertRewardList(row.rewards);
    for (const item of rewards.node.getComponentsInChildren(BaseItem)) item.touchEnable = !isDue;
  }
}

/** A bar with rewards at its targets (`activity/prefabs/ladder`). All parts are equally long; a first target of 0 stands at its start. */
@RefClass
export class Ladder extends bind(BaseComponent, { bar: UnequalProgressBar, steps: ListView }) {
  private page: { tap(row: Row): void } | undefined;

  override onEnable(): void {
    this.onPick(this.ui.steps, (row: Row) => this.page?.tap(row));
  }

  /** Shows the rows with a target as steps, and tells the page of taps on claimable ones. Of several `pages` only the current one shows. */
  show(page: { tap(row: Row): void }, rows: readonly Row[], pages?: number): void {
    this.page = page;
    const { bar, steps: list } = this.ui;
    const { from, steps } = pageOf(rows.filter(({ max }) => max !== undefined), pages);
    const targets = steps.map(({ max = 0 }) => max - from).filter(Boolean);
    const beginsAtZero = targets.length < steps.length;
    const partWidth = bar.node.width / targets.length;
    bar.sections = targets;
    bar.curValue = Math.max(0, ...steps.map(({ key: progress = 0 }) => progress - from));
    list.node.x = bar.node.x + (beginsAtZero ? 0 : partWidth / 2);
    list.content.spacingX = partWidth - list.itemWidth;
    list.dataProvider = steps;
  }
}
