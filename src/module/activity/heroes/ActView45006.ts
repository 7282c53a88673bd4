import type { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { bind } from "@/extension/view/ResBase";
import { type GiftRow, uniques } from "@/rules/activity/gifts";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { CommonRewardsDetailComp } from "../../common/CommonRewardsDetailComp";
import { activity } from "../ActivityConfig";
import { HeroOffers, type OfferRow } from "./HeroOffers";

/** Height of the rewards' bubble above its button. */
const BUBBLE_DISTANCE = 140;

/** Heroes. */
@RefClass
export class ActView45006 extends HeroOffers {}

/** Skins, of heroes and of the trainer. */
@RefClass
export class ActView46006 extends bind(HeroOffers, { detail: CommonRewardsDetailComp }) {
  override skinName = "activity/prefabs/views/46006/ActView46006";
  protected override readonly folder = "activity/ui/46006/";

  /** A skin from elsewhere keeps its place and its price. */
  protected override offers(rows: GiftRow[]): OfferRow[] {
    const offers = rows.map((row): OfferRow => {
      const isOwned = row.status === Status.HASBUY;
      const status = isOwned && row.remaining! > 0 ? Status.CANBUY : row.status;
      const showRewards = (button: Node): void => this.ui.detail.showRewards(row.rewards, button.toWorld(), { x: 0, y: BUBBLE_DISTANCE });
      return { ...row, status, isOwned, showRewards };
    });
    return offers.sort((a, b) => a.status - b.status);
  }
}

/** The skins of two heroes. */
@RefClass
export class ActView47006 extends HeroOffers {
  protected override readonly folder = "activity/new_ui/38006/";

  protected override offers(rows: GiftRow[]): GiftRow[] {
    return rows.slice(0, 2);
  }
}

activity(uniques)([45006], { view: ActView45006 });
activity(uniques)([46006], { view: ActView46006 });
activity(uniques)([47006], { view: ActView47006 });
