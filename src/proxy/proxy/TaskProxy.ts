import { TaskModule } from "@/module/task/TaskModule";
import * as TaskProto from "../proto/TaskProto";
import type { DailyTask_Task_S2C, SecondAchievementTask_Task_S2C, Task_Task_S2C, WeekTask_Task_S2C } from "../proto/TaskProto";
import { proxy } from "../proxy";

interface TaskReply {
  type?: number;
  tasks?: Iterable<Task_Task_S2C>;
  info?: SecondAchievementTask_Task_S2C;
  dailyTask?: DailyTask_Task_S2C;
  weekTask?: WeekTask_Task_S2C;
}

function update({ type, tasks, info, dailyTask, weekTask }: TaskReply): void {
  if (tasks) TaskModule.Ins.updateTasks(type, tasks);
  if (info) TaskModule.Ins.updateAchievement(info);
  if (dailyTask) TaskModule.Ins.dailyTask = dailyTask;
  if (weekTask) TaskModule.Ins.weekTask = weekTask;
}

export class TaskProxy extends proxy("Task", TaskProto, {
  GetTaskInfoRResponse: ({ type, tasks }) => TaskModule.Ins.updateTasks(type, tasks, { isAll: true }),
  TaskPPush: update,
  ReplaceFishTaskRResponse: ({ task }) => task && TaskModule.Ins.replaceFishingTask(task),
  GetSecondAchievementTaskRResponse: update,
  SecondAchievementTaskPPush: update,
  /** Without a record nothing has been done today, or this week. */
  GetDailyTaskRResponse: ({ dailyTask = {} }) => update({ dailyTask }),
  DailyTaskPPush: update,
  GetWeekTaskRResponse: ({ weekTask = {} }) => update({ weekTask }),
  WeekTaskPPush: update,
  GetTaskRewardRResponse: update,
  GetTaskAllRewardRResponse: update,
  GetSecondAchievementLevelRewardRResponse: update,
  ReceieveDailyTaskBoxRewardRResponse: update,
  ReceieveWeekTaskBoxRewardRResponse: update,
}) {}
