import { RefClass } from "@/extension/basecore/ClassUtils";
import { tasks } from "@/rules/activity/tasks";
import { ActCommonListView } from "../ActCommonListView";
import { activity } from "../ActivityConfig";
import { showStrip } from "./rounds";

@RefClass
export class ActView40 extends ActCommonListView<typeof tasks> {
  override draw(): void {
    super.draw();
    showStrip(this);
  }
}

activity(tasks)([40], { view: ActView40 });
