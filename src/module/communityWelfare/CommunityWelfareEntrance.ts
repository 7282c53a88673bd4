import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { type TabPage, tabPages } from "@/component/ui/tabPages";
import { PerformType } from "@/core/constant/ClientEnum";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { ZoneType } from "@/core/utils/ZoneConfig";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { ViewStackComponent } from "@/core/view/compoment/ViewStackComponent";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { bind } from "@/extension/view/ResBase";
import { NoticeType } from "../notice/NoticeType";
import { CommunityWelfareGameFB, CommunityWelfareGameForum, CommunityWelfareSharePolitely } from "./CommunityPages";
import { CommunityWelfareGameSign } from "./CommunityWelfareGameSign";
import { CommunityWelfareModule } from "./CommunityWelfareModule";

const isOn = (type: PerformType, { byDefault }: { byDefault: boolean }): boolean =>
  !!SDKMgr.Ins.getPerformConfig<unknown>(type, byDefault);

/** The game's community, with a gift for each way there. */
@RefClass
export class CommunityWelfareEntrance extends bind(BasePanel, { _tabBar: TabBarComponent, _viewStack: ViewStackComponent }) {
  override skinName = "communityWelfare/prefabs/CommunityWelfareEntrance";

  override initRunData(): void {
    const { _tabBar, _viewStack } = this.ui;
    const pages: (TabPage | false)[] = [
      { index: 0, text: "前往论坛", view: CommunityWelfareGameForum },
      isOn(PerformType.CommunityWelfareSign, { byDefault: true }) && {
        index: 1, text: "签到论坛", view: CommunityWelfareGameSign, notice: NoticeType.COMMUNITY_WELFARE_SIGN,
      },
      isOn(PerformType.CommunityWelfarePublic, { byDefault: true }) && {
        index: 2, text: ZoneUtils.Ins.area === ZoneType.GAT ? "前往FB" : "官方社区", view: CommunityWelfareGameFB,
      },
      isOn(PerformType.CommunityWelfareSharePolitely, { byDefault: false }) && {
        index: 3, text: "分享有礼", view: CommunityWelfareSharePolitely,
      },
    ];
    tabPages(_tabBar, _viewStack, pages.filter((page) => !!page));
    CommunityWelfareModule.Ins.markSeen();
  }
}
