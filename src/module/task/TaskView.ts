import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { tabPages } from "@/component/ui/tabPages";
import { BasePanel } from "@/core/view/BasePanel";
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

const noticeParams = { scale: 0.8 };
const PAGES = [
  { text: "每日任务", notice: NoticeType.Task_Daily, noticeParams, view: DailyTaskView },
  { text: "每周任务", notice: NoticeType.Task_Weekly, noticeParams, view: WeeklyTaskView },
  { text: "成 就", notice: NoticeType.Task_SecondAchievemen, noticeParams, view: AchievementTaskView },
];

/** Daily and weekly tasks, and achievements. */
@RefClass
export class TaskView extends bind(BasePanel, { bottomTabbar: TabBarComponent, lb_title: GameLabel, gp_content: ViewStackComponent }) {
  override skinName = "task/prefabs/taskView";

  override updateView(tabOrPassCode?: number | { tab?: TaskViewType }): void {
    const { bottomTabbar, gp_content, lb_title } = this.ui;
    const firstTab = typeof tabOrPassCode === "object" ? tabOrPassCode.tab : undefined;
    tabPages(bottomTabbar, gp_content, PAGES, firstTab, ({ text }) => {
      lb_title.string = i18n(text);
    });
  }
}
