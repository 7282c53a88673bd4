import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { RefClass } from "@/extension/basecore/ClassUtils";
import type { exploring } from "@/rules/activity/exploring";
import { EntityDataLoader } from "../../common/entites/EntityDataLoader";
import { ActCommonListPanel } from "../ActCommonListPanel";
import type { ActivityDataItem } from "../ActivityDataComponent";

/** The shop in which the player stands. */
@RefClass
export class ActView348ShopView extends ActCommonListPanel<typeof exploring> {
  override skinName = "activity/prefabs/views/348/ActView348ShopView";

  /** Whoever walks on leaves it. */
  override draw(): void {
    super.draw();
    const [goods] = this.getDataList();
    if (!goods) return this.close();
    const [[type, code] = []] = goods.costs ?? [];
    if (type && code) this.updateItemOneShow(EntityDataLoader.Ins.getDataLoaderByTypeCode(type, code));
  }

  override itemOf(goods: ActivityDataItem): ActivityDataItem {
    const { discount = 0 } = this.data;
    return { ...goods, isSpecial: discount > 0, specialDiscount: ZoneUtils.Ins.getDiscount(100 - discount) };
  }
}
