import { TabBarComponent } from "@/component/ui/TabBarComponent";
import type { TabData } from "@/component/ui/TabBarItemComponent";
import { tabPages } from "@/component/ui/tabPages";
import { AgentConfig } from "@/core/agent/AgentConfig";
import { PerformType } from "@/core/constant/ClientEnum";
import { DeviceUtils } from "@/core/utils/DeviceUtils";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { ViewStackComponent } from "@/core/view/compoment/ViewStackComponent";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { bind } from "@/extension/view/ResBase";
import { FriendProxy } from "@/proxy/proxy/FriendProxy";
import { NoticeType } from "../notice/NoticeType";
import { FriendMainSubView } from "./FriendMainSubView";
import { FriendViewType } from "./FriendViewType";

/** Friends, recommendations and requests, in tabs. */
@RefClass
export class FriendView extends bind(BasePanel, { _tabbar: TabBarComponent, _subViewContent: ViewStackComponent }) {
  override skinName = "friend/prefabs/friendView";

  /** Fetched each time, as friends and their dishes change often. */
  override addEvents(): void {
    FriendProxy.Ins.GetFriendListRequest();
    FriendProxy.Ins.GetFriendPetCanInfoRequest();
  }

  override updateView({ viewIndex }: { viewIndex?: FriendViewType } = {}): void {
    const { _tabbar, _subViewContent } = this.ui;
    const toPage = (tab: TabData) => ({ ...tab, noticeParams: { scale: 0.8 }, view: FriendMainSubView, data: { viewType: tab.index } });
    tabPages(_tabbar, _subViewContent, this.tabs.map(toPage), viewIndex);
  }

  /** Only mini-game platforms have a tab for the platform's own friends. */
  private get tabs(): TabData[] {
    const tabs: TabData[] = [
      { index: FriendViewType.Friend, text: "我的好友", notice: NoticeType.Friend_Gift },
      { index: FriendViewType.Recommend, text: "推荐好友" },
      { index: FriendViewType.Request, text: "申请列表", notice: NoticeType.Friend_Request },
    ];
    if (!DeviceUtils.Ins.IsXyx || !SDKMgr.Ins.getPerformConfig<number>(PerformType.OneToOneShare, 0)) return tabs;
    const text = AgentConfig.Ins.AGENT_CODE === "qq_xyx" ? "Q\nQ\n好\n友" : "微\n信\n好\n友";
    tabs.push({
      index: FriendViewType.WxGame,
      text,
      background: "friend/new_ui/platform",
      backgroundSelected: "friend/new_ui/platform_on",
    });
    return tabs;
  }
}
