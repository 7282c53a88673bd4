import { expect, test } from "vitest";
import { DailyTaskBoxRewardLO } from "@/config/task";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import type { CommonRewardPreviewView } from "@/module/common/CommonRewardPreviewView";
import { NoticeMgr } from "@/module/notice/NoticeMgr";
import { NoticeType } from "@/module/notice/NoticeType";
import { TaskItem } from "@/module/task/TaskItem";
import { TaskModule, type TaskVO } from "@/module/task/TaskModule";
import type { TaskPopMsgView } from "@/module/task/TaskPopMsgView";
import type { TaskView } from "@/module/task/TaskView";
import { GetTaskAllRewardR_Task_S2C, TaskSubType_Task_Enum as When, TaskType_Task_Enum as Type } from "@/proxy/proto/TaskProto";
import { UIMgr } from "@/core/manager/UIMgr";
import { registerGame } from "@/core/view/running";
import { UILayerType } from "@/extension/view/ViewEnums";
import { countDeed } from "../../server/deeds";
import { hangUp } from "../../server/modes/hangUp";
import { onScreen, until } from "../support/client";
import { answered, closeReward, startGame, trigger, waitAndTap } from "../support/game";
import { openScreen } from "../support/screens";
import { tryTap } from "../support/walk";

const game = startGame("demo", () => TaskModule.Ins.tasksOf(Type.Daily).length > 0, ({ world }) => {
  Object.assign(hangUp(world.demo), { sectionId: 12, record: 11 });
  countDeed({ player: world.demo, world }, When.HangUpChallengeTimes, 10);
});

test("a task whose feature hasn't opened names the stage once the player wants to go there", async () => {
  await openScreen("TaskView", until);
  const drawn = (): TaskItem => UIMgr.Ins.getView("TaskView")!.root.getComponentsInChildren(TaskItem).find(({ data }) => data)!;
  await until(drawn);
  const item = drawn();
  const isOpen = ({ config }: TaskVO): boolean => UnlockMgr.Ins.checkPass(config.jumpModule).allow;
  const draw = (allow: boolean): [string, BTN_COLOR] => {
    const task = TaskModule.Ins.tasksOf(Type.Daily).find((one) => one.config.jumpModule && isOpen(one) === allow)!;
    const taskVo = Object.create(task, { isDone: { value: false }, isTarget: { value: false } }) as TaskVO;
    item.setData({ taskVo, isShowBaseItem: true });
    item.update();
    return [item.ui.go_btn.string, item.ui.go_btn.color];
  };
  for (const isThere of [true, false]) expect(draw(isThere)).toEqual(["前 往", BTN_COLOR.YELLOW]);
  trigger(item.ui.go_btn);
  expect(game.notices.at(-1)).toMatch(/^通关第\d+关/);
});

test("where several rewards wait, one tap takes them all, also those of the other tabs, and what their points open", async () => {
  await openScreen("TaskView", until);
  const types = [Type.Daily, Type.SecondAchievement];
  const isWaiting = ({ isDone, isTarget }: TaskVO): boolean => isDone && !isTarget;
  const waiting = (): number[] => types.map((type) => TaskModule.Ins.tasksOf(type).filter(isWaiting).length);
  expect(waiting()).not.toContain(0);
  await waitAndTap("一键领取");
  await until(() => waiting().every((num) => !num) && !TaskModule.Ins.claimableLevels.length);
  await closeReward();
  await until(() => !tryTap("一键领取"));
  expect(NoticeMgr.Ins.isNoticeShow(NoticeType.Task_Main)).toBe(false);
});

test("a tap on a task takes its reward alone; the box that its points open waits for a tap of its own", async () => {
  await openScreen("TaskView", until);
  const boxes = (state: "isReady" | "isClaimed"): number => TaskModule.Ins.boxesOf(Type.Daily).filter((box) => box[state]).length;
  while (!boxes("isReady")) {
    const before = TaskModule.Ins.dailyTask!.exp!;
    await waitAndTap("领 取");
    await closeReward();
    await until(() => TaskModule.Ins.dailyTask!.exp! > before);
  }
  expect(boxes("isClaimed")).toBe(0);
  await waitAndTap(String(DailyTaskBoxRewardLO.rows[0]!.exp));
  await closeReward();
  await answered();
  expect([boxes("isReady"), boxes("isClaimed")]).toEqual([0, 1]);
});

test("with the day's tasks go the boxes that their points open", async () => {
  await openScreen("TaskView", until);
  await waitAndTap("一键领取");
  const boxes = (): number => TaskModule.Ins.dailyTask?.targeted?.length ?? 0;
  await until(boxes);
  expect(boxes()).toBe(DailyTaskBoxRewardLO.rows.filter(({ exp }) => exp <= TaskModule.Ins.dailyTask!.exp!).length);
  await closeReward();
  // Any other box shows all that is in it.
  const { exp, rewards } = DailyTaskBoxRewardLO.rows.at(-1)!;
  await waitAndTap(String(exp));
  const preview = UIMgr.Ins.getView<CommonRewardPreviewView>("CommonRewardPreviewView")!;
  expect(preview.ui.list.dataProvider).toHaveLength(rewards.length);
});

test("the boxes also come with the day's tasks when the link is lost over them", async () => {
  await openScreen("TaskView", until);
  game.server.world.faults.cut = { after: 0, times: 1, of: GetTaskAllRewardR_Task_S2C };
  await waitAndTap("一键领取");
  await until(() => TaskModule.Ins.dailyTask!.targeted?.length, 30);
});

test("a tap on a task's pop-up leads to its tab, and those behind it wait while a game runs", async () => {
  const { taskPopInfoQueue: queue } = TaskModule.Ins;
  const [task] = TaskModule.Ins.tasksOf(Type.SecondAchievement).filter(({ isDone }) => !isDone) as [TaskVO];
  const { code } = task.config;
  for (let i = 0; i < 2; i++) {
    TaskModule.Ins.updateTasks(Type.SecondAchievement, [{ code, key: 0, isDone: false }] as never);
    // Done, though far from its target: its progress may be a place in a ranking.
    TaskModule.Ins.updateTasks(Type.SecondAchievement, [{ code, key: 1, isDone: true }] as never);
  }
  await onScreen("TaskPopMsgView");
  expect(UIMgr.Ins.getView<TaskPopMsgView>("TaskPopMsgView")!.ui.entry.ui.icon_img.source).toBe("task/new_ui/ui/cjrw_icon_gou");
  const end = registerGame();
  expect(queue).toHaveLength(1);
  await waitAndTap(task.config.desc);
  await until(() => UIMgr.Ins.getView<TaskView>("TaskView")?.ui.lb_title.string === "成 就");
  await until(() => !UIMgr.Ins.isOpen("TaskPopMsgView"));
  expect(queue).toHaveLength(1);
  end();
  await onScreen("TaskPopMsgView");
  expect(queue).toHaveLength(0);
  UIMgr.Ins.open("StoryView", UILayerType.Tooltip, { id: 1 });
  await onScreen("StoryView");
  expect(UIMgr.Ins.isOpen("TaskPopMsgView")).toBe(false);
  UIMgr.Ins.close("StoryView");
  await onScreen("TaskPopMsgView");
});
