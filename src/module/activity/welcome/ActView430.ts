import { RefClass } from "@/extension/basecore/ClassUtils";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { isClaimable, type Row } from "@/rules/activity";
import { gifts } from "@/rules/activity/gifts";
import { tasks } from "@/rules/activity/tasks";
import { activity } from "../ActivityConfig";
import { type ActivityDataItem, silentUntilDone } from "../ActivityDataComponent";
import { ActView6 } from "../gifts/ActView6";
import { isOffered, lookOf } from "../gifts/packs";
import { ActView10, showFinishedTasks } from "../tasks/ActView10";
import { welcomeTime } from "./ActView429";

@RefClass
export class ActView430 extends ActView10 {
  override itemOf(row: Row): ActivityDataItem {
    return silentUntilDone(row);
  }
}

@RefClass
export class ActView432 extends ActView6 {}

activity(tasks)([Act.RegressionTask], { ...welcomeTime, view: ActView430, onDataUpdate: showFinishedTasks });
activity(gifts)([Act.RegressionGift], {
  ...welcomeTime,
  view: ActView432,
  // Packs with a kind cost an advertisement, or are highlighted.
  noticeFunc: ({ rows }) => rows.some((row) => isClaimable(row) && !lookOf(row).kind && isOffered(row)),
});
