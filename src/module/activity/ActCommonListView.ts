import type { BaseView } from "@/core/view/BaseView";
import { RefClass } from "@/extension/basecore/ClassUtils";
import type { AnyRule } from "@/rules/activity";
import { ActivityBaseView } from "./base/ActivityBaseView";
import { listPage } from "./base/ActListPage";

/** An activity's list in the window of an entrance. Usable as it is when the rows show everything. */
@RefClass
export class ActCommonListView<R extends AnyRule = AnyRule> extends listPage<BaseView>(ActivityBaseView<AnyRule>)<R> {
  override skinName = "activity/prefabs/ActListSubView";
}
