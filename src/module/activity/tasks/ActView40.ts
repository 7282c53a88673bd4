import { RefClass } from "@/extension/basecore/ClassUtils";
import { doneRounds, tasks } from "@/rules/activity/tasks";
import { EntityDataLoader } from "../../common/entites/EntityDataLoader";
import { ActCommonListView } from "../ActCommonListView";
import { activity } from "../ActivityConfig";

@RefClass
export class ActView40 extends ActCommonListView<typeof tasks> {
  override draw(): void {
    super.draw();
    const [rounds, , held = []] = this.config;
    const [first, second] = held.map(([type, code]) => EntityDataLoader.Ins.getDataLoaderByTypeCode(type, code));
    if (rounds > 1) this.updateRounds(doneRounds(this.config, this.data), rounds);
    else if (second) this.updateItemsShow(first, second);
    else if (first) this.updateItemOneShow(first);
  }
}

activity(tasks)([40], { view: ActView40 });
