import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { weekCard, type WeekCardRow } from "@/rules/activity/weekCard";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { ActCommonListView } from "../ActCommonListView";
import { activity } from "../ActivityConfig";
import type { ActivityDataItem } from "../ActivityDataComponent";
import { activityPorts } from "../ActivityModule";

/** A card for the days of a run. */
@RefClass
export class ActView31 extends bind(ActCommonListView<typeof weekCard>, { ColorBtn_buy: CommonButtonComponent, tip_buy: Node }) {
  override skinName = "activity/prefabs/views/ActView31";
  protected readonly color: BTN_COLOR = BTN_COLOR.GREEN;

  override addEvents(): void {
    super.addEvents();
    this.onPress(this.ui.ColorBtn_buy, this.buyFunc);
  }

  private get offer(): WeekCardRow {
    return this.rows.find(({ goods }) => goods)!;
  }

  buyFunc(): void {
    this.tap(this.offer);
  }

  override getDataList(): ActivityDataItem[] {
    const { ColorBtn_buy, tip_buy } = this.ui;
    const { isBuy } = this.data;
    ColorBtn_buy.string = isBuy ? i18n("已购买") : activityPorts.price(this.offer.goods!) || i18n("商品信息错误");
    ColorBtn_buy.color = isBuy ? BTN_COLOR.GRAY : this.color;
    tip_buy.active = !isBuy;
    const labels: Partial<Record<Status, string>> = { [Status.RECEIVED]: i18n("已领取"), [Status.AVAILABLE]: i18n("领 取") };
    return super.getDataList().map((row) => {
      const lockedLabel = (row as WeekCardRow).isReached ? i18n("未购买") : i18n("未开启");
      return { ...row, title: i18n`第${row.id}天奖励`, btnLabel: labels[row.status] ?? lockedLabel };
    });
  }
}

@RefClass
export class ActView7087 extends ActView31 {
  protected override readonly color = BTN_COLOR.YELLOW;
}

activity(weekCard)([31], { view: ActView31 });
activity(weekCard)([7087], { view: ActView7087 });
