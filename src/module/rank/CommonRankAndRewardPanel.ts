import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { BasePanel } from "@/core/view/BasePanel";
import { ViewStackComponent } from "@/core/view/compoment/ViewStackComponent";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { bind } from "@/extension/view/ResBase";
import { RankConfig } from "./RankConfig";
import { type RankTabConfig, ViewTypeToTabbar, viewTypeToView } from "./RankEnumType";

interface RankPanelOpenData {
  /** A key of `RankConfig`. */
  configName?: string;
  /** In place of a key, the tabs themselves. */
  viewConfig?: readonly RankTabConfig[];
  /** Of the first tab to be seen. */
  selectIndex?: number;
}

/** Leaderboards and their rewards, for every feature. */
@RefClass
export class CommonRankAndRewardPanel extends bind(BasePanel, {
  lb_title: GameLabel,
  tabBar: TabBarComponent,
  content: ViewStackComponent,
}) {
  static override readonly demo: RankPanelOpenData | (() => RankPanelOpenData) = { configName: "GuajiRankView" };
  override skinName = "rank/prefabs/view/commonRankAndRewardPanel";
  private tabs: readonly RankTabConfig[] = [];
  private curIndex = -1;
  private timer = 0;

  override updateView({ configName = "", viewConfig, selectIndex = 0 }: RankPanelOpenData = {}): void {
    const { tabBar } = this.ui;
    this.tabs = viewConfig ?? RankConfig[configName] ?? [];
    this.curIndex = -1;
    tabBar.node.active = this.tabs.length > 1;
    tabBar.data = this.tabs.map(({ viewType, tabbarData, tabTxt }, index) => {
      const look = ViewTypeToTabbar[viewType];
      return { ...look, text: tabTxt ?? look.text, ...tabbarData, index };
    });
    tabBar.onItemSelectCallback = (index) => this._updateTab(index);
    tabBar.setIndex(selectIndex);
  }

  /** Tabs may be tapped faster than their views open: only the last one does. */
  _updateTab(index: number): void {
    const config = this.tabs[index];
    if (index === this.curIndex || !config) return;
    this.curIndex = index;
    const { viewType, viewClass, titleStr, decorateRankTitleStr } = config;
    this.ui.lb_title.string = decorateRankTitleStr?.() ?? i18n(titleStr ?? "排行榜");
    const cls = viewClass ?? viewTypeToView[viewType];
    TimeMgr.Ins.remove(this.timer);
    if (cls) this.timer = TimeMgr.Ins.callFew(() => this.ui.content.open(cls, config));
    else this.logError("未找到界面");
  }

  override onClose(): void {
    TimeMgr.Ins.remove(this.timer);
    this.ui.content.dispose();
  }
}
