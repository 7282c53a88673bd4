import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { BasePanel } from "@/core/view/BasePanel";
import type { BaseView } from "@/core/view/BaseView";
import { ViewStackComponent } from "@/core/view/compoment/ViewStackComponent";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { NoticeType } from "../notice/NoticeType";
import { AchievementTaskView } from "./AchievementTaskView";
import { DailyTaskView, WeeklyTaskView } from "./DailyTaskView";

export enum TaskViewType {
  DailyTask,
  WeeklyTask,
  Achievement,
}

const PAGES: readonly (readonly [text: string, notice: number, page: new () => BaseView])[] = [
  ["每日任务", NoticeType.Task_Daily, DailyTaskView],
  ["每周任务", NoticeType.Task_Weekly, WeeklyTaskView],
  ["成 就", NoticeType.Task_SecondAchievemen, AchievementTaskView],
];

/** The tasks of the day, of the week, and those of always. */
@RefClass
export class TaskView extends bind(BasePanel, { bottomTabbar: TabBarComponent, lb_title: GameLabel, gp_content: ViewStackComponent }) {
  override skinName = "task/prefabs/taskView";
  private curSelectIndex = -1;

  override updateView(data?: number | { tab?: TaskViewType }): void {
    this.initTabbar(typeof data === "object" ? data.tab : undefined);
  }

  override onClose(): void {
    this.curSelectIndex = -1;
    this.ui.gp_content.dispose();
  }

  initTabbar(index = TaskViewType.DailyTask): void {
    const { bottomTabbar } = this.ui;
    bottomTabbar.data = PAGES.map(([text, notice], index) => ({ index, text, notice, noticeParams: { scale: 0.8 } }));
    bottomTabbar.onItemSelectCallback = (chosen) => this.onTabbarTap(chosen);
    bottomTabbar.setIndex(index);
  }

  onTabbarTap(index: number): void {
    const [text, , page] = PAGES[index] ?? [];
    if (index === this.curSelectIndex || !page) return;
    this.curSelectIndex = index;
    this.ui.lb_title.string = i18n(text!);
    this.ui.gp_content.open(page);
  }
}
