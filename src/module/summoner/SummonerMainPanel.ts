import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { tabPages } from "@/component/ui/tabPages";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { ViewStackComponent } from "@/core/view/compoment/ViewStackComponent";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { bind } from "@/extension/view/ResBase";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { NoticeType } from "../notice/NoticeType";
import { SummonerDestinySubView } from "./SummonerDestinySubView";
import { SummonerUpLevelSubView } from "./SummonerUpLevelSubView";

/** The trainer: growth, and the training manual. */
@RefClass
export class SummonerMainPanel extends bind(BasePanel, { tabbar: TabBarComponent, subViewContent: ViewStackComponent }) {
  override skinName = "summoner/prefabs/summonerMainPanel";
  override isOpaque = true;

  override updateView(): void {
    const manual = { text: "训练手册", notice: NoticeType.Summoner_Destiny_Active, view: SummonerDestinySubView };
    const pages = [
      { text: "培 养", view: SummonerUpLevelSubView },
      ...(UnlockMgr.Ins.checkPass(Feature.SummonerDestiny).allow ? [manual] : []),
    ];
    tabPages(this.ui.tabbar, this.ui.subViewContent, pages);
  }
}
