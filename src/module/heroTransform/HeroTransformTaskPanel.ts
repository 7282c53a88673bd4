import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { HeroTransformLO } from "@/config/hero";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { bind } from "@/extension/view/ResBase";
import { TaskType_Task_Enum as Type } from "@/proxy/proto/TaskProto";
import type { TaskItemData } from "../task/TaskItem";
import { TaskModule, TaskModuleEventType, type TaskVO } from "../task/TaskModule";

/** Daily and weekly tasks that reward materials for transformations. */
export function transformTasks(): TaskVO[] {
  const codes = new Set(HeroTransformLO.rows.flatMap(({ task }) => task ?? []));
  return TaskModule.Ins.tasksOf(Type.Daily, Type.Week).filter(({ config }) => codes.has(config.code));
}

@RefClass
export class HeroTransformTaskPanel extends bind(BasePanel, { list: ScrollerListComponent }) {
  override skinName = "heroTransform/prefabs/heroTransformTaskPanel";

  override addEvents(): void {
    this.listen(TaskModule.Ins, TaskModuleEventType.TaskUpdate, () => this.updateView());
  }

  override updateView(): void {
    this.ui.list.replaceAll(transformTasks().map((taskVo): TaskItemData => ({ taskVo, isShowBaseItem: true })));
  }
}
