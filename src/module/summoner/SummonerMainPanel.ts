import { TabBarComponent } from "@/component/ui/TabBarComponent";
import type { TabData } from "@/component/ui/TabBarItemComponent";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { BasePanel } from "@/core/view/BasePanel";
import type { BaseView } from "@/core/view/BaseView";
import { ViewStackComponent } from "@/core/view/compoment/ViewStackComponent";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { bind } from "@/extension/view/ResBase";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { NoticeType } from "../notice/NoticeType";
import { SummonerDestinySubView } from "./SummonerDestinySubView";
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
    const { UpLevel, Destiny } = SummonerSubViewType;
    const manual = { index: Destiny, text: "训练手册", notice: NoticeType.Summoner_Destiny_Active, view: SummonerDestinySubView };
    const pages: (TabData & { view: new () => BaseView })[] = [
      { index: UpLevel, text: "培 养", view: SummonerUpLevelSubView },
      ...(UnlockMgr.Ins.checkPass(Feature.SummonerDestiny).allow ? [manual] : []),
    ];
    tabbar.onItemSelectCallback = (index) => void subViewContent.open(pages[index]!.view);
    tabbar.data = pages;
    tabbar.setIndex(UpLevel);
  }
}
