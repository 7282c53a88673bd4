import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { Widget } from "@/engine/components/Widget";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { bind } from "@/extension/view/ResBase";
import type { TaskType_Task_Enum as Type } from "@/proxy/proto/TaskProto";
import type { TaskItemData } from "./TaskItem";
import { TaskModule, TaskModuleEventType } from "./TaskModule";

/** Height of the area for the button. */
const BUTTON_AREA = 92;

/** The tasks of a type. If several tasks of any type have a reward to claim, one button claims all. */
@RefClass
export class TaskList extends bind(BaseComponent<Type>, { list_root: ScrollerListComponent, btn_all: CommonButtonComponent }) {
  /** Shows the first reward as an icon instead of a text. */
  hasIcons = true;

  override onEnable(): void {
    this.listen(TaskModule.Ins, TaskModuleEventType.TaskUpdate, this.show);
    this.onPress(this.ui.btn_all, () => TaskModule.Ins.claimAll());
  }

  override setData(type: Type): void {
    super.setData(type);
    this.show();
  }

  private show(): void {
    const { list_root, btn_all } = this.ui;
    const tasks = TaskModule.Ins.tasksOf(this.data);
    btn_all.node.active = TaskModule.Ins.claimableCount > 1;
    list_root.getComponent(Widget)!.bottom = btn_all.node.active ? BUTTON_AREA : 0;
    list_root.replaceAll(tasks.map((taskVo): TaskItemData => ({ taskVo, isShowBaseItem: this.hasIcons })));
  }
}
