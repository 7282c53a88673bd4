import { PopMgr } from "@/core/popMessage/PopMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import type { Row } from "@/rules/activity";
import { exchange, isAffordable } from "@/rules/activity/exchange";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { canPay } from "../../common/entites/EntityDataLoader";
import { openScreen } from "../../common/openScreen";
import { ResourceBarComponent } from "../../common/ResourceBarComponent";
import { ActCommonListPanel } from "../ActCommonListPanel";
import { activity } from "../ActivityConfig";
import type { ActivityDataItem } from "../ActivityDataComponent";
import { Actview88UseView } from "../Actview88UseView";

/** The market where the auction's winnings are spent. */
@RefClass
export class ActView424ShopView extends bind(ActCommonListPanel<typeof exchange>, { resourceBar: ResourceBarComponent }) {
  override skinName = "activity/prefabs/views/424/ActView424ShopView";

  override draw(): void {
    super.draw();
    const [payment] = this.config.at(-1)?.costs ?? [];
    if (payment) this.ui.resourceBar.data = { data: [[payment[0], payment[1], true]], gap: 35 };
  }

  override itemOf(row: Row): ActivityDataItem {
    return { ...row, title: "", progressPrefix: "" };
  }

  /** Even free goods are exchanged in a chosen number. */
  override onBtnTap(goods: ActivityDataItem): void {
    const { status, rewards = [], costs = [], key = 0, max = 0 } = goods;
    if (status === Status.HASBUY) return PopMgr.Ins.show(i18n("该商品已无兑换次数"));
    if (this.isBusy || !canPay(costs)) return;
    openScreen(Actview88UseView, {
      activityCode: this.code, rewards: rewards.slice(0, 1), ext: costs.slice(0, 1), max, key, showview: true,
      buyFun_Actview88UseView: (count) => this.buy(goods, count),
    });
  }
}

activity(exchange)([Act.FantasticExchangeShop], { view: ActView424ShopView, noticeFunc: isAffordable });
