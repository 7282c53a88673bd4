import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { tabPages } from "@/component/ui/tabPages";
import { BasePanel } from "@/core/view/BasePanel";
import { ViewStackComponent } from "@/core/view/compoment/ViewStackComponent";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { RankConfig } from "./RankConfig";
import { type RankTabConfig, ViewTypeToTabbar, viewTypeToView } from "./RankEnumType";

interface RankPanelOpenData {
  /** A key of `RankConfig`. */
  configName?: string;
  /** Tabs that replace those of a key. */
  viewConfig?: readonly RankTabConfig[];
  /** Index of the tab that is shown first. */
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

  override updateView({ configName = "", viewConfig = RankConfig[configName] ?? [], selectIndex = 0 }: RankPanelOpenData = {}): void {
    const { tabBar, content, lb_title } = this.ui;
    tabBar.node.active = viewConfig.length > 1;
    const pages = viewConfig.map((data) => {
      const { viewType, tabbarData, tabTxt, viewClass = viewTypeToView[viewType] } = data;
      const look = ViewTypeToTabbar[viewType];
      return { ...look, text: tabTxt ?? look.text, ...tabbarData, view: viewClass, data };
    });
    const showTitle = ({ data: { titleStr = "排行榜", decorateRankTitleStr } }: (typeof pages)[number]): void => {
      lb_title.string = decorateRankTitleStr?.() ?? i18n(titleStr);
    };
    tabPages(tabBar, content, pages, selectIndex, showTitle);
  }
}
