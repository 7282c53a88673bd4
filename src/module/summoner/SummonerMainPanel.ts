import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { BasePanel } from "@/core/view/BasePanel";
import { ViewStackComponent } from "@/core/view/compoment/ViewStackComponent";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { bind } from "@/extension/view/ResBase";
import { SummonerUpLevelSubView } from "./SummonerUpLevelSubView";

export enum SummonerSubViewType {
  UpLevel = 0,
  Destiny = 1,
}

/** The trainer: growth, and the training manual. */
@RefClass
export class SummonerMainPanel extends bind(BasePanel, { tabbar: TabBarComponent, subViewContent: ViewStackComponent }) {
  override skinName = "summoner/prefabs/summonerMainPanel";
  override isOpaque = true;

  override updateView(): void {
    const { tabbar, subViewContent } = this.ui;
    const pages = [{ index: SummonerSubViewType.UpLevel, text: "培 养", view: SummonerUpLevelSubView }];
    tabbar.node.active = pages.length > 1;
    tabbar.onItemSelectCallback = (index) => void subViewContent.open(pages[index]!.view);
    tabbar.data = pages;
    tabbar.setIndex(SummonerSubViewType.UpLevel);
  }
}
