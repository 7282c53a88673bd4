import { RefClass } from "@/extension/basecore/ClassUtils";
import type { exploring } from "@/rules/activity/exploring";
import { ActCommonListPanel } from "../ActCommonListPanel";

/** The shop in which the player stands. */
@RefClass
export class ActView348ShopView extends ActCommonListPanel<typeof exploring> {
  override skinName = "activity/prefabs/views/348/ActView348ShopView";
}
