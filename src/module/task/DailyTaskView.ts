import { DailyTaskBoxRewardLO, WeekTaskBoxRewardLO } from "@/config/task";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { TaskType_Task_Enum as Type } from "@/proxy/proto/TaskProto";
import { TaskProxy } from "@/proxy/proxy/TaskProxy";
import { ActivityTaskPage } from "./ActivityTaskPage";
import { TaskModule, TaskModuleEventType } from "./TaskModule";

@RefClass
export class DailyTaskView extends ActivityTaskPage {
  protected readonly type = Type.Daily;
  protected readonly caption = "日活跃";
  protected readonly changed = TaskModuleEventType.DailyTaskInfoUpdate;

  protected get boxes(): DailyTaskBoxRewardLO[] {
    return DailyTaskBoxRewardLO.rows;
  }

  protected get info() {
    return TaskModule.Ins.dailyTask;
  }

  protected open(id: number): void {
    TaskProxy.Ins.ReceieveDailyTaskBoxRewardRequest({ id });
  }
}

@RefClass
export class WeeklyTaskView extends ActivityTaskPage {
  protected readonly type = Type.Week;
  protected readonly caption = "周活跃";
  protected readonly changed = TaskModuleEventType.WeekTaskInfoUpdate;

  protected get boxes(): WeekTaskBoxRewardLO[] {
    return WeekTaskBoxRewardLO.rows;
  }

  protected get info() {
    return TaskModule.Ins.weekTask;
  }

  protected open(id: number): void {
    TaskProxy.Ins.ReceieveWeekTaskBoxRewardRequest({ id });
  }
}
