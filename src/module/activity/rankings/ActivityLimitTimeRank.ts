import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { ViewStackComponent } from "@/core/view/compoment/ViewStackComponent";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { limitRank } from "@/rules/activity/limitRank";
import { NoticeMgr } from "../../notice/NoticeMgr";
import { NoticeType } from "../../notice/NoticeType";
import { CommonRankSubView } from "../../rank/CommonRankSubView";
import { RankConfig } from "../../rank/RankConfig";
import { ActEntranceBgColor } from "../ActEntranceBgColor";
import { activity } from "../ActivityConfig";
import { ActivityModule, ActivityModuleEventType } from "../ActivityModule";
import { ActivityBaseView } from "../base/ActivityBaseView";

/** Cache key, set once the player has opened the page. */
const VISITED = "ActConfig404";
/** Its leaderboards in `RankConfig`, in the order of the tabs. */
const RANKS = "LimitTimeRanking";
const TABS = ["招募排行", "宝箱排行"];

/** A tab's leaderboard, fitted to the page's height. */
@RefClass
export class LimitRankBoard extends CommonRankSubView {
  override skinName = "activity/prefabs/views/LimitRankBoard";
}

/** Leaderboards of what players do during the activity. */
@RefClass
export class ActivityLimitTimeRank extends bind(ActivityBaseView<typeof limitRank>, {
  img_viewBg: GameSprite, lb_title: GameLabel, lb_banner: GameLabel, tabBar: TabBarComponent, board: ViewStackComponent,
}) {
  override skinName = "activity/prefabs/views/ActLimitTimeRank";
  private index = 0;

  override initRunData(data?: { activityCode?: number }): void {
    super.initRunData(data);
    UserCacheMgr.Ins.saveBaseTypeData(VISITED, 1);
    NoticeMgr.Ins.updateNotice(NoticeType.makeActivityType(this.code));
  }

  override addEvents(): void {
    super.addEvents();
    ActivityModule.Ins.dispatchEvent(ActivityModuleEventType.CHANGE_ENTR_BG_COLOR, ActEntranceBgColor.DeepBrown);
    this.ui.tabBar.onItemSelectCallback = (index) => this._updateTab(index);
    this.undo(() => this.ui.board.leave());
  }

  _updateTab(index: number): void {
    this.index = index;
    this.draw();
  }

  override draw(): void {
    const { img_viewBg, lb_title, lb_banner, tabBar, board } = this.ui;
    tabBar.currentIndex = this.index;
    tabBar.data = TABS.map((text, index) => ({ index, text }));
    const tab = RankConfig[RANKS]![this.index]!;
    const { threshold } = this.config.find(({ rankType }) => rankType === (tab.rankType as number)) ?? {};
    if (threshold !== undefined) lb_banner.string = i18n(tab.descText ?? "").replace("%s", String(threshold));
    lb_title.string = i18n(tab.titleStr ?? "");
    img_viewBg.source = tab.bannerImg ?? "";
    board.open(LimitRankBoard, tab);
  }
}

activity(limitRank)([Act.LimitTimeRanking], {
  view: ActivityLimitTimeRank, ranks: { prizes: RANKS }, noticeFunc: () => !UserCacheMgr.Ins.getBaseTypeData(VISITED),
});
