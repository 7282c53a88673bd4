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
import { openScreen } from "../common/openScreen";
import { HangUpModule, HangUpModuleEventType } from "../hangup/HangUpModule";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";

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

/** Returns the points between the first achievement level and another. */
export const pointsTo = (level: number): number =>
  SecondAchievementLevelLO.rows.reduce((sum, row) => sum + (row.level < level ? row.exp : 0), 0);

/** The achievement level, the points within it, and the levels whose reward has been taken. */
export class SecondAchievementInfoVO {
  level = 1;
  levelTargeted = new List<number>();
  exp = 0;

  constructor(record?: SecondAchievementTask_Task_S2C) {
    if (record) this.update(record);
  }

  /** All points gathered so far, including those of earlier levels. */
  get points(): number {
    return pointsTo(this.level) + this.exp;
  }

  update({ level = 1, levelTargeted, exp = 0 }: SecondAchievementTask_Task_S2C): void {
    Object.assign(this, { level, exp, levelTargeted: List.of([...new Set([1, ...(levelTargeted ?? [])])].sort((a, b) => a - b)) });
    TaskModule.Ins.dispatchEvent(TaskModuleEventType.UpdateAchievementInfo);
    NoticeMgr.Ins.updateNotice(NoticeType.Task_SecondAchievemen);
  }

  reset(): void {
    Object.assign(this, { level: 1, exp: 0, levelTargeted: new List<number>() });
  }
}

const DOTS: Readonly<Record<number, number>> = {
  [Type.Daily]: NoticeType.Task_Daily,
  [Type.Week]: NoticeType.Task_Weekly,
  [Type.SecondAchievement]: NoticeType.Task_SecondAchievemen,
};

/** Boxes opened with points, and the requests for them. */
const BOXES = {
  [Type.Daily]: { table: DailyTaskBoxRewardLO, take: (id: number) => TaskProxy.Ins.ReceieveDailyTaskBoxRewardRequest({ id }) },
  [Type.Week]: { table: WeekTaskBoxRewardLO, take: (id: number) => TaskProxy.Ins.ReceieveWeekTaskBoxRewardRequest({ id }) },
};
export type BoxType = keyof typeof BOXES;

/** Types of tasks whose rewards are claimed together. */
const TOGETHER = [Type.Daily, Type.Week, Type.SecondAchievement];

