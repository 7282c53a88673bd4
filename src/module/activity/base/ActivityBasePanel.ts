import { BasePanel } from "@/core/view/BasePanel";
import type { AnyRule } from "@/rules/activity";
import { activityPage } from "./ActivityPage";

/** A page that opens as a panel of its own. */
export abstract class ActivityBasePanel<R extends AnyRule> extends activityPage(BasePanel)<R> {}
