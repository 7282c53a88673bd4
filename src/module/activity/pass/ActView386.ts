import { commonProgressBar } from "@/component/ui/commonProgressBar";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { ActCodeEnum } from "@/core/constant/ClientEnum";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { isClaimable } from "@/rules/activity";
import type { PassRow } from "@/rules/activity/pass";
import { LAST_DAILY, taskPass } from "@/rules/activity/taskPass";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { openScreen } from "../../common/openScreen";
import { NoticeMgr } from "../../notice/NoticeMgr";
import { ActCommonListPanel } from "../ActCommonListPanel";
import { activity } from "../ActivityConfig";
import { type ActivityDataItem, silentUntilDone } from "../ActivityDataComponent";
import { ActivityModule, ActivityModuleEventType } from "../ActivityModule";
import { ActivityBaseView } from "../base/ActivityBaseView";
import { PassBoard, showExp } from "./PassBoard";
import { passEntry, showLevelUp } from "./passEntry";
import { PassLevels } from "./PassLevels";
import { passLook } from "./passLooks";
import { PassOffer } from "./PassOffer";

/** Whether the row is a task of the current round. */
const isCurrent = ({ kind, isHidden }: PassRow): boolean => kind === "task" && !isHidden;
const TABS = ["每日任务", "成就任务"];
const isOnTab = ({ id }: PassRow, tab: number): boolean => (tab ? id >= LAST_DAILY : id <= LAST_DAILY);

/** The tasks that advance a pass. */
@RefClass
export class ActView386Task extends bind(ActCommonListPanel<typeof taskPass>, {
  lb_title: GameLabel, bottomTabbar: TabBarComponent, badge: GameSprite, lb_use: GameLabel, bonus_points_pro_bar: commonProgressBar,
}) {
  static readonly demo = { activityCode: 386 };
  override skinName = "activity/prefabs/views/ActView386Task";

  override addEvents(): void {
    super.addEvents();
    const { bottomTabbar, list } = this.ui;
    let shownTab = 0;
    bottomTabbar.currentIndex = shownTab;
    bottomTabbar.onItemSelectCallback = (tab) => {
      // A tap on the shown tab leaves the list where it is.
      if (tab === shownTab) return;
      shownTab = tab;
      list.scrollerView.scrollToTop();
      this.draw();
    };
    // ActivityHead resets the title on this event.
    this.listen(ActivityModule.Ins, ActivityModuleEventType.INFOS_UPDATE, this.showTitle);
  }

  override draw(): void {
    const { bottomTabbar, badge, lb_use, bonus_points_pro_bar } = this.ui;
    const claimable = this.rows.filter((row) => isCurrent(row) && isClaimable(row));
    bottomTabbar.data = TABS.map((text, index) => ({ index, text, isDue: claimable.some((row) => isOnTab(row, index)) }));
    this.showTitle();
    badge.source = passLook(this.code).badge;
    lb_use.string = String(this.data.level);
    showExp(bonus_points_pro_bar, this);
    super.draw();
  }

  override itemOf(row: PassRow): ActivityDataItem | undefined {
    if (!isCurrent(row) || !isOnTab(row, this.ui.bottomTabbar.currentIndex)) return undefined;
    return row.status === Status.UNAVAILABLE ? { ...silentUntilDone(row), btnLabel: i18n("未达成") } : row;
  }

  private showTitle(): void {
    const { lb_title, bottomTabbar } = this.ui;
    lb_title.string = i18n(TABS[bottomTabbar.currentIndex]!);
  }
}

/** A pass that advances by tasks of its own. */
@RefClass
export class ActView386 extends bind(ActivityBaseView<typeof taskPass>, { board: PassBoard, btn_task: CommonButtonComponent }) {
  override skinName = "activity/prefabs/views/ActView123";

  override addEvents(): void {
    super.addEvents();
    const { btn_task } = this.ui;
    this.onPress(btn_task, () => openScreen(ActView386Task, { activityCode: this.code }));
    this.undo(() => NoticeMgr.Ins.removeNoticeImg(btn_task.node));
  }

  override draw(): void {
    const { board, btn_task: { node } } = this.ui;
    board.data = this;
    NoticeMgr.Ins.setNoticeImg(node, this.rows.some((row) => isCurrent(row) && isClaimable(row)), { x: 60, y: 24 });
  }
}

@RefClass
export class ActView386BuyLevelView extends PassLevels {
  static readonly demo = { activityCode: 386 };
}

@RefClass
export class ActView386RewView extends PassOffer {
  static readonly demo = { activityCode: 386 };
}

activity(taskPass)([Act.TaskWarOrder, ActCodeEnum.Act1386], {
  ...passEntry(ActView386RewView, ActView386RewView), view: ActView386, onDataUpdate: showLevelUp,
});
