import { RefClass } from "@/extension/basecore/ClassUtils";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import type { exploring } from "@/rules/activity/exploring";
import { ActCommonListPanel } from "../ActCommonListPanel";

/** The shop in which the player stands. */
@RefClass
export class ActView348ShopView extends ActCommonListPanel<typeof exploring> {
  static readonly demo = { activityCode: Act.NewMagpie };

  override skinName = "activity/prefabs/views/348/ActView348ShopView";
}
