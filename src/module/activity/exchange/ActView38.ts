import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { bind } from "@/extension/view/ResBase";
import type { Row } from "@/rules/activity";
import { exchange, exchangeTabs, isAffordable, type TabRow } from "@/rules/activity/exchange";
import { ActCommonListView } from "../ActCommonListView";
import type { ActivityDataItem } from "../ActivityDataComponent";
import { activity } from "../ActivityConfig";
import { ActivityModule } from "../ActivityModule";
import { priceOnly } from "../rowButton";
import { paymentItems } from "./paymentItems";

@RefClass
export class ActView38 extends bind(ActCommonListView<typeof exchangeTabs>, { tabBar: TabBarComponent }) {
  override skinName = "activity/prefabs/views/ActView38";

  override init(root: Parameters<ActCommonListView["init"]>[0]): void {
    super.init(root);
    const { tabBar, list } = this.ui;
    tabBar.onItemSelectCallback = () => {
      list.scrollerView.scrollToTop();
      super.draw();
    };
  }

  /** With new data, the first tab is selected again. */
  override draw(): void {
    const { tabBar, list } = this.ui;
    if (this.hasNewData && tabBar.currentIndex !== 0) {
      tabBar.currentIndex = 0;
      list.scrollerView.scrollToTop();
    }
    const { held, rows } = ActivityModule.Ins.contextOf(this.code, exchangeTabs)!;
    tabBar.data = this.config.map(({ name }, index) => ({
      index, text: this.getLang(name), fontFixedColor: "#FFFFFF",
      isDue: isAffordable({ held, rows: rows.filter((row) => row.tab === index) }),
    }));
    super.draw();
  }

  override itemOf(row: TabRow): ActivityDataItem | undefined {
    return row.tab === this.ui.tabBar.currentIndex ? priceOnly(row) : undefined;
  }
}

@RefClass
export class ActView3028 extends ActCommonListView<typeof exchange> {
  override itemOf(row: Row): ActivityDataItem {
    return priceOnly(row);
  }
}

activity(exchange)([3028], { view: ActView3028, bar: paymentItems });
activity(exchangeTabs)([38], { view: ActView38, bar: paymentItems, noticeFunc: isAffordable });
