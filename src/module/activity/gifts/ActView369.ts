import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { hasClaimable, isClaimable } from "@/rules/activity";
import { type NewGiftRow, newGifts } from "@/rules/activity/newGifts";
import { ActCommonListView } from "../ActCommonListView";
import type { ActivityDataItem } from "../ActivityDataComponent";
import { activity } from "../ActivityConfig";
import { priceOnly } from "../rowButton";

@RefClass
export class ActView369 extends ActCommonListView<typeof newGifts> {
  override readonly buysOne = true;

  override draw(): void {
    super.draw();
    this.showNote(i18n("礼包每日零点刷新重置"));
  }

  override itemOf(row: NewGiftRow): ActivityDataItem {
    const item = isClaimable(row) ? { ...row, btnLabel: i18n("领取") } : priceOnly(row);
    return { ...item, isSpecial: !!row.discount, specialDiscount: row.discount };
  }

  /** Free packs are bought, too, instead of claimed. */
  override onBtnTap(row: ActivityDataItem): void {
    if (isClaimable(row)) this.buy(row);
    else super.onBtnTap(row);
  }
}

activity(newGifts)([369], { view: ActView369, noticeFunc: hasClaimable });
