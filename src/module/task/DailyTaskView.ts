import { RefClass } from "@/extension/basecore/ClassUtils";
import { TaskType_Task_Enum as Type } from "@/proxy/proto/TaskProto";
import { ActivityTaskPage } from "./ActivityTaskPage";
import { TaskModule, TaskModuleEventType } from "./TaskModule";

@RefClass
export class DailyTaskView extends ActivityTaskPage {
  protected readonly type = Type.Daily;
  protected readonly caption = "日活跃";
  protected readonly updateEvent = TaskModuleEventType.DailyTaskInfoUpdate;

  protected get points(): number {
    return TaskModule.Ins.dailyTask?.exp ?? 0;
  }
}

@RefClass
export class WeeklyTaskView extends ActivityTaskPage {
  protected readonly type = Type.Week;
  protected readonly caption = "周活跃";
  protected readonly updateEvent = TaskModuleEventType.WeekTaskInfoUpdate;

  protected get points(): number {
    return TaskModule.Ins.weekTask?.exp ?? 0;
  }
}
