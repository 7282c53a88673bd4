import { RefClass } from "@/extension/basecore/ClassUtils";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { hasClaimable } from "@/rules/activity";
import { pass } from "@/rules/activity/pass";
import { activity } from "../ActivityConfig";
import { ActView123 } from "../pass/ActVIew123";
import { hasPass, passEntry, showLevelUp } from "../pass/passEntry";
import { PassOffer } from "../pass/PassOffer";
import { welcomeTime } from "./ActView429";

/** The pass of a returning player. */
@RefClass
export class ActView431 extends ActView123 {
  override skinName = "activity/prefabs/views/ActView123";
}

@RefClass
export class ActView431RewardView extends PassOffer {
  static readonly demo = { activityCode: 431 };
}

activity(pass)([Act.RegressionWarOrder], {
  ...passEntry(ActView431, ActView431RewardView),
  ...welcomeTime,
  isOpen: (context) => hasPass(context) && (context.data.endTime ?? 0) > context.now,
  noticeFunc: hasClaimable,
  onDataUpdate: showLevelUp,
});
