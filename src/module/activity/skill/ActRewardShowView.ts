import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import type { snake } from "@/rules/activity/skillGames";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { ActCommonListPanel } from "../ActCommonListPanel";
import type { ActivityDataItem } from "../ActivityDataComponent";

/** Rewards for the steps of a game's best score. */
@RefClass
export class ActRewardShowView extends ActCommonListPanel<typeof snake> {
  static readonly demo = { activityCode: Act.GluttonousSnake };

  override getDataList(): ActivityDataItem[] {
    return this.rows.map(({ id, max, rewards, status }) => {
      const item: ActivityDataItem = { id, rewards, status, title: i18n`${max}分`, isExit: true };
      return status === Status.UNAVAILABLE ? { ...item, btnLabel: i18n("未达成") } : item;
    });
  }
}
