import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { claimStatus } from "@/rules/activity";
import type { snowman } from "@/rules/activity/snowman";
import type { ActivityDataItem } from "../ActivityDataComponent";
import { ActCommonListPanel } from "../ActCommonListPanel";

/** Rewards for the tallest snowman. */
@RefClass
export class ActView249Standard extends ActCommonListPanel<typeof snowman> {
  static readonly demo = { activityCode: Act.BeachDiaoBao };

  override itemOf(row: ActivityDataItem): ActivityDataItem {
    return { ...row, title: i18n`堆出${row.max ?? 0}级雪人` };
  }
}

/** Rewards for the field's levels. */
@RefClass
export class ActView249Level extends ActCommonListPanel<typeof snowman> {
  static readonly demo = ActView249Standard.demo;

  override getDataList(): ActivityDataItem[] {
    const { placeLevel } = this.data;
    return this.config.levels.map(({ level, rewards, target }) => ({
      id: level, rewards, title: i18n`雪场Lv.${level}：堆出${target}级雪人`, status: claimStatus(false, placeLevel > level),
    }));
  }
}
