import { RefClass } from "@/extension/basecore/ClassUtils";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import type { RowOf } from "@/rules/activity";
import { currentOfChains, tasks } from "@/rules/activity/tasks";
import { ActCommonListView } from "../ActCommonListView";
import { activity } from "../ActivityConfig";
import type { ActivityDataItem } from "../ActivityDataComponent";

/** Chains of tasks, of which only the current task shows. */
@RefClass
export class ActView24 extends ActCommonListView<typeof tasks> {
  override itemOf(row: RowOf<typeof tasks>): ActivityDataItem | undefined {
    const { tasks } = this.config;
    if (!currentOfChains(this.rows, tasks.map(({ when }) => when)).some(({ id }) => id === row.id)) return undefined;
    // A chain's last task still shows its progress after it's claimed.
    const { target: max } = tasks.find(({ code }) => code === row.id)!;
    return { key: max, max, ...row };
  }
}

activity(tasks)([Act.OfferTask, Act.NewMonthCommonTask, Act.CollectHero], { view: ActView24 });
activity(tasks)([Act.LevelReward], { view: ActCommonListView });
