import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { bind } from "@/extension/view/ResBase";
import { isWaiting, type Row } from "@/rules/activity";
import { CommonProgressRewardsComp } from "../common/CommonProgressRewardsComp";
import { CommonRewardsDetailComp } from "../common/CommonRewardsDetailComp";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import type { Chest } from "./RewardScrItemComp";

const CHESTS = ["green", "green", "green", "blue", "purple", "orange", "red", "red"];
/** Chests of one reward are the finer the further they stand; others have the colour of the second one. */
const finest = (part: number): number => 2 + Math.round(4 * part);
/** The bubble stands so far above a chest. */
const ABOVE = 130;

/**
 * Chests at their targets, on a bar that scrolls to what is due (`activity/prefabs/strip`, the last child of its page, which
 * the bubble covers).
 */
@RefClass
export class RewardStrip extends bind(BaseComponent, { way: CommonProgressRewardsComp, detail: CommonRewardsDetailComp }) {
  /** What is due stands so far from the start. */
  lead = 70;
  /** The first reward of each step stands there in place of a chest. */
  isBare = false;
  /** Its next drawing turns to what is due, as when the player has just come. */
  isFresh = true;

  override onEnable(): void {
    this.isFresh = true;
    this.ui.detail.hideRewards();
  }

  /** A tap has the page take what is due, and else shows what is in a chest. `looks` has names of their pictures, closed and open. */
  show(page: { tap(row: Row): void }, rows: readonly Row[], figure: number, looks: readonly (readonly [string, string])[] = []): void {
    const { way, detail } = this.ui;
    const targets = rows.map(({ max = 0 }) => max);
    way.setListData(rows.map((row, i): Chest => {
      const { rewards = [], status } = row;
      const { isBare } = this;
      const [first, second] = rewards;
      const shown = isBare ? first : second;
      const loader = shown && EntityDataLoader.Ins.getDataLoaderByTypeCode(shown[0], shown[1]);
      const color = loader?.color ?? finest(i / (rows.length - 1 || 1));
      const icon = isBare ? loader?.icon : undefined;
      const [closeImg, openImg] = looks[i] ?? [icon ?? `item/chest_${CHESTS[color]}`, icon ?? `item/opened_${CHESTS[color]}`];
      return {
        num: targets[i]!, status, closeImg, openImg, color, isLastItem: i === rows.length - 1, itemData: rewards, isBare,
        onClick: (_chest, at) => (isWaiting(row) ? page.tap(row) : detail.showRewards(rewards, at, { x: 0, y: ABOVE })),
      };
    }));
    way.setSections(targets);
    way.setProgress(figure);
    if (this.isFresh) way.scrollToProgress(rows.find(isWaiting)?.max ?? figure, -this.lead);
    this.isFresh = false;
  }
}
