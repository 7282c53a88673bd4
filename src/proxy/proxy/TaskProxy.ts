import { settleAnswer } from "@/module/common/entites/EntityDataParser";
import { TaskModule } from "@/module/task/TaskModule";
import type { SClientReward_GameDef_S2C } from "../proto/GameDefProto";
import * as TaskProto from "../proto/TaskProto";
import type { DailyTask_Task_S2C, SecondAchievementTask_Task_S2C, Task_Task_S2C, WeekTask_Task_S2C } from "../proto/TaskProto";
import { answer, callBack, proxy } from "../proxy";

interface News {
  type?: number;
  tasks?: Iterable<Task_Task_S2C>;
  info?: SecondAchievementTask_Task_S2C;
  dailyTask?: DailyTask_Task_S2C;
  weekTask?: WeekTask_Task_S2C;
  clientReward?: SClientReward_GameDef_S2C;
}

function take({ type, tasks, info, dailyTask, weekTask }: News): void {
  const { Ins } = TaskModule;
  if (tasks) Ins.updateTasks(type, tasks);
  if (info) Ins.updateAchievement(info);
  if (dailyTask) Ins.dailyTask = dailyTask;
  if (weekTask) Ins.weekTask = weekTask;
}

function takeAndAnswer(reply: News, args: unknown[]): void {
  take(reply);
  answer(reply, args);
}

export class TaskProxy extends proxy("Task", TaskProto, {
  GetTaskInfoRResponse: ({ type, tasks }) => TaskModule.Ins.updateTasks(type, tasks, true),
  TaskPPush: take,
  ReplaceFishTaskRResponse: (reply, args) =>
    settleAnswer(reply, () => {
      if (reply.task) TaskModule.Ins.replaceFishingTask(reply.task);
      callBack(reply, args);
    }),
  GetSecondAchievementTaskRResponse: take,
  SecondAchievementTaskPPush: take,
  GetDailyTaskRResponse: take,
  DailyTaskPPush: take,
  GetWeekTaskRResponse: take,
  WeekTaskPPush: take,
  GetTaskRewardRResponse: takeAndAnswer,
  GetTaskAllRewardRResponse: takeAndAnswer,
  GetSecondAchievementLevelRewardRResponse: takeAndAnswer,
  ReceieveDailyTaskBoxRewardRResponse: takeAndAnswer,
  ReceieveWeekTaskBoxRewardRResponse: takeAndAnswer,
}) {}
