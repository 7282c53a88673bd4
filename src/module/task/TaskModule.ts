import { DailyTaskBoxRewardLO, SecondAchievementLevelLO, SecondAchievementTaskLO, TaskLO, WeekTaskBoxRewardLO } from "@/config/task";
import { BaseModule } from "@/core/manager/BaseModule";
import { JumpMgr } from "@/core/manager/JumpMgr";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { afterGame } from "@/core/view/running";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { List } from "@/extension/basecore/List";
import { port } from "@/extension/basecore/port";
import { ins } from "@/extension/basecore/state";
import type { Carries } from "@/extension/eventListener/Listener";
import { i18n } from "@/extension/language/i18n";
import { UILayerType } from "@/extension/view/ViewEnums";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import {
  type DailyTask_Task_S2C, type SecondAchievementTask_Task_S2C, type Task_Task_S2C, TaskType_Task_Enum as Type, type WeekTask_Task_S2C,
} from "@/proxy/proto/TaskProto";
import { TaskProxy } from "@/proxy/proxy/TaskProxy";
import { isCelebrating } from "../common/effects/CommonEffectUtils";
import { requestOnce, whenOutcomeKnown } from "../common/once";
import { openScreen, type ScreenName } from "../common/openScreen";
import { HangUpModule, HangUpModuleEventType } from "../hangup/HangUpModule";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { SecondAchievementInfoVO } from "./SecondAchievementInfoVO";

export enum TaskModuleEventType {
  UpdateAchievementInfo,
  FishingDailyTaskInfoUpdate,
  /** Points for activity, or the boxes opened for them. */
  DailyTaskInfoUpdate,
  WeekTaskInfoUpdate,
  /** The tasks of a type. */
  TaskUpdate,
}

type InfoUpdate = TaskModuleEventType.DailyTaskInfoUpdate | TaskModuleEventType.WeekTaskInfoUpdate;

/** A task as shown on screens. */
export interface TaskVO {
  readonly config: TaskLO | SecondAchievementTaskLO;
  readonly key: number;
  readonly target: number;
  readonly isDone: boolean;
  /** The reward has been taken. */
  readonly isTarget: boolean;
  /** Index among the day's orders for fish. */
  readonly index: number;
}

/** A notice about a task's progress. */
export interface TaskAchievePopInfoVo {
  titleStr: string;
  descStr: string;
  curValue: number;
  maxValue: number;
  /** Opens the task, if it isn't in the list of all tasks. */
  open?: () => void;
}

const DOTS: Readonly<Record<number, number>> = {
  [Type.Daily]: NoticeType.Task_Daily,
  [Type.Week]: NoticeType.Task_Weekly,
  [Type.SecondAchievement]: NoticeType.Task_SecondAchievemen,
};

/** Boxes opened with points, and the requests for them. */
const BOXES = {
  [Type.Daily]: { table: DailyTaskBoxRewardLO, claim: (id: number) => TaskProxy.Ins.ReceieveDailyTaskBoxRewardRequest({ id }) },
  [Type.Week]: { table: WeekTaskBoxRewardLO, claim: (id: number) => TaskProxy.Ins.ReceieveWeekTaskBoxRewardRequest({ id }) },
};
export type BoxType = keyof typeof BOXES;

/** Types of tasks whose rewards are claimed together. */
const CLAIMED_TOGETHER = [Type.Daily, Type.Week, Type.SecondAchievement];

const FISHING_SCREENS: Readonly<Record<number, ScreenName>> = {
  [Type.FisherBreakthrough]: "FishingLevelView", [Type.FishingDaily]: "FishingDailyTaskView",
};

function openTask(type: Type): void {
  const fishingScreen = FISHING_SCREENS[type];
  if (fishingScreen) openScreen(fishingScreen);
  // The tabs are in the order of the types.
  else openScreen("TaskView", { tab: type - Type.Daily });
}

/** Delays a notice until the end of the current cast, whose result it would give away. */
export const afterCast = port((tell: () => void): void => tell());

/** Daily and weekly tasks, and achievements. */
@MVCRegister
export class TaskModule extends BaseModule {
  /** Boxes for activity points per day or week. */
  static readonly BOX_NUM = 5;

  static get Ins(): TaskModule {
    return ins(TaskModule);
  }

  declare readonly events: Carries<TaskModuleEventType, { [TaskModuleEventType.TaskUpdate]: [type: number] }>;

