import { PopMgr } from "@/core/popMessage/PopMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import type { Row } from "@/rules/activity";
import { exchange } from "@/rules/activity/exchange";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { EntityDataLoader } from "../../common/entites/EntityDataLoader";
import { ActCommonListView } from "../ActCommonListView";
import type { ActivityDataItem } from "../ActivityDataComponent";
import { activity } from "../ActivityConfig";
import { paymentItems } from "./paymentItems";

/** Exchanges several items for another one. Rows that the player can't afford are grey. */
@RefClass
export class ActView89 extends ActCommonListView<typeof exchange> {
  override itemOf(row: Row): ActivityDataItem {
    const isShort = row.status === Status.CANBUY && !EntityDataLoader.Ins.checkEnough(row.costs ?? []);
    return { ...row, showsCosts: true, isExit: true, isMuted: isShort || undefined, status: isShort ? Status.UNAVAILABLE_BUY : row.status };
  }

  override onBtnTap(row: ActivityDataItem): void {
    if (row.status === Status.UNAVAILABLE_BUY) PopMgr.Ins.show(i18n("道具不足"));
    else if (row.status === Status.HASBUY) PopMgr.Ins.show(i18n("已换取"));
    else this.tap(row);
  }
}

activity(exchange)([89], { view: ActView89 });
activity(exchange)([88], { view: ActCommonListView, bar: paymentItems });
