import { SecondAchievementLevelLO } from "@/config/task";
import { commonProgressBar } from "@/component/ui/commonProgressBar";
import { UIUtils } from "@/core/utils/UIUtils";
import { BaseView } from "@/core/view/BaseView";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { TaskType_Task_Enum as Type } from "@/proxy/proto/TaskProto";
import { openScreen } from "../common/openScreen";
import { TaskList } from "./TaskList";
import { pointsTo } from "./SecondAchievementInfoVO";
import { TaskModule, TaskModuleEventType } from "./TaskModule";

/** Achievements, and the level reached with their points. */
@RefClass
export class AchievementTaskView extends bind(BaseView, {
  taskProgressBar: commonProgressBar,
  cur_level_lb: GameLabel,
  grade_lb1_1: GameLabel,
  grade_lb1_2: GameLabel,
  grade_lb1_3: GameLabel,
  grade_lb2_1: GameLabel,
  grade_lb2_2: GameLabel,
  grade_lb2_3: GameLabel,
  icon: GameButton,
  redPoint: Node,
  tasks: TaskList,
}) {
  override skinName = "task/prefabs/achievementTaskView";

  override addEvents(): void {
    this.listen(TaskModule.Ins, TaskModuleEventType.UpdateAchievementInfo, this._updateAchievementInfoHandler);
    this.onPress(this.ui.icon, this.onBox);
  }

  override updateView(): void {
    this.ui.tasks.data = Type.SecondAchievement;
    this._updateAchievementInfoHandler();
  }

  _updateAchievementInfoHandler(): void {
    this._updateTopProgress();
    this._boxRp();
  }

  private _updateTopProgress(): void {
    const { ui } = this;
    const { level = 1, points = 0, levelTargeted } = TaskModule.Ins.secAchInfo ?? {};
    const maxLevel = SecondAchievementLevelLO.rows.at(-1)!.level;
    const claimedLevel = levelTargeted?.get(levelTargeted.length - 1) ?? 1;
    const levelPoints = SecondAchievementLevelLO.get(level)!.exp;
    const neededPoints = pointsTo(claimedLevel < maxLevel ? claimedLevel + 1 : level);
    const missingPoints = Math.max(neededPoints - points, 0);
    const hasReward = !!TaskModule.Ins.getReceiveLevel;
    const isOver = level === maxLevel && !hasReward;
    ui.cur_level_lb.string = String(claimedLevel);
    ui.grade_lb1_1.string = isOver ? i18n("成就奖励已全部领取！") : i18n("距离成就奖励领取还差");
    ui.grade_lb1_2.string = isOver ? "" : String(missingPoints);
    ui.grade_lb1_3.string = isOver ? "" : i18n("积分");
    ui.grade_lb2_1.string = i18n("成就积分：");
    ui.grade_lb2_2.string = String(points);
    ui.grade_lb2_3.string = `/${neededPoints}`;
    const barLength = Math.max(levelPoints, 1);
    ui.taskProgressBar.init(isOver || !missingPoints ? barLength : levelPoints - missingPoints, barLength);
    ui.icon.node.active = !isOver;
    UIUtils.setGrey(ui.icon.node, !hasReward);
    UIUtils.wag(ui.icon.node, hasReward);
  }

  _boxRp(): void {
    this.ui.redPoint.active = TaskModule.Ins.checkAchievementLevelRp();
  }

  private onBox(): void {
    const { getReceiveLevel: level } = TaskModule.Ins;
    if (level) return TaskModule.Ins.claimLevel(level);
    const next = SecondAchievementLevelLO.get((TaskModule.Ins.secAchInfo?.level ?? 1) + 1);
    if (next) openScreen("CommonRewardPreviewView", { entityList: next.rewards, tip: i18n`成就等级达到${next.level}可领取` });
  }
}
