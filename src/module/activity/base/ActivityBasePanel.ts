import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import type { AnyRule } from "@/rules/activity";
import { activityPage } from "./ActivityPage";

/** A page that opens as a panel of its own. */
@RefClass
export class ActivityBasePanel<R extends AnyRule> extends activityPage(BasePanel)<R> {}
