import { TICK } from "@/component/ui/item/SelectFilterItemDataComponent";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { giftChain, type GiftChainRow } from "@/rules/activity/giftChain";
import { toReward } from "@/rules/costs";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { ActCommonListView } from "../ActCommonListView";
import type { ActivityDataItem } from "../ActivityDataComponent";
import { activity } from "../ActivityConfig";

@RefClass
export class ActView416 extends ActCommonListView<typeof giftChain> {
  override skinName = "activity/prefabs/views/ActView416";

  override draw(): void {
    super.draw();
    const { tips } = this.config;
    if (tips) this.showNote(this.getLang(tips));
    const { rows, hasNewData } = this;
    const nextIndex = rows.findIndex(({ status }) => status === Status.CANBUY);
    const shownIndex = nextIndex < 0 ? rows.findLastIndex(({ status }) => status === Status.HASBUY) : nextIndex;
    if (hasNewData && shownIndex >= 0) this.ui.list.scrollToIndex(shownIndex, 0.5);
  }

  override itemOf({ level, ...row }: GiftChainRow): ActivityDataItem {
    const isLocked = row.status === Status.UNAVAILABLE_BUY;
    const isBought = row.status === Status.HASBUY;
    const lockedText = isLocked ? i18n`请先购买Lv.${level - 1}礼包` : "";
    return {
      ...row, title: i18n`Lv.${level}`, progressPrefix: isBought ? i18n("已购买") : lockedText,
      isSpecial: false, status: isLocked ? Status.NEXT_REWARD : row.status, isMuted: isLocked || undefined,
      marked: row.rewards?.map((reward) => ({ vo: toReward(reward), choseSource: TICK, chosen: isBought, setBlack: isBought })),
    };
  }

  /** The purchase is sent with the rewards of the whole chain. */
  override onBtnTap(row: ActivityDataItem): void {
    this.tap({ ...row, rewards: this.rows.flatMap(({ rewards = [] }) => rewards) });
  }

  /** Sorted by level, not by status. */
  override getDataList(): ActivityDataItem[] {
    const ids = this.rows.map(({ id }) => id);
    return super.getDataList().sort((a, b) => ids.indexOf(a.id) - ids.indexOf(b.id));
  }
}

activity(giftChain)([Act.ProgressiveGift], { view: ActView416 });
