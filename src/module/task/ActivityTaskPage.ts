import { commonProgressBar } from "@/component/ui/commonProgressBar";
import { ListView } from "@/component/ui/list/ListView";
import { BaseView } from "@/core/view/BaseView";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { DailyTaskRewardBoxCompVo } from "./DailyTaskRewardBoxComp";
import { TaskList } from "./TaskList";
import { type BoxType, TaskModule, type TaskModuleEventType } from "./TaskModule";

/** Tasks that give points, and boxes that open with them. */
export abstract class ActivityTaskPage extends bind(BaseView, {
  taskProgressBar: commonProgressBar,
  lb_caption: GameLabel,
  activation_lb: GameLabel,
  box_content: ListView,
  tasks: TaskList,
}) {
  override skinName = "task/prefabs/activityTaskPage";
  protected abstract readonly type: BoxType;
  protected abstract readonly caption: string;
  /** Raised when points or boxes have changed. */
  protected abstract readonly updateEvent: TaskModuleEventType;
  protected abstract get points(): number;

  override addEvents(): void {
    this.listen(TaskModule.Ins, this.updateEvent, this._onDailyTaskInfoUpdateHandler);
  }

  override updateView(): void {
    this.ui.lb_caption.string = i18n(this.caption);
    this.ui.tasks.data = this.type;
    this._onDailyTaskInfoUpdateHandler();
  }

  _onDailyTaskInfoUpdateHandler(): void {
    const { points, type } = this;
    const { taskProgressBar, activation_lb, box_content } = this.ui;
    const boxes = TaskModule.Ins.boxesOf(type);
    const maxPoints = boxes.at(-1)!.config.exp;
    activation_lb.string = String(points);
    taskProgressBar.init(Math.min(points, maxPoints), maxPoints);
    box_content.dataProvider = boxes.map((box): DailyTaskRewardBoxCompVo => ({
      ...box, open: () => TaskModule.Ins.claimBox(type, box.config.id),
    }));
  }
}
