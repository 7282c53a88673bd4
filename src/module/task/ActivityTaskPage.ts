import type { DailyTaskBoxRewardLO } from "@/config/task";
import { commonProgressBar } from "@/component/ui/commonProgressBar";
import { ListView } from "@/component/ui/list/ListView";
import { BaseView } from "@/core/view/BaseView";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { DailyTask_Task_S2C, TaskType_Task_Enum as Type } from "@/proxy/proto/TaskProto";
import type { DailyTaskRewardBoxCompVo } from "./DailyTaskRewardBoxComp";
import { TaskList } from "./TaskList";
import { TaskModule, type TaskModuleEventType } from "./TaskModule";

/** Tasks that bring points, and boxes that open for them. */
export abstract class ActivityTaskPage extends bind(BaseView, {
  taskProgressBar: commonProgressBar,
  lb_caption: GameLabel,
  activation_lb: GameLabel,
  box_content: ListView,
  tasks: TaskList,
}) {
  override skinName = "task/prefabs/activityTaskPage";
  /** As last shown. */
  private points = 0;
  protected abstract readonly type: Type;
  protected abstract readonly caption: string;
  protected abstract readonly changed: TaskModuleEventType;
  protected abstract get boxes(): DailyTaskBoxRewardLO[];
  protected abstract get info(): DailyTask_Task_S2C | undefined;
  protected abstract open(id: number): void;

  override addEvents(): void {
    this.listen(TaskModule.Ins, this.changed, this._onDailyTaskInfoUpdateHandler);
  }

  override updateView(): void {
    this.ui.lb_caption.string = i18n(this.caption);
    this.ui.tasks.data = this.type;
    this.updateTopProgress();
  }

  /** The boxes go with the tasks whose points open them. */
  _onDailyTaskInfoUpdateHandler(): void {
    const before = this.points;
    this.updateTopProgress();
    if (this.points > before) this.openBoxes();
  }

  private readonly openBoxes = (): void => {
    for (const { isReached, isTaken, config } of this.boxStates) if (isReached && !isTaken) this.open(config.id);
  };

  private get boxStates(): DailyTaskRewardBoxCompVo[] {
    const { boxes, info } = this;
    return boxes.map((config) => ({
      config,
      isReached: (info?.exp ?? 0) >= config.exp,
      isTaken: !!info?.targeted?.contains(config.id),
      open: this.openBoxes,
    }));
  }

  private updateTopProgress(): void {
    const { boxes, info } = this;
    const points = (this.points = info?.exp ?? 0);
    const { taskProgressBar, activation_lb, box_content } = this.ui;
    activation_lb.string = String(points);
    taskProgressBar.init(Math.min(points, boxes.at(-1)!.exp), boxes.at(-1)!.exp);
    box_content.dataProvider = this.boxStates;
  }
}
