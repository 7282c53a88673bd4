import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { bind } from "@/extension/view/ResBase";
import { isClaimable, type Row } from "@/rules/activity";
import { CommonProgressRewardsComp } from "../common/CommonProgressRewardsComp";
import { CommonRewardsDetailComp } from "../common/CommonRewardsDetailComp";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import type { Chest } from "./RewardScrItemComp";

/** Colours of chests, by quality. */
const CHESTS = ["green", "green", "green", "blue", "purple", "orange", "red", "red"];
/** Pixels between a chest and the bubble above it. */
const BUBBLE_DISTANCE = 130;

/** Returns the quality of a chest with a single reward, which rises along the bar. Other chests have that of their second reward. */
const qualityAt = (position: number): number => 2 + Math.round(4 * position);

/**
 * A bar with chests at its targets, which scrolls to what is due. Its prefab `activity/prefabs/strip` must be the last child of its page,
 * so that the bubble is on top.
 */
@RefClass
export class RewardStrip extends bind(BaseComponent, { track: CommonProgressRewardsComp, detail: CommonRewardsDetailComp }) {
  /** Pixels between the bar's visible start and the chest that is due. */
  lead = 70;
  /** Shows each step's first reward instead of a chest. */
  isBare = false;
  /** Marks the last chest with a crown. */
  hasCrown = false;
  /** Makes the next drawing scroll to what is due, as after opening the page. */
  scrollsToDue = true;

  override onEnable(): void {
    this.scrollsToDue = true;
    this.ui.detail.hideRewards();
  }

  /** Passes taps on claimable rows to the page; other taps show a chest's content. `looks` has the pictures of unusual chests. */
  show(
    page: { tap(row: Row): void }, rows: readonly Row[], progress: number,
    looks: readonly (readonly [closed: string, open: string] | undefined)[] = [],
  ): void {
    const { track, detail } = this.ui;
    const targets = rows.map(({ max = 0 }) => max);
    track.setListData(rows.map((row, i): Chest => {
      const { rewards = [], status } = row;
      const { isBare } = this;
      const [firstReward, secondReward] = rewards;
      const mainReward = isBare ? firstReward : secondReward;
      const loader = mainReward && EntityDataLoader.Ins.getDataLoaderByTypeCode(mainReward[0], mainReward[1]);
      const color = loader?.color ?? qualityAt(i / (rows.length - 1 || 1));
      const icon = isBare ? loader?.icon : undefined;
      const [closeImg, openImg] = looks[i] ?? [icon ?? `item/chest_${CHESTS[color]}`, icon ?? `item/opened_${CHESTS[color]}`];
      return {
        num: targets[i]!, status, closeImg, openImg, color, isLastItem: this.hasCrown && i === rows.length - 1, itemData: rewards, isBare,
        onClick: (_chest, at) => (isClaimable(row) ? page.tap(row) : detail.showRewards(rewards, at, { x: 0, y: BUBBLE_DISTANCE })),
      };
    }));
    track.setSections(targets);
    track.setProgress(progress);
    if (this.scrollsToDue) track.scrollToProgress(rows.find(isClaimable)?.max ?? progress, -this.lead);
    this.scrollsToDue = false;
  }
}
