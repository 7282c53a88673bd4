import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { type GiftRow, gifts } from "@/rules/activity/gifts";
import { RechargeModule } from "../../recharge/RechargeMoudle";
import { ActCommonListView } from "../ActCommonListView";
import type { ActivityDataItem } from "../ActivityDataComponent";
import { activity } from "../ActivityConfig";
import { isAnyFree, packItem } from "./packs";

/** Limits above this are shown modulo it. */
const WRAP = 99;
const priceOf = ({ goods = 0 }: ActivityDataItem): number => Number(RechargeModule.Ins.getGoodInfo(goods)?.price ?? 0);

/** Special packs first, then by status; paid before free, cheapest first. */
const byValue = (a: ActivityDataItem, b: ActivityDataItem): number =>
  Number(b.isSpecial) - Number(a.isSpecial) || a.status - b.status || Number(!!b.goods) - Number(!!a.goods) ||
  priceOf(a) - priceOf(b) || a.id - b.id;

@RefClass
export class ActView6 extends ActCommonListView<typeof gifts> {
  override draw(): void {
    super.draw();
    if (this.config.at(-1)?.resetsDaily) this.showNote(i18n("礼包每日零点刷新重置"));
  }

  override itemOf(row: GiftRow): ActivityDataItem | undefined {
    const { key = 0, max = 0 } = row;
    return packItem(row, max > WRAP ? { key: key % WRAP, max: ((max - 1) % WRAP) + 1 } : {});
  }

  override getDataList(): ActivityDataItem[] {
    return super.getDataList().sort(byValue);
  }
}

/** Shows limits unchanged. */
@RefClass
export class ActView130 extends ActView6 {
  override itemOf(row: GiftRow): ActivityDataItem | undefined {
    return packItem(row);
  }
}

activity(gifts)([85, 86, 130], { view: ActView130, noticeFunc: isAnyFree });
activity(gifts)([6, 8006, 9006], { view: ActView6, noticeFunc: isAnyFree });