  override readonly moduleId = Feature.Task;
  override readonly isDaily = true;
  /** By type and code. */
  readonly taskAllInfo = new Dictionary<number, Dictionary<number, TaskVO>>();
  readonly taskPopInfoQueue = new List<TaskAchievePopInfoVo>();
  secAchInfo: SecondAchievementInfoVO | undefined;
  private readonly infos: Partial<Record<BoxType, DailyTask_Task_S2C>> = {};

  override onEnterGame(): void {
    JumpMgr.Ins.addModuleJumpConfig(Feature.Task, () => openScreen("TaskView"));
    NoticeMgr.Ins.setChildType(NoticeType.Task_Main, CLAIMED_TOGETHER.map((type) => DOTS[type]!));
    const registerDot = (type: Type, hasOtherReward: () => boolean): void =>
      NoticeMgr.Ins.registerCB(DOTS[type]!, () => !!this.claimableTasks(type).length || hasOtherReward(), this, Feature.Task);
    for (const type of [Type.Daily, Type.Week] as const) {
      registerDot(type, () => this.boxesOf(type).some(({ isReady }) => isReady));
    }
    registerDot(Type.SecondAchievement, () => this.checkAchievementLevelRp());
    HangUpModule.Ins.addListener(HangUpModuleEventType.ChallengeInfoUpdate, this.onStage, this);
  }

  override askData(): void {
    this._requestServerInfo();
  }

  _requestServerInfo(): void {
    for (const type of [Type.Daily, Type.SecondAchievement, Type.Week]) this.fetch(type);
    this.GetSecondAchievementTask();
    TaskProxy.Ins.GetDailyTaskRequest({ type: Type.Daily });
    TaskProxy.Ins.GetWeekTaskRequest({ type: Type.Week });
  }

  fetch(type: Type): void {
    TaskProxy.Ins.GetTaskInfoRequest({ type });
  }

  GetSecondAchievementTask(): void {
    TaskProxy.Ins.GetSecondAchievementTaskRequest();
  }

  /** Updates tasks of a type: all of them, or those that have changed. */
  updateTasks(type = 0, tasks: Iterable<Task_Task_S2C> = [], { isAll = false } = {}): void {
    const previousTasks = this.taskAllInfo.getValue(type);
    const storedTasks = (!isAll && previousTasks) || new Dictionary<number, TaskVO>();
    this.taskAllInfo.add(type, storedTasks);
    for (const { code = 0, key = 0, isDone = false, isTarget = false, index = 0 } of tasks) {
      const config = type === Type.SecondAchievement ? SecondAchievementTaskLO.get(code) : TaskLO.get(code);
      if (!config) continue;
      const wasUnfinished = previousTasks?.getValue(code)?.isDone === false;
      const task: TaskVO = { config, key, target: Number(config.target), isDone, isTarget, index };
      storedTasks.add(code, task);
      if (isDone && wasUnfinished) this.announceDone(type, task);
    }
    this.dispatchEvent(TaskModuleEventType.TaskUpdate, type);
    if (type === Type.FishingDaily) this.dispatchEvent(TaskModuleEventType.FishingDailyTaskInfoUpdate);
    NoticeMgr.Ins.updateNotice(DOTS[type] ?? 0);
  }

  /** Orders for fish, and the other daily tasks of fishing. */
  get getFishingDailyTask(): Dictionary<number, TaskVO> {
    return this.taskAllInfo.getValue(Type.FishingDaily) ?? new Dictionary();
  }

  /** Replaces an order for fish by another one. */
  replaceFishingTask(task: Task_Task_S2C): void {
    const { getFishingDailyTask: orders } = this;
    for (const { index, config } of [...orders.getValues()]) {
      if (index === task.index) orders.remove(config.code);
    }
    this.updateTasks(Type.FishingDaily, [task]);
  }

  /** Claimable tasks first, then unfinished ones, then claimed ones. */
  tasksOf(...types: Type[]): TaskVO[] {
    const rank = ({ isDone, isTarget }: TaskVO): number => {
      if (isTarget) return 2;
      return isDone ? 0 : 1;
    };
    const tasks = types.flatMap((type) => [...(this.taskAllInfo.getValue(type)?.getValues() ?? [])]);
    return tasks.sort((a, b) => rank(a) - rank(b) || a.config.code - b.config.code);
  }

  get dailyTask(): DailyTask_Task_S2C | undefined {
    return this.infos[Type.Daily];
  }

