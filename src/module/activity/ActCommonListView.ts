import type { BaseView } from "@/core/view/BaseView";
import { RefClass } from "@/extension/basecore/ClassUtils";
import type { AnyRule } from "@/rules/activity";
import { ActivityBaseView } from "./base/ActivityBaseView";
import { listPage } from "./base/ActListPage";

/** A list in the window of an entrance. An activity whose rows say it all needs no class of its own. */
@RefClass
export class ActCommonListView<R extends AnyRule = AnyRule> extends listPage<BaseView>(ActivityBaseView<AnyRule>)<R> {
  override skinName = "activity/prefabs/ActListSubView";
}
