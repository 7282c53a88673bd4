import { expect, test } from "vitest";
import { TaskType_Task_Enum as Type } from "@/proxy/proto/TaskProto";
import { TaskProxy } from "@/proxy/proxy/TaskProxy";
import { TestProxy } from "@/proxy/proxy/TestProxy";
import { UIMgr } from "@/core/manager/UIMgr";
import { NoticeMgr } from "@/module/notice/NoticeMgr";
import { NoticeType } from "@/module/notice/NoticeType";
import { SecondAchievementInfoVO } from "@/module/task/SecondAchievementInfoVO";
import { TaskModule, type TaskVO } from "@/module/task/TaskModule";
import { until } from "../support/client";
import { startGame } from "../support/game";

const LOGIN = 1001;

const game = startGame("demo", () => TaskModule.Ins.taskAllInfo.getValue(Type.Daily)?.length);

interface Track {
  points: number;
  boxes: number[];
}
const today = (): Track => (game.demo.records.Task as Record<number, Track>)[Type.Daily]!;
const login = (): TaskVO => TaskModule.Ins.taskAllInfo.getValue(Type.Daily)!.getValue(LOGIN)!;

test("a finished task pays once, its points open a box, and the next day begins anew", async () => {
  expect([login().isDone, NoticeMgr.Ins.isNoticeShow(NoticeType.Task_Main)]).toEqual([true, true]);
  TaskProxy.Ins.GetTaskRewardRequest({ type: Type.Daily, code: LOGIN });
  await until(() => login().isTarget && TaskModule.Ins.dailyTask?.exp === 10);
  UIMgr.Ins.close("CommonRewardView", true);
  today().points = 25;
  TaskProxy.Ins.ReceieveDailyTaskBoxRewardRequest({ id: 2 });
  TaskProxy.Ins.ReceieveDailyTaskBoxRewardRequest({ id: 1 });
  await until(() => TaskModule.Ins.dailyTask?.targeted?.length);
  expect(today().boxes).toEqual([1]);
  TestProxy.Ins.MakeTestOperRequest({ cmd: "serverCrossDay" });
  // Who plays on past midnight has come on the new day, too.
  await until(() => login().isDone && !login().isTarget && !TaskModule.Ins.dailyTask?.exp);
});

test("the first achievement level needs no claim; the lowest other one comes next", () => {
  TaskModule.Ins.secAchInfo = new SecondAchievementInfoVO({ level: 4, levelTargeted: [3, 2] as never });
  expect(TaskModule.Ins.secAchInfo.levelTargeted.getArray()).toEqual([1, 2, 3]);
  expect(TaskModule.Ins.getReceiveLevel).toBe(4);
});