const openTaskView = (): void => openScreen("TaskView");
/** Screens of the fishing tasks. All others have a tab in `TaskView`, in the order of their types. */
const OWN_SCREENS: Readonly<Record<number, string>> = {
  [Type.FisherBreakthrough]: "FishingLevelView", [Type.FishingDaily]: "FishingDailyTaskView",
};
const openTask = (type: Type): void =>
  OWN_SCREENS[type] ? openScreen(OWN_SCREENS[type]) : openScreen("TaskView", { tab: type - Type.Daily });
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
    JumpMgr.Ins.addModuleJumpConfig(Feature.Task, openTaskView);
    const { Task_Main, Task_SecondAchievemen } = NoticeType;
    NoticeMgr.Ins.setChildType(Task_Main, TOGETHER.map((type) => DOTS[type]!));
    const dot = (key: number, type: Type, more: () => boolean): void =>
      NoticeMgr.Ins.registerCB(key, () => !!this.claimableTasks(type).length || more(), this, Feature.Task);
    for (const type of [Type.Daily, Type.Week] as const) dot(DOTS[type]!, type, () => this.boxesOf(type).some(({ isReady }) => isReady));
    dot(Task_SecondAchievemen, Type.SecondAchievement, () => this.checkAchievementLevelRp());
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
  updateTasks(type = 0, tasks: Iterable<Task_Task_S2C> = [], isAll = false): void {
    const old = this.taskAllInfo.getValue(type);
    const known = (!isAll && old) || new Dictionary<number, TaskVO>();
    this.taskAllInfo.add(type, known);
    for (const { code = 0, key = 0, isDone = false, isTarget = false, index = 0 } of tasks) {
      const config = type === Type.SecondAchievement ? SecondAchievementTaskLO.get(code) : TaskLO.get(code);
      if (!config) continue;
      const before = old?.getValue(code);
      known.add(code, { config, key, target: Number(config.target), isDone, isTarget, index });
      if (!isDone || !before || before.isDone || !config.desc) continue;
      const [descStr, maxValue] = [config.desc, Number(config.target)];
      const tell = (): void =>
        this.announce({ titleStr: i18n("任务完成"), descStr, curValue: key, maxValue, open: () => openTask(type) });
      if (OWN_SCREENS[type]) afterCast(tell);
      else tell();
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
    for (const { index, config } of [...orders.getValues()]) if (index === task.index) orders.remove(config.code);
    this.updateTasks(Type.FishingDaily, [task]);
  }

  /** Claimable tasks first, then unfinished ones, then claimed ones. */
  tasksOf(...types: Type[]): TaskVO[] {
    const rank = ({ isDone, isTarget }: TaskVO): number => (isTarget ? 2 : isDone ? 0 : 1);
    const all = types.flatMap((type) => [...(this.taskAllInfo.getValue(type)?.getValues() ?? [])]);
    return all.sort((a, b) => rank(a) - rank(b) || a.config.code - b.config.code);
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
  boxesOf(type: BoxType): { config: DailyTaskBoxRewardLO; isReady: boolean; isTaken: boolean }[] {
    const { exp = 0, targeted } = this.infos[type] ?? {};
    return BOXES[type].table.rows.map((config) => {
      const isTaken = !!targeted?.contains(config.id);
      return { config, isTaken, isReady: exp >= config.exp && !isTaken };
    });
  }

  claimBox(type: BoxType, id: number): void {
    requestOnce(`task box ${type} ${id}`, () => BOXES[type].take(id));
  }

  claimLevel(level: number): void {
    requestOnce(`achievement level ${level}`, () => TaskProxy.Ins.GetSecondAchievementLevelRewardRequest({ level }));
  }

  /** Number of tasks with a reward to claim. */
  get claimableCount(): number {
    return this.claimableTasks(...TOGETHER).length;
  }

  /** Claims the rewards of all tasks, then the boxes and levels that their points have opened. */
  claimAll(): void {
    const { Ins } = TaskProxy;
    const takeBoxes = (type: BoxType) => (): void => {
      for (const { config, isReady } of this.boxesOf(type)) if (isReady) this.claimBox(type, config.id);
    };
    for (const type of TOGETHER) if (this.claimableTasks(type).length) Ins.GetTaskAllRewardRequest({ type });
    whenOutcomeKnown(Ins.GetDailyTaskRequest({ type: Type.Daily }), takeBoxes(Type.Daily));
    whenOutcomeKnown(Ins.GetWeekTaskRequest({ type: Type.Week }), takeBoxes(Type.Week));
    whenOutcomeKnown(Ins.GetSecondAchievementTaskRequest(), () => this.claimableLevels.forEach((level) => this.claimLevel(level)));
  }

  updateAchievement(record: SecondAchievementTask_Task_S2C): void {
    this.secAchInfo ??= new SecondAchievementInfoVO();
    this.secAchInfo.update(record);
  }

  /** Reached achievement levels with a reward to claim. */
  get claimableLevels(): number[] {
    const { level: reached = 1, levelTargeted } = this.secAchInfo ?? {};
    const levels = SecondAchievementLevelLO.rows.map(({ level }) => level);
    return levels.filter((level) => level > 1 && level <= reached && !levelTargeted?.contains(level));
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

  /** Shows a notice. During a game or celebration it waits for the end. */
  announce(info: TaskAchievePopInfoVo): void {
    this.taskPopInfoQueue.add(info);
    this.showNoticesLater();
  }

  showNoticesLater(): void {
    afterGame(() => UIMgr.Ins.open("TaskPopMsgView", UILayerType.Post), isCelebrating);
  }
}
