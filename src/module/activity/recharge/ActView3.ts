import { ListView } from "@/component/ui/list/ListView";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { JumpMgr } from "@/core/manager/JumpMgr";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { Row } from "@/rules/activity";
import { rechargePages } from "@/rules/activity/rechargePages";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { activity } from "../ActivityConfig";
import type { ActivityDataItem } from "../ActivityDataComponent";
import { ActivityBasePanel } from "../base/ActivityBasePanel";

const PER_PAGE = 3;

/** Rewards for the first money spent, on two pages. */
@RefClass
export class ActView3 extends bind(ActivityBasePanel<typeof rechargePages>, { tabbar: TabBarComponent, list: ListView }) {
  private page = -1;

  override addEvents(): void {
    super.addEvents();
    this.page = -1;
    this.ui.tabbar.onItemSelectCallback = (index) => {
      this.page = index;
      this.draw();
    };
  }

  /** Begins with the first page that has unclaimed rewards. */
  override draw(): void {
    const { tabbar, list } = this.ui;
    const firstUnclaimed = this.rows.findIndex(({ status }) => status !== Status.RECEIVED);
    if (this.page < 0) this.page = Math.max(Math.floor(firstUnclaimed / PER_PAGE), 0);
    tabbar.currentIndex = this.page;
    tabbar.data = [i18n("初次见面"), i18n("更进一步")].map((text, index) => ({ index, text }));
    const pageRows = this.rows.slice(PER_PAGE * this.page, PER_PAGE * (this.page + 1));
    list.dataProvider = pageRows.map((row): ActivityDataItem => ({
      ...row,
      activityCode: this.code,
      title: i18n`累计充值 ${ZoneUtils.Ins.getPriceText(row.max!)}可领取`,
      btnFunc: (tapped) => this.onBtnTap(tapped),
    }));
  }

  private onBtnTap(row: Row): void {
    if (row.status === Status.GO_RECHARGE) JumpMgr.Ins.jumpTo(Feature.Recharge);
    else this.tap(row);
  }
}

activity(rechargePages)([Act.FirstRecharge], { view: ActView3 });