  set dailyTask(info: DailyTask_Task_S2C | undefined) {
    this.setInfo(Type.Daily, TaskModuleEventType.DailyTaskInfoUpdate, info);
  }

  get weekTask(): WeekTask_Task_S2C | undefined {
    return this.infos[Type.Week];
  }

  set weekTask(info: WeekTask_Task_S2C | undefined) {
    this.setInfo(Type.Week, TaskModuleEventType.WeekTaskInfoUpdate, info);
  }

  private setInfo(type: BoxType, event: InfoUpdate, info: DailyTask_Task_S2C | undefined): void {
    this.infos[type] = info;
    this.dispatchEvent(event);
    NoticeMgr.Ins.updateNotice(DOTS[type]!);
  }

  /** The boxes of a day or a week. */
  boxesOf(type: BoxType): { config: DailyTaskBoxRewardLO; isReady: boolean; isClaimed: boolean }[] {
    const { exp = 0, targeted } = this.infos[type] ?? {};
    return BOXES[type].table.rows.map((config) => {
      const isClaimed = !!targeted?.contains(config.id);
      return { config, isClaimed, isReady: exp >= config.exp && !isClaimed };
    });
  }

  claimBox(type: BoxType, id: number): void {
    requestOnce(`task box ${type} ${id}`, () => BOXES[type].claim(id));
  }

  claimLevel(level: number): void {
    requestOnce(`achievement level ${level}`, () => TaskProxy.Ins.GetSecondAchievementLevelRewardRequest({ level }));
  }

  /** Number of tasks with a reward to claim. */
  get claimableCount(): number {
    return this.claimableTasks(...CLAIMED_TOGETHER).length;
  }

  /** Claims the rewards of all tasks, then the boxes and levels that their points have opened. */
  claimAll(): void {
    const proxy = TaskProxy.Ins;
    for (const type of CLAIMED_TOGETHER) {
      if (this.claimableTasks(type).length) proxy.GetTaskAllRewardRequest({ type });
    }
    whenOutcomeKnown(proxy.GetDailyTaskRequest({ type: Type.Daily }), () => this.claimBoxes(Type.Daily));
    whenOutcomeKnown(proxy.GetWeekTaskRequest({ type: Type.Week }), () => this.claimBoxes(Type.Week));
    whenOutcomeKnown(proxy.GetSecondAchievementTaskRequest(), () => {
      for (const level of this.claimableLevels) this.claimLevel(level);
    });
  }

  private claimBoxes(type: BoxType): void {
    for (const { config, isReady } of this.boxesOf(type)) {
      if (isReady) this.claimBox(type, config.id);
    }
  }

  updateAchievement(record: SecondAchievementTask_Task_S2C): void {
    this.secAchInfo ??= new SecondAchievementInfoVO();
    this.secAchInfo.update(record);
  }

  /** Reached achievement levels with a reward to claim. */
  get claimableLevels(): number[] {
    const { level: reachedLevel = 1, levelTargeted } = this.secAchInfo ?? {};
    const levels = SecondAchievementLevelLO.rows.map(({ level }) => level);
    return levels.filter((level) => level > 1 && level <= reachedLevel && !levelTargeted?.contains(level));
  }

  /** The lowest of these levels; 0 for none. */
  get getReceiveLevel(): number {
    return this.claimableLevels[0] ?? 0;
  }

  checkAchievementLevelRp(): boolean {
    return this.getReceiveLevel !== 0;
  }

  private claimableTasks(...types: Type[]): TaskVO[] {
    return this.tasksOf(...types).filter(({ isDone, isTarget }) => isDone && !isTarget);
  }

  private onStage(): void {
    if (this.taskAllInfo.length) this.fetch(Type.SecondAchievement);
  }

  private announceDone(type: Type, { config: { desc }, target }: TaskVO): void {
    if (!desc) return;
    const tell = (): void => this.announce({
      // Not the task's own progress, which may be a place in a ranking.
      titleStr: i18n("任务完成"), descStr: desc, curValue: target, maxValue: target, open: () => openTask(type),
    });
    if (FISHING_SCREENS[type]) afterCast(tell);
    else tell();
  }

  /** Shows a notice. During a game or celebration it waits for the end. */
  announce(info: TaskAchievePopInfoVo): void {
    this.taskPopInfoQueue.add(info);
    this.showNoticesLater();
  }

  showNoticesLater(): void {
    afterGame(() => UIMgr.Ins.open("TaskPopMsgView", UILayerType.Post), isCelebrating);
  }
}
