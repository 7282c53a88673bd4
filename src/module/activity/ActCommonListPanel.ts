import type { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import type { AnyRule } from "@/rules/activity";
import { ActivityBasePanel } from "./base/ActivityBasePanel";
import { listPage } from "./base/ActListPage";

/** An activity's list as a panel. */
@RefClass
export class ActCommonListPanel<R extends AnyRule = AnyRule> extends listPage<BasePanel>(ActivityBasePanel<AnyRule>)<R> {
  override skinName = "activity/prefabs/ActListPanel";
}
