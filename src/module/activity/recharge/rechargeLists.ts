import { JumpMgr } from "@/core/manager/JumpMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { Row } from "@/rules/activity";
import { rechargeDays } from "@/rules/activity/rechargeDays";
import { rechargeLadder } from "@/rules/activity/rechargeLadder";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { ActCommonListView } from "../ActCommonListView";
import { activity } from "../ActivityConfig";
import type { ActivityDataItem } from "../ActivityDataComponent";

/** Rewards for the total amount spent. */
@RefClass
export class ActView52 extends ActCommonListView<typeof rechargeLadder> {
  override itemOf(row: Row): ActivityDataItem {
    const title = row.max ? i18n`累计充值 ${ZoneUtils.Ins.getPriceText(row.max)}可领取` : i18n("免费领取");
    return { ...row, title };
  }

  override onBtnTap(row: ActivityDataItem): void {
    if (row.status === Status.GO_RECHARGE) JumpMgr.Ins.jumpTo(Feature.Recharge);
    else super.onBtnTap(row);
  }
}

/** Rewards for a number of days with a recharge. */
@RefClass
export class ActView7 extends ActCommonListView<typeof rechargeDays> {
  override draw(): void {
    super.draw();
    const { help } = this.config;
    this.showNote(typeof help === "string" && help ? this.getLang(help) : i18n("玩法说明：单日累充任意金额，根据累充天数领取豪华大礼包"));
  }

  override itemOf(row: Row): ActivityDataItem {
    return { ...row, title: i18n`累计充值${row.max!}天` };
  }

  override onBtnTap(row: ActivityDataItem): void {
    if (row.status === Status.UNAVAILABLE) PopMgr.Ins.show(i18n("未完成"));
    else super.onBtnTap(row);
  }
}

activity(rechargeLadder)([Act.OpenServerRecharge], { view: ActView52 });
activity(rechargeDays)([Act.RechargeTargetDay], { view: ActView7 });
