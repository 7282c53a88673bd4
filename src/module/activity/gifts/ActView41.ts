import { RefClass } from "@/extension/basecore/ClassUtils";
import { type GiftRow, gifts } from "@/rules/activity/gifts";
import { ActCommonListPanel } from "../ActCommonListPanel";
import type { ActivityDataItem } from "../ActivityDataComponent";
import { activity } from "../ActivityConfig";
import { isAnyFree, packItem } from "./packs";

@RefClass
export class ActView41 extends ActCommonListPanel<typeof gifts> {
  override itemOf(row: GiftRow): ActivityDataItem | undefined {
    return packItem(row);
  }
}

@RefClass
export class ActView7006 extends ActView41 {}

activity(gifts)([41], { view: ActView41, noticeFunc: isAnyFree });
activity(gifts)([7006, 26006], { view: ActView7006, noticeFunc: isAnyFree });
